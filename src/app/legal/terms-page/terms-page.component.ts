/*
 * Shows the built-in terms for customers in the shared document frame. Unlike the drivers' terms
 * it has a single way of being opened, so going back just returns to the page before, with no
 * notice to bring up again.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { AppService } from '@core/services/ui/app.service';
import { DocumentFrameComponent } from '../document-frame/document-frame.component';
import { customerTermsDocument } from '../texts/customer-terms';

@Component({
  selector: 'terms-page',
  template: '<document-frame label="Terms of Use" [heading]="title" [blocks]="blocks" (back)="goBack()" />',
  imports: [DocumentFrameComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class TermsPageComponent {
  readonly title = 'Vendaro® Terms of Use (Customers)';
  protected readonly blocks = customerTermsDocument;

  constructor(private readonly appService: AppService) {}

  goBack(): void {
    this.appService.goBack();
  }
}
