/*
 * Holds a photo and a busy flag for its template and leaves closing to the host: tabClose changes
 * nothing here, so the viewer stays up until the host reacts to the event.
 */
import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import { InlineDialogDirective } from '../inline-dialog/inline-dialog.directive';

/** Fills the layer of its host, which removes it on `envClose`. */
@Component({
  selector: 'h-photo-viewer',
  templateUrl: './h-photo-viewer.component.html',
  styleUrl: './h-photo-viewer.component.scss',
  imports: [InlineDialogDirective],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HPhotoViewerComponent {
  @Input() base64Photo?: string | null = '';
  @Input() busy = false;
  @Output() readonly envClose = new EventEmitter<void>();

  tabClose(): void {
    this.envClose.emit();
  }
}
