import { Attribute, ChangeDetectionStrategy, Component, EventEmitter, HostBinding, Input, Output } from '@angular/core';
import { cssSize, cssTextSize, Size } from '../sizes';
import { SplitWordsPipe } from '../split-words/split-words.pipe';

export type ButtonType =
  | 'default'
  | 'next-btn'
  | 'prev-btn'
  | 'close-btn'
  | 'close-btn-type2'
  | 'native-default'
  | 'start-big-mebu'
  | 'start-cmall-mebu'
  | 'card_job'
  | 'driver-status-btn'
  | 'btn-style-v2'
  | 'card_job_v2';

const PICTURES: Record<string, { file: string; name: string }> = {
  'next-btn': { file: 'next', name: 'Next' },
  'prev-btn': { file: 'prev', name: 'Previous' },
  'close-btn': { file: 'close', name: 'Close' },
  'close-btn-type2': { file: 'close2', name: 'Close' },
};
const PUSH_BUTTONS = ['native-default', 'card_job', 'btn-style-v2'];
/** No neighbour squeezes a button of this width. */
const ALONE_IN_A_ROW_PX = 200;
const PILL = { type: 'card_job', height: 50, borderRadius: 30, styleBorder: 'white', vFontSize: 16 } as const;

@Component({
  selector: 'h-button',
  templateUrl: './h-button.component.html',
  styleUrl: './h-button.component.scss',
  imports: [SplitWordsPipe],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HButtonComponent {
  @Input() type: ButtonType | (string & {}) = 'default';
  @Input() label?: string;
  /** "default", "grean", "read", "yellow", … Not called `style`: Angular drops a `style` attribute that isn't CSS. */
  @Input() color = 'default';
  @Input() styleBorder = 'default';
  @Input() isEnabled = true;
  @Input() hidden = false;
  @Input() width: Size = '100%';
  @Input() height: Size = '47';
  @Input() borderRadius: Size = '6';
  @Input() borderColor = 'white';
  @Input() borderWidth: Size = '2';
  @Input() background?: string;
  @Input() labelPaddingRight: Size = 0;
  @Input() pinckCircle = false;
  @Input() pinckCircleCode = '\uf058';
  @Input() pinckCircleClass = 'fas';
  @Input() urlImg = '';
  @Input() urlSvg = '';
  @Input() widthSvg: Size = 'auto';
  @Input() heightSvg: Size = 'auto';
  @Input() vFontSize: Size = 18;
  @Output() readonly envOnTap = new EventEmitter<void>();

  protected readonly cssSize = cssSize;

  /** @param pill `<h-button pill …>` has the look of nearly all big buttons; what else it says still holds. */
  constructor(@Attribute('pill') pill: string | null) {
    if (pill !== null) Object.assign(this, PILL);
  }

  @HostBinding('style.width') get hostWidth(): string | null {
    if (this.picture) return cssSize(this.height);
    return this.type === 'card_job_v2' ? '80%' : cssSize(this.width);
  }

  /** It then needn't be a container, which makes the browser stop its layout and style once more. */
  @HostBinding('class.known-width') get hasKnownWidth(): boolean {
    return this.isPushButton && Number(this.width) >= ALONE_IN_A_ROW_PX;
  }

  get picture(): { file: string; name: string } | undefined {
    return PICTURES[this.type];
  }

  get isPushButton(): boolean {
    return PUSH_BUTTONS.includes(this.type);
  }

  /** The glyph before the caption of a "card_job" button. */
  get glyph(): { code: string; font: string } | null {
    if (this.type !== 'card_job') return null;
    if (this.pinckCircle) return { code: this.pinckCircleCode, font: this.pinckCircleClass };
    return this.label === 'chat' ? { code: '\uf086', font: 'fas' } : null;
  }

  /** Where the phone's text setting is large, a caption rather stops growing than parts its longest word. */
  get captionSize(): string {
    const longest = Math.max(1, ...(this.label ?? '').split(/\s+/).map((word) => word.length));
    const width = this.hasKnownWidth ? `min(${cssSize(this.width)}, 100vw - 60px)` : '100cqi';
    const room = `${width} - ${this.glyph ? 60 : 30}px`;
    return `min(${cssTextSize(this.vFontSize)}, (${room}) / ${(longest * 0.76).toFixed(2)})`;
  }

  onTap(): void {
    this.envOnTap.emit();
  }
}
