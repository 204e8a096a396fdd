import { ChangeDetectionStrategy, Component, Injector, NgZone } from '@angular/core';
import * as services from '@core/services/all';
import { PAGE_ROUTES, PageRoute, PageStack } from '@platform/page-stack';

type Services = typeof services;

@Component({ selector: 'blank-page', template: '', changeDetection: ChangeDetectionStrategy.Eager })
class BlankPage {}

/** The inside of the app for the console, the tour and the journeys: `await dev()`. No build for phones has it. */
export class DevHooks {
  readonly pages: PageStack;
  private readonly routes: readonly PageRoute[];
  private closed: { path: string; screen: WeakRef<object> }[] = [];

  constructor(private readonly injector: Injector) {
    this.pages = injector.get(PageStack);
    const routes = injector.get(PAGE_ROUTES) as PageRoute[];
    this.routes = [...routes];
    routes.push({ path: 'blank', component: BlankPage });
  }

  /** A service by the name of its class, which the build has taken from the class itself. */
  get<Name extends keyof Services>(name: Name): InstanceType<Services[Name]> {
    return this.injector.get<InstanceType<Services[Name]>>(services[name] as never);
  }

  /** The component of the page on top. */
  screen<Screen>(): Screen {
    return this.pages['entries'].at(-1)!.component.instance as Screen;
  }

  /** What the work changes is shown. */
  async run<Result>(work: () => Result): Promise<Awaited<Result>> {
    const zone = this.injector.get(NgZone);
    const result = await zone.run(work);
    zone.run(() => {});
    return result;
  }

  /** The route table, in its order. */
  paths(): string[] {
    return this.routes.map(({ path }) => path);
  }

  /** The pages whose code is in the start script, or was loaded ahead. */
  readyPaths(): string[] {
    return this.routes.filter(({ component }) => component).map(({ path }) => path);
  }

  /** Leaves an empty screen, so that whatever goes on afterwards is a page's left-over. */
  async closePages(): Promise<void> {
    this.closed = this.pages['entries'].map(({ context, component }) => ({
      path: context.path,
      screen: new WeakRef(component.instance as object),
    }));
    await this.pages.go(['blank'], { clearHistory: true });
  }

  /** The closed pages that the garbage collector has not taken. */
  keptPages(): string[] {
    return this.closed.filter(({ screen }) => screen.deref()).map(({ path }) => path);
  }
}
