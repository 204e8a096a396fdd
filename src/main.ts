import { platformBrowser } from '@angular/platform-browser';
import { AppModule } from './app/app.module';
import { keepFieldInView, showKeyboardBar } from '@platform/keyboard';
import { dropStrayTaps } from '@platform/stray-taps';

dropStrayTaps();
keepFieldInView();
void showKeyboardBar();

platformBrowser()
  .bootstrapModule(AppModule)
  .catch((error) => console.error(error));
