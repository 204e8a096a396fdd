/*
 * Gives the shared confirmation view its button text and answers the view's goOn event by opening
 * the customer's login route; the page itself loads nothing and keeps no state.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { AppService } from '@core/services/ui/app.service';
import { ConfirmationComponent } from '../confirmation/confirmation.component';

/** The retailer's interest is registered. */
@Component({
  selector: 'retailers-confirmation-page',
  template: '<sent-confirmation button="SIGN IN / SIGN UP" (goOn)="onSignInSignUp()" />',
  imports: [ConfirmationComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class RetailersConfirmationPageComponent {
  constructor(private readonly appService: AppService) {}

  onSignInSignUp(): void {
    void this.appService.goRoute(['login'], null, true);
  }
}
