/*
 * Turns a paging record into two neighbouring number buttons and the disabled states of the
 * others, and emits the page that the user wants. It doesn't change the current page itself: the
 * host loads the page and sets a new meta, from which the buttons are worked out again. Each
 * handler repeats its own guard before it calls ask, so a disabled action emits nothing.
 */
import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import { AppService } from '@core/services/ui/app.service';

/** The part of a list answer's paging record that the bar reads. */
export interface PageMeta {
  current_page: number;
  last_page: number;
}

@Component({
  selector: 'h-pagination',
  templateUrl: './h-pagination.component.html',
  styleUrl: './h-pagination.component.scss',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HPaginationComponent {
  @Output() readonly envRunPage = new EventEmitter<number>();

  /**
   * Says which of the two number buttons stands for the current page; that one asks for nothing
   * when tapped.
   */
  selectBtn: 1 | 2 = 1;
  textBtn1 = 1;
  textBtn2 = 2;
  valueSearch = '';
  private record?: PageMeta | null;

  constructor(private readonly appService: AppService) {}

  @Input() set meta(meta: PageMeta | null | undefined) {
    this.record = meta;
    this.valueSearch = '';
    // Without a record, or with one page at most, the number buttons keep their earlier values.
    if (!meta || meta.last_page <= 1) return;
    this.selectBtn = meta.current_page === 1 ? 1 : 2;
    // The current page sits on the second button, except on page 1: page 3 gives 2 and 3 with the
    // second selected, page 1 gives 1 and 2 with the first selected.
    this.textBtn1 = Math.max(meta.current_page - 1, 1);
    this.textBtn2 = this.textBtn1 + 1;
  }
  get meta(): PageMeta | null | undefined {
    return this.record;
  }

  get isDisabledPrevBtn(): boolean {
    return !this.record || this.record.current_page === 1;
  }

  get isDisabledNextBtn(): boolean {
    return !this.record || this.record.current_page >= this.record.last_page;
  }

  /**
   * With two pages the number buttons reach both, so a button for the last page would add nothing.
   * The ! holds because isDisabledNextBtn is already true without a record.
   */
  get isDisabledLastPageBtn(): boolean {
    return this.isDisabledNextBtn || this.record!.last_page <= 2;
  }

  onPrevPage(): void {
    if (!this.isDisabledPrevBtn) this.ask(this.record!.current_page - 1);
  }

  onNextPage(): void {
    if (!this.isDisabledNextBtn) this.ask(this.record!.current_page + 1);
  }

  onLastPage(): void {
    if (!this.isDisabledLastPageBtn) this.ask(this.record!.last_page);
  }

  onBtn1Page(): void {
    if (this.selectBtn !== 1) this.ask(this.textBtn1);
  }

  onBtn2Page(): void {
    if (this.selectBtn !== 2) this.ask(this.textBtn2);
  }

  /**
   * Typed text may hold other characters, of which onlyNumber leaves a number. Zero, the current
   * page and pages past the last are ignored without a message, and the text stays.
   */
  onReturnPress(): void {
    const page = this.appService.onlyNumber(this.valueSearch);
    if (page && this.record && page !== this.record.current_page && page <= this.record.last_page) this.ask(page);
  }

  private ask(page: number): void {
    this.appService.hideKeyboard();
    this.envRunPage.emit(page);
  }
}
