/*
 * Shows the built-in driver screening policy in the shared document frame and goes back on the
 * frame's event. It does not build on the disclosures' base class, so it leaves the loader alone,
 * and it keeps the frame's default label.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { AppService } from '@core/services/ui/app.service';
import { DocumentFrameComponent } from '../document-frame/document-frame.component';
import { screeningPolicyDocument } from '../texts/screening-policy';

@Component({
  selector: 'driver_screening_policy-page',
  template: '<document-frame [heading]="title" [blocks]="blocks" (back)="goBack()" />',
  imports: [DocumentFrameComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverScreeningPolicyPageComponent {
  readonly title = 'Vendaro® DRIVER SCREENING POLICY';
  protected readonly blocks = screeningPolicyDocument;

  constructor(private readonly appService: AppService) {}

  goBack(): void {
    this.appService.goBack();
  }
}
