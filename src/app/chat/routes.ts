/*
 * Maps the chat paths to their page components, each behind a dynamic import, so a page's code is
 * fetched when its route is loaded.
 */
import { PageRoute } from '@platform/page-stack';

export const chatRoutes: readonly PageRoute[] = [
  {
    path: 'message-list',
    load: () => import('./message-list-page/message-list-page.component').then((m) => m.MessageListPageComponent),
  },
  { path: 'h-chat', ahead: ['consumer', 'driver'], load: () => import('./h-chat/h-chat.component').then((m) => m.HChatComponent) },
  { path: 'pylo-chat', load: () => import('./pylo-chat/pylo-chat.component').then((m) => m.PyloChatComponent) },
];
