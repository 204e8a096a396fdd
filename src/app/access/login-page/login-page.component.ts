import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'login-page',
  template: '<h1>Sign in</h1>',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class LoginPageComponent {}
