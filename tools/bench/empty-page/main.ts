/*
 * Starts an Angular app whose one component draws a single button and loads no data. Bench times
 * are given as multiples of its start, so anything added here shifts those ratios.
 */
import { ChangeDetectionStrategy, Component, NgModule, provideZoneChangeDetection } from '@angular/core';
import { BrowserModule, platformBrowser } from '@angular/platform-browser';

@Component({
  selector: 'empty-page',
  template: '<button type="button">Empty</button>',
  standalone: false,
  changeDetection: ChangeDetectionStrategy.Eager,
})
class EmptyPage {}

@NgModule({
  declarations: [EmptyPage],
  imports: [BrowserModule],
  providers: [provideZoneChangeDetection()],
  bootstrap: [EmptyPage],
})
class EmptyModule {}

platformBrowser()
  .bootstrapModule(EmptyModule)
  .catch((error) => console.error(error));
