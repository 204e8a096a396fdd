/*
 * Gives the shared confirmation view its button text in bold and answers the view's goOn event by
 * opening the home tab; the page itself loads nothing and keeps no state.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { AppService } from '@core/services/ui/app.service';
import { ConfirmationComponent } from '../confirmation/confirmation.component';

/** The rebate is claimed. */
@Component({
  selector: 'special-login-confirmation-page',
  template: '<sent-confirmation button="CONTINUE" [isBold]="true" (goOn)="onContinue()" />',
  imports: [ConfirmationComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class SpecialLoginConfirmationPageComponent {
  constructor(private readonly appService: AppService) {}

  onContinue(): void {
    void this.appService.goRoute(['tab_home'], null, true);
  }
}
