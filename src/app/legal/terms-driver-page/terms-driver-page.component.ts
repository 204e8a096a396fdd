/*
 * Shows the built-in terms for drivers, opened either as a plain page or from the notice of new
 * terms. The route's data tells which, and that decides what going back does.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { UserService } from '@core/services/session/user.service';
import { AppService } from '@core/services/ui/app.service';
import { PageContext } from '@platform/page-stack';
import { DocumentFrameComponent } from '../document-frame/document-frame.component';
import { driverTermsDocument } from '../texts/driver-terms';

@Component({
  selector: 'terms-driver-page',
  template: '<document-frame label="Terms of Use" [heading]="title" [blocks]="blocks" (back)="goBack()" />',
  imports: [DocumentFrameComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class TermsDriverPageComponent {
  readonly title = 'Vendaro® Terms of Use (Drivers)';
  /** Opened from the notice of new terms, which still waits for its answer. */
  readonly isModal = !!this.page.data['type'];
  protected readonly blocks = driverTermsDocument;

  /**
   * The isModal field reads page while the object is built, which works because parameter
   * properties are assigned first.
   */
  constructor(
    private readonly page: PageContext,
    private readonly appService: AppService,
    private readonly userService: UserService,
  ) {}

  goBack(): void {
    // Not awaited, so the page goes back without waiting for the notice.
    if (this.isModal) void this.userService.goAccerpNewTermsDriver();
    this.appService.goBack();
  }
}
