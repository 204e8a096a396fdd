/*
 * Joins the built-in summary of state rights to the shared document frame, as its sibling pages do
 * with their texts; the back event of the frame ends in the goBack that this class inherits.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DocumentFrameComponent } from '../document-frame/document-frame.component';
import { summaryOfStateRightsDocument } from '../texts/summary-of-state-rights';
import { DisclosurePage } from './disclosure-page';

@Component({
  selector: 'terms-detail-v2-a-summary-of-your-state-rights-page',
  template: '<document-frame [heading]="title" [blocks]="blocks" [onLandscape]="true" (back)="goBack()" />',
  imports: [DocumentFrameComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class TermsDetailV2ASummaryOfYourStateRightsPageComponent extends DisclosurePage {
  readonly title = 'A Summary of Your State Rights';
  protected readonly blocks = summaryOfStateRightsDocument;
}
