/*
 * Lists the unassigned offers one page at a time and opens an offer's detail from its card. The
 * list lives in `offers` alone: it fetches through JobService, and the template reads the jobs,
 * the paging data and the shown page back from it. The refresh button, the pagination, an
 * assignment during the session and the detail door lead back into that same object.
 */
import { ChangeDetectionStrategy, Component, ElementRef, OnInit, ViewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { JobService } from '@core/services/jobs/job.service';
import { SessionService } from '@core/services/session/session.service';
import { AppService } from '@core/services/ui/app.service';
import { HPaginationComponent } from '@shared/h-pagination/h-pagination.component';
import { DriverJobCardComponent } from '@shared/job/driver-job-card/driver-job-card.component';
import { PageFrame } from '@shared/page-frame';
import { JobDetailDoor } from '@shared/job/job-detail-door';
import { JobPages } from '@shared/job/job-pages';

/** The older list of offers, which only its route leads to. */
@Component({
  selector: 'accept-job-page',
  template: `
    <h-action-bar
      [type]="1"
      [label]="titlePage"
      [prevHidden]="false"
      [refreshHidden]="false"
      (onTapPrev)="goPrev()"
      (onTapRefresh)="offers.refresh(offers.shownPage)"
    />
    <main #cards>
      <div class="column">
        @for (job of offers.jobs; track job.uuid) {
          <driver-job-card isOffer opensByHead [job]="job" (envDetail)="detail.open(job, 'accept-job')" />
        }
      </div>
    </main>
    <h-pagination [meta]="offers.meta" (envRunPage)="offers.refresh($event)" />
    <version-app-page />
  `,
  host: { class: 'scenery' },
  imports: [PageFrame, DriverJobCardComponent, HPaginationComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class AcceptJobPageComponent implements OnInit {
  @ViewChild('cards', { static: true }) private cards!: ElementRef<HTMLElement>;

  readonly titlePage = 'Accept Jobs';
  /**
   * The second function goes back to the top only for another page, so a refresh of the same page
   * keeps the driver's place in the list.
   */
  readonly offers = new JobPages(
    (page) => this.jobService.getDriverJobsUnassigned(page),
    (_, isOtherPage) => {
      if (isOtherPage) this.cards.nativeElement.scrollTop = 0;
      this.appService.inEnvLoadApp();
    },
  );
  readonly detail = new JobDetailDoor(() => this.offers.refresh(1));

  constructor(
    private readonly jobService: JobService,
    private readonly appService: AppService,
    sessionService: SessionService,
  ) {
    // Without an argument takeUntilDestroyed needs an injection context, which the constructor
    // provides. Moved to ngOnInit, this line would throw unless it were given a DestroyRef.
    sessionService.envDriverAssigned.pipe(takeUntilDestroyed()).subscribe(() => this.offers.reload());
  }

  ngOnInit(): void {
    void this.offers.refresh(1);
  }

  goPrev(): void {
    void this.appService.goRoute(['driver_status'], null, true);
  }
}
