/*
 * Offers the lazily loaded consumer home under two paths, the second of which also passes routTab
 * as data.
 */
import { PageRoute } from '@platform/page-stack';

const load = () => import('./home-consumer-page/home-consumer-page.component').then((file) => file.HomeConsumerPageComponent);

export const consumerHomeRoutes: readonly PageRoute[] = [
  { path: 'tab_home', ahead: ['consumer'], load },
  { path: 'tab_to_home', ahead: ['consumer'], load, data: { routTab: true } },
];
