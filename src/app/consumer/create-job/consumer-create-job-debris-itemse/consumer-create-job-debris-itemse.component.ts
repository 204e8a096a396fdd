/*
 * Collects the rows of a debris job in an ItemList, which the page keeps for its whole life. A new
 * row takes two steps: addItem opens the modal, and the choice made there comes back through
 * onBtnModal, which adds the row once the material types are loaded.
 */
import { ChangeDetectionStrategy, Component, OnInit } from '@angular/core';
import type { JobWasteBag } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { PageContext } from '@platform/page-stack';
import { BagChooserComponent } from '@shared/job/bag-chooser/bag-chooser.component';
import { ItemList } from '@shared/job/item-list/item-list';
import { DisposalStepComponent } from '../disposal-step/disposal-step.component';
import { stepPoints } from '../h-create-job-footer/h-create-job-footer.component';
import { StepItemsComponent } from '../step-items/step-items.component';

/** The bags and other things of a junk and debris job. */
@Component({
  selector: 'consumer-create-job-debris-itemse',
  templateUrl: './consumer-create-job-debris-itemse.component.html',
  host: { class: 'scenery' },
  imports: [DisposalStepComponent, StepItemsComponent, BagChooserComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class ConsumerCreateJobDebrisItemseComponent implements OnInit {
  readonly list = new ItemList('debris');
  readonly pointsPage = stepPoints(4, 5);
  isModalShow = false;

  constructor(
    private readonly jobService: JobService,
    private readonly page: PageContext,
  ) {}

  ngOnInit(): void {
    // Stored rows stand at once; the names of their bags and their materials come with the reference data.
    if (this.jobService.selectEditJob) void this.jobService.ensureCreationData('materialTypes');
  }

  addItem(): void {
    this.isModalShow = true;
  }

  closeModal(): void {
    this.isModalShow = false;
  }

  /**
   * The wait comes before closing, so if it rejects, the modal stays open and no row is added. A
   * null bag is handed on to the list like any other choice.
   */
  async onBtnModal(bag: JobWasteBag | null): Promise<void> {
    await this.jobService.ensureCreationData('materialTypes');
    this.closeModal();
    // The user may have left the page during the wait; a row added then would appear in the list
    // unseen.
    if (this.page.inView) this.list.addItem(bag);
  }
}
