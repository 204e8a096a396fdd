import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  EventEmitter,
  Input,
  Output,
  ViewContainerRef,
} from '@angular/core';
import { UploadAnswer } from '@core/services/media/media.service';
import { PhotoSlot } from './photo-slot';

/** The tile of a photo slot: a tap takes the photo, which shows with its state. */
@Component({
  selector: 'photo-slot',
  templateUrl: './photo-slot.component.html',
  styleUrl: './photo-slot.component.scss',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class PhotoSlotComponent {
  @Input({ required: true }) slot!: PhotoSlot;
  /** What the photo shows, as in "Receipt". */
  @Input() label = 'Photo';
  /** False where a caption beside the tile says it. */
  @Input() showsLabel = true;
  /** For documents: 300 high, with the whole photo and its caption. */
  @Input({ transform: booleanAttribute }) tall = false;
  @Input() caption = '';
  /** A new photo stands and its path is known. */
  @Output() readonly taken = new EventEmitter<UploadAnswer>();

  constructor(private readonly view: ViewContainerRef) {}

  async onTap(): Promise<void> {
    const answer = await this.slot.take(this.view);
    if (answer) this.taken.emit(answer);
  }
}
