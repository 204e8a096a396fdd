/*
 * Shows the step that lists used items and leads on to the address step. The list itself, its
 * items and its checks belong to ItemList; this page adds the title and the navigation.
 */
import { ChangeDetectionStrategy, Component, ElementRef } from '@angular/core';
import { AppService } from '@core/services/ui/app.service';
import { ItemList } from '@shared/job/item-list/item-list';
import { stepPoints } from '../h-create-job-footer/h-create-job-footer.component';
import { StepFrameComponent } from '../step-frame/step-frame.component';
import { StepItemsComponent } from '../step-items/step-items.component';

/** The items of a delivery of used goods. */
@Component({
  selector: 'items-list-consumer-create-job-page',
  templateUrl: './items-list-consumer-create-job-page.component.html',
  host: { class: 'scenery' },
  imports: [StepFrameComponent, StepItemsComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class ItemsListConsumerCreateJobPageComponent {
  readonly list = new ItemList('used');
  readonly pointsPage = stepPoints(4, 7);

  constructor(
    private readonly appService: AppService,
    private readonly element: ElementRef<HTMLElement>,
  ) {}

  get titleTextPage(): string {
    // Read anew at each access, so the count follows the list: three items give "ITEMS LIST (3)",
    // none gives the bare title.
    const { length } = this.list.items;
    return length ? `ITEMS LIST (${length})` : 'ITEMS LIST';
  }

  nextStep(): void {
    // The host element is passed along for the list's check, and a refusal keeps the user here.
    if (this.list.submit(this.element.nativeElement)) {
      void this.appService.goRoute(['adr_from_consumer_create_job'], 'slide');
    }
  }
}
