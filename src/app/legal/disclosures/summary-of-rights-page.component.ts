/*
 * Joins the built-in summary of rights to the shared document frame, which draws it from the
 * blocks.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DocumentFrameComponent } from '../document-frame/document-frame.component';
import { summaryOfRightsDocument } from '../texts/summary-of-rights';
import { DisclosurePage } from './disclosure-page';

/**
 * No constructor is declared, so the inherited one runs while Angular creates the page, as inject
 * in the base class requires.
 */
@Component({
  selector: 'terms-detail-v2-a-summary-of-your-rights-page',
  template: '<document-frame [heading]="title" [blocks]="blocks" [onLandscape]="true" (back)="goBack()" />',
  imports: [DocumentFrameComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class TermsDetailV2ASummaryOfYourRightsPageComponent extends DisclosurePage {
  readonly title = 'A Summary of Your Rights';
  protected readonly blocks = summaryOfRightsDocument;
}
