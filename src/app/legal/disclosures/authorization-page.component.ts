/*
 * Hands the built-in authorization text and its title to the shared document frame, and lets the
 * base class do the rest: its constructor deals with the loader, and its goBack answers the
 * frame's back event.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DocumentFrameComponent } from '../document-frame/document-frame.component';
import { authorizationDocument } from '../texts/authorization';
import { DisclosurePage } from './disclosure-page';

@Component({
  selector: 'terms-detail-v2-authorization-of-ackground-investigation-page',
  template: '<document-frame [heading]="title" [blocks]="blocks" [onLandscape]="true" (back)="goBack()" />',
  imports: [DocumentFrameComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class TermsDetailV2AuthorizationOfAckgroundInvestigationPageComponent extends DisclosurePage {
  readonly title = 'Authorization of Background Investigation';
  protected readonly blocks = authorizationDocument;
}
