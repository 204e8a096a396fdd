import { inject, NgModule, provideAppInitializer, provideZoneChangeDetection } from '@angular/core';
import { BrowserModule } from '@angular/platform-browser';
import { appRoutes } from './app-routes';
import { NsAppComponent } from '@core/root/ns-app.component';
import { PAGE_ROUTES, PageOutlet } from '@platform/page-stack';
import { SecureStorage } from '@platform/storage';

@NgModule({
  declarations: [NsAppComponent],
  imports: [BrowserModule, PageOutlet],
  providers: [
    provideZoneChangeDetection(),
    // The stored session is answered from memory, so it has to be there before the first page asks.
    provideAppInitializer(() => inject(SecureStorage).load()),
    { provide: PAGE_ROUTES, useValue: appRoutes },
  ],
  bootstrap: [NsAppComponent],
})
export class AppModule {}
