import { PageRoute } from '@platform/page-stack';
import { loadPagesAhead } from './load-ahead';

class Screen {}

const pages = (count: number): PageRoute[] =>
  Array.from({ length: count }, (_, i) => ({ path: `page-${i}`, load: async () => Screen }));

describe('loadPagesAhead', () => {
  it('gives each page its class, but for those that come only on demand', async () => {
    const routes = pages(10);
    routes[5].onlyOnDemand = true;
    await loadPagesAhead(routes);
    expect(routes.filter(({ component }) => component !== Screen)).toEqual([routes[5]]);
  });

  it('asks for nothing more after a failure', async () => {
    const routes = pages(20);
    routes[0].load = () => Promise.reject(new Error('no connection'));
    await expect(loadPagesAhead(routes)).rejects.toThrow();
    expect(routes.slice(4).some(({ component }) => component)).toBe(false);
  });
});
