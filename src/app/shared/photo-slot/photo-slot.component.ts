import { booleanAttribute, ChangeDetectionStrategy, Component, Input, ViewContainerRef } from '@angular/core';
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

  constructor(private readonly view: ViewContainerRef) {}

  onTap(): void {
    void this.slot.take(this.view);
  }
}
