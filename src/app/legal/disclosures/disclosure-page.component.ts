/*
 * Puts the built-in disclosure text into the shared document frame; what happens on entry and on
 * back is inherited, so a change to either belongs in the base class.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DocumentFrameComponent } from '../document-frame/document-frame.component';
import { disclosureDocument } from '../texts/disclosure';
import { DisclosurePage } from './disclosure-page';

@Component({
  selector: 'terms-detail-v2-disclosure-page',
  template: '<document-frame [heading]="title" [blocks]="blocks" [onLandscape]="true" (back)="goBack()" />',
  imports: [DocumentFrameComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class TermsDetailV2DisclosurePageComponent extends DisclosurePage {
  readonly title = 'Disclosure';
  protected readonly blocks = disclosureDocument;
}
