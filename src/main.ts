import { platformBrowser } from '@angular/platform-browser';
import { AppModule } from './app/app.module';
import { dropStrayTaps } from './app/platform/stray-taps';

dropStrayTaps();

platformBrowser()
  .bootstrapModule(AppModule)
  .catch((error) => console.error(error));
