import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import { PageFrame } from '@shared/page-frame';
import { Block } from '../document-text/blocks';
import { DocumentTextComponent } from '../document-text/document-text.component';

/** All that the page of a document shows: the bar, the title and the text. */
@Component({
  selector: 'document-frame',
  templateUrl: './document-frame.component.html',
  styleUrl: './document-frame.component.scss',
  host: { '[class.scenery]': 'onLandscape' },
  imports: [PageFrame, DocumentTextComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DocumentFrameComponent {
  @Input() label = 'Full document';
  @Input({ required: true }) heading = '';
  @Input({ required: true }) blocks: readonly Block[] = [];
  /** White words on the landscape; else that is only in the title's band. */
  @Input() onLandscape = false;
  @Output() readonly back = new EventEmitter<void>();
}
