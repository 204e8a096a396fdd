import { ChangeDetectionStrategy, Component, DestroyRef, EventEmitter, Input, Optional, Output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { PageContext } from '@platform/page-stack';

/** The bar at the top of a screen. It also turns the phone's back key into the screen's previous or close action. */
@Component({
  selector: 'h-action-bar',
  templateUrl: './h-action-bar.component.html',
  styleUrl: './h-action-bar.component.scss',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HActionBarComponent {
  /** 0 logo header, 1 title bar; 3 and 4 are further title bars. */
  @Input() type = 0;
  @Input() label?: string;
  @Input() prevHidden = true;
  @Input() refreshHidden = true;
  @Input() closeHidden = true;
  @Input() addHidden = true;
  @Input() wazeHidden = true;
  @Input() busy = false;
  @Input() subType = 'default';
  @Input() corolBackground = 'default';
  @Input() readCorolLabel = false;
  @Input() logo = false;
  @Input() btnWidth = 60;
  @Input() disableBackButton = false;
  @Input() enableVerifiedViewError = true;
  @Output() readonly onTapPrev = new EventEmitter<void>();
  @Output() readonly onTapRefresh = new EventEmitter<void>();
  @Output() readonly onTapClose = new EventEmitter<void>();
  @Output() readonly onTapAdd = new EventEmitter<void>();
  @Output() readonly onTapWaze = new EventEmitter<void>();

  constructor(
    private readonly appService: AppService,
    private readonly loadingIndicator: LoadingIndicatorService,
    @Optional() private readonly page: PageContext | null,
    destroyRef: DestroyRef,
  ) {
    page?.backPressed.pipe(takeUntilDestroyed(destroyRef)).subscribe(() => this.backPressed());
  }

  /** The right-hand area is one target: its first button in this order gets the tap, whatever picture was hit. */
  get rightButton(): { name: string; tapped: EventEmitter<void> } | null {
    if (!this.addHidden) return { name: 'Add', tapped: this.onTapAdd };
    if (!this.closeHidden) return { name: 'Close', tapped: this.onTapClose };
    if (!this.refreshHidden) return { name: 'Refresh', tapped: this.onTapRefresh };
    if (!this.wazeHidden) return { name: 'Open in the navigation app', tapped: this.onTapWaze };
    return null;
  }

  get theme(): string {
    if (this.type === 4) return '';
    const red = this.type === 1 && this.corolBackground === 'read' ? 'red ' : '';
    return `${red}${this.type === 1 && this.readCorolLabel ? 'red-label ' : ''}theme-${this.subType}`;
  }

  /** Room for a thumb, also where a screen asks for a narrow block. */
  get sideWidth(): number {
    return Math.max(20 + Number(this.btnWidth), 54);
  }

  goTapRefreshOrClose(): void {
    this.rightButton?.tapped.emit();
  }

  private backPressed(): void {
    const app = this.appService;
    if (this.disableBackButton || !this.page!.inView || app.isPrewClicTimer) return;
    if (this.loadingIndicator.isIndicatorShow) return;
    app.isPrewClicTimer = true;
    if (app.isModalShowed || app.isModalFromModalShowed) return;
    if (!this.prevHidden) this.onTapPrev.emit();
    else if (!this.closeHidden) this.onTapClose.emit();
  }
}
