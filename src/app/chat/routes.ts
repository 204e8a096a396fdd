import { PageRoute } from '@platform/page-stack';
import { notBuilt } from '@shared/not-built-page/not-built';

export const chatRoutes: readonly PageRoute[] = [
  { path: 'message-list', load: notBuilt }, // MessageListPageComponent
  { path: 'h-chat', load: notBuilt }, // HChatComponent
  { path: 'pylo-chat', load: notBuilt }, // PyloChatComponent
];
