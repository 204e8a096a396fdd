/*
 * Puts the root component, the page outlet and the route table together for Angular to start.
 */
import { inject, NgModule, provideAppInitializer, provideZoneChangeDetection } from '@angular/core';
import { BrowserModule } from '@angular/platform-browser';
import { appRoutes } from './app-routes';
import { CoreStart } from '@core/root/core-start';
import { NsAppComponent } from '@core/root/ns-app.component';
import { PAGE_ROUTES, PageOutlet } from '@platform/page-stack';

/**
 * Angular waits for a promise from the initializer before it creates `NsAppComponent`, so storage
 * is read first.
 */
@NgModule({
  declarations: [NsAppComponent],
  imports: [BrowserModule, PageOutlet],
  providers: [
    provideZoneChangeDetection(),
    provideAppInitializer(() => inject(CoreStart).readStorage()),
    { provide: PAGE_ROUTES, useValue: appRoutes },
  ],
  bootstrap: [NsAppComponent],
})
export class AppModule {}
