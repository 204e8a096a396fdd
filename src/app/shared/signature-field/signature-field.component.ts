import { ChangeDetectionStrategy, Component, Input, OnChanges, SimpleChanges, ViewChild } from '@angular/core';
import { MediaService } from '@core/services/media/media.service';
import { Picture, whiteLike } from '@platform/images';
import { SignaturePadComponent } from '@platform/signature-pad.component';
import { HButtonComponent } from '../h-button/h-button.component';

/** A signature pad with its label and "Clear". An earlier signature can stand in the pad's place until it is cleared. */
@Component({
  selector: 'signature-field',
  templateUrl: './signature-field.component.html',
  styleUrl: './signature-field.component.scss',
  imports: [HButtonComponent, SignaturePadComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class SignatureFieldComponent implements OnChanges {
  @Input() label = 'Driver sign:';
  /** A data URL. One that comes late doesn't replace what has been drawn meanwhile. */
  @Input() stored?: string | null;
  @ViewChild(SignaturePadComponent) private pad?: SignaturePadComponent;

  showsStored = false;

  constructor(private readonly mediaService: MediaService) {}

  ngOnChanges(changes: SimpleChanges): void {
    if (changes['stored']) this.showsStored = !!this.stored && (this.pad?.isEmpty ?? true);
  }

  /** The drawing, if it is a signature: as JPEG at least twice the size of an empty pad, which a dot or small initials aren't. */
  drawing(): Picture | null {
    if (!this.pad || this.pad.isEmpty) return null;
    const drawing = this.pad.picture();
    const size = (picture: Picture) => this.mediaService.getSizeImageSource(picture) ?? 0;
    return size(drawing) >= 2 * size(whiteLike(drawing)) ? drawing : null;
  }

  protected onClear(): void {
    this.showsStored = false;
    this.pad?.clear();
  }
}
