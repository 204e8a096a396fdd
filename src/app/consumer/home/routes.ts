import { PageRoute } from '@platform/page-stack';
import { notBuilt } from '@shared/not-built-page/not-built';

export const consumerHomeRoutes: readonly PageRoute[] = [
  { path: 'tab_home', load: notBuilt }, // HomeConsumerPageComponent
  { path: 'tab_to_home', load: notBuilt, data: { routTab: true } }, // HomeConsumerPageComponent
];
