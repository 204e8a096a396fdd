import { A11yModule } from '@angular/cdk/a11y';
import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';

/** Fills the layer of its host, which removes it on `envClose`. */
@Component({
  selector: 'h-photo-viewer',
  templateUrl: './h-photo-viewer.component.html',
  styleUrl: './h-photo-viewer.component.scss',
  imports: [A11yModule],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HPhotoViewerComponent {
  @Input() base64Photo = '';
  @Input() busy = false;
  @Output() readonly envClose = new EventEmitter<void>();

  tabClose(): void {
    this.envClose.emit();
  }
}
