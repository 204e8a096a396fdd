/*
 * Starts the app: four platform helpers are called first, the last without being awaited, then the
 * root module is bootstrapped.
 */
import { platformBrowser } from '@angular/platform-browser';
import { AppModule } from './app/app.module';
import { keepFieldInView, showKeyboardBar, takeAllDigits } from '@platform/keyboard';
import { dropStrayTaps } from '@platform/stray-taps';

dropStrayTaps();
keepFieldInView();
takeAllDigits();
void showKeyboardBar();

platformBrowser()
  .bootstrapModule(AppModule)
  .catch((error) => console.error(error));
