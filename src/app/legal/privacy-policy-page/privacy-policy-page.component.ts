/*
 * Shows the built-in privacy policy in the shared document frame, with its own label in place of
 * the frame's default. The text comes with the app, so opening the page asks no service for it;
 * back returns through AppService.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { AppService } from '@core/services/ui/app.service';
import { DocumentFrameComponent } from '../document-frame/document-frame.component';
import { privacyPolicyDocument } from '../texts/privacy-policy';

@Component({
  selector: 'privacy-policy-page',
  template: '<document-frame label="Privacy Policy" [heading]="title" [blocks]="blocks" (back)="goBack()" />',
  imports: [DocumentFrameComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class PrivacyPolicyPageComponent {
  readonly title = 'Welcome to the Nelvor Corp. Data Privacy Policy';
  protected readonly blocks = privacyPolicyDocument;

  constructor(private readonly appService: AppService) {}

  goBack(): void {
    this.appService.goBack();
  }
}
