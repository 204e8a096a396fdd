/*
 * Holds the item list of a step, given by the parent, and asks that parent for a further item
 * through an event instead of adding one itself. Bag ids are turned into names with the job
 * creation data in JobService.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import type { ItemFormRecord } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { HButtonComponent } from '@shared/h-button/h-button.component';
import type { ItemList } from '@shared/job/item-list/item-list';
import { ItemRowComponent } from '@shared/job/item-row/item-row.component';
import { TopFirstPipe } from '@shared/top-first/top-first.pipe';

/** The rows of a list step and the button that adds one. */
@Component({
  selector: 'step-items',
  templateUrl: './step-items.component.html',
  styles: ':host { display: flex; flex-direction: column; gap: inherit }',
  imports: [HButtonComponent, ItemRowComponent, TopFirstPipe],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class StepItemsComponent {
  @Input({ required: true }) list!: ItemList;
  /**
   * The bare attribute on the tag is enough to switch this on, thanks to booleanAttribute.
   */
  @Input({ transform: booleanAttribute }) showsWeight = false;
  @Output() readonly add = new EventEmitter<void>();

  constructor(private readonly jobService: JobService) {}

  /**
   * Gives an empty text while there is no job creation data and also for an id that matches no
   * bag, so the caller never has to handle undefined.
   */
  getBagName(id: ItemFormRecord['typeBag']): string {
    return this.jobService.jobCreationData?.jobWasteBag.find((bag) => bag.id === id)?.name ?? '';
  }
}
