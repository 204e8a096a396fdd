/*
 * Shows the job that JobService holds in selectWiteItemsJob, grouped by what became of its items,
 * and takes one confirmation for it. LiveContent reads the job again at the start and on its news,
 * and take then either replaces the shown job or closes the page when this confirmation is no
 * longer awaited. A confirmation goes through approveItems, sets isConfirmed, emits
 * envApproveItems and then calls goOn, which leads to the added services if the job has open
 * lines, and back otherwise. If another page lies on top by then, goOn waits until this one is
 * entered again.
 */
import { afterNextRender, ChangeDetectionStrategy, Component, ElementRef, OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { idOf, type ItemView, Job, type JobItem } from '@core/models';
import { awaitedFromConsumer } from '@core/services/jobs/job-events';
import { openLines } from '@core/services/money/job-money';
import { JobService } from '@core/services/jobs/job.service';
import { LiveContent, type LiveLoad } from '@core/services/live/live-content';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageContext } from '@platform/page-stack';
import { comeUnasked } from '@platform/stray-taps';
import { HBtnChatComponent } from '@shared/h-btn-chat/h-btn-chat.component';
import { tellCalledOff } from '@shared/job/called-off';
import { itemName } from '@shared/job/item-name';
import { ItemRowComponent } from '@shared/job/item-row/item-row.component';
import { consumerChatOpener } from '@shared/job/job-chat';
import { PageExit } from '@shared/page-exit';
import { PageFrame } from '@shared/page-frame';
import { groupItems, sizeText } from './item-groups';

/**
 * The groups keep this order. Each kind is also the key under which groupItems returns its
 * records, so the two must use the same names.
 */
const groupLooks = [
  { kind: 'collected', key: 'a', title: 'COLLECTED', icon: '\uf058' },
  { kind: 'rejected', key: 'r', title: 'REJECTED', icon: '\uf057' },
  { kind: 'added', key: 'add', title: 'NEW', icon: '\uf055' },
] as const;

/** Shows what the driver has collected, rejected and added at the pick-up, and takes the consumer's confirmation. */
@Component({
  selector: 'items-confirmation-from-driver-page',
  templateUrl: './items-confirmation-from-driver-page.component.html',
  styleUrl: './items-confirmation-from-driver-page.component.scss',
  host: { class: 'scenery has-chat' },
  imports: [PageFrame, HBtnChatComponent, ItemRowComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class ItemsConfirmationFromDriverPageComponent implements OnInit {
  selectJob = this.jobService.selectWiteItemsJob;
  readonly titlePage = this.selectJob ? `#${this.selectJob.id}` : 'JOB';
  /** The key of the one row whose details are open. */
  showedDetail = '';

  protected groups = this.groupsOf(this.selectJob);
  protected readonly getDimentions = sizeText;
  private readonly openChat = consumerChatOpener();
  private readonly once = runOnce(this.loader);
  /**
   * Kept after it has settled, so that a load can wait for the end of a confirmation at whatever
   * point it was begun.
   */
  private confirming?: Promise<void>;
  private isConfirmed = false;
  /** The services were asked for. The page is seen again only where it stands over the steps of job creation. */
  private hasGoneOn = false;
  private readonly exit = new PageExit();
  /**
   * The uuid for the news is read once, at construction. That is enough, because each later
   * selectJob is the same job read anew.
   */
  private readonly live = new LiveContent({
    load: async () => {
      const json = this.selectJob ? await this.jobService.getJobDetail(this.selectJob.uuid) : null;
      // The news of her confirmation may come before its answer, which leads on.
      await this.confirming?.catch(() => {});
      return json;
    },
    // There is no json without a job. After the confirmation an answer is dropped, since take
    // would tell her that the job was called off when it merely awaits nothing more.
    show: (json, load) => json && !this.isConfirmed && this.take(new Job(json), load),
    news: [this.jobService.timelines.newsOf(this.selectJob?.uuid)],
  });

  constructor(
    private readonly loader: LoadingIndicatorService,
    private readonly jobService: JobService,
    private readonly page: PageContext,
    private readonly appService: AppService,
    element: ElementRef<HTMLElement>,
  ) {
    // It may come while she types or taps elsewhere, and a confirmation can't be taken back.
    afterNextRender(() => comeUnasked(element.nativeElement.querySelector('.foot')!));
    void appService.envSwipeBackIos(element.nativeElement).then(() => this.goPrev());
    // Makes up for the goOn that confirm leaves out while another page lies on top. Before a
    // confirmation, a return changes nothing.
    page.entered.pipe(takeUntilDestroyed()).subscribe(() => this.isConfirmed && this.goOn());
  }

  ngOnInit(): void {
    if (!this.selectJob) void this.appService.goRoute(['tab_home'], null, true);
    else void this.live.reload();
    if (this.selectJob?.jobContentItems.some(({ type }) => type === 'bag')) this.loadReferenceLists();
  }

  showDetail(key: string): void {
    this.showedDetail = key === this.showedDetail ? '' : key;
  }

  getBagTypes(id: number | null): string {
    return this.jobService.wasteBagType.find((type) => type.id === id)?.name ?? '';
  }

  /**
   * The names follow the order of the loaded list, not that of the item: ids 7 and 2 against a
   * list of 2, 5 and 7 give the names of 2 and 7. The result is empty until the list has come.
   */
  getMaterialTypes(materials: ItemView['wasteMaterials']): string[] {
    const ids = materials.map(idOf);
    const all = this.jobService.jobCreationData?.materialTypes ?? [];
    return all.filter(({ id }) => ids.includes(id)).map(({ name }) => name);
  }

  async onApproveItems(): Promise<void> {
    const job = this.selectJob;
    // The page can be seen again after its confirmation, and must not send a second one then.
    if (!job || this.isConfirmed) return;
    await this.once(() => (this.confirming = this.confirm(job)));
  }

  tabMessageBox(): void {
    if (this.selectJob) void this.openChat(this.selectJob);
  }

  goPrev(): void {
    this.appService.goBack();
  }

  /**
   * If approveItems fails, isConfirmed stays false and no event goes out, so she can confirm
   * again.
   */
  private async confirm({ uuid }: Job): Promise<void> {
    await this.jobService.approveItems(uuid);
    this.isConfirmed = true;
    this.jobService.envApproveItems.emit();
    // Under a page that a notification has opened meanwhile, the return goes on.
    if (this.page.inView) this.goOn();
  }

  /**
   * The first call opens the services if there are open lines. The second, on the return from
   * them, goes back, and hasGoneOn keeps the two apart.
   */
  private goOn(): void {
    if (this.hasGoneOn || !openLines(this.selectJob).lines.length) return this.goPrev();
    this.hasGoneOn = true;
    void this.appService.goRoute(['consumer-addons-paid'], null, !this.appService.holdsWork);
  }

  private take(job: Job, load: LiveLoad): void {
    if (awaitedFromConsumer(job) !== 'witeItems') {
      return load.whenInView(() => {
        tellCalledOff(job);
        this.jobService.envQuestionGone.emit();
        this.exit.close();
      });
    }
    // Set in the service too, so that both hold the same, newest job.
    this.selectJob = this.jobService.selectWiteItemsJob = job;
    this.groups = this.groupsOf(job);
  }

  /**
   * Groups without records drop out: two collected items and an added one give COLLECTED and NEW.
   * Without a job there are no groups.
   */
  private groupsOf(job: Job | undefined) {
    const items = job && groupItems(job);
    return groupLooks
      .map((look) => ({ ...look, records: (items?.[look.kind] ?? []).map((item) => this.recordOf(item)) }))
      .filter(({ records }) => records.length);
  }

  private recordOf(item: JobItem): ItemView {
    // The name comes after the spread, so it replaces one that getViewItem has set.
    return { ...this.jobService.getViewItem(item), name: itemName(item) };
  }

  /** The rows don't wait for them, and a failure has been told by the request. */
  private loadReferenceLists(): void {
    const jobs = this.jobService;
    // A length above 0 takes the place of the request, so a loaded list is not fetched again.
    // allSettled accepts such plain numbers.
    void Promise.allSettled([
      jobs.wasteBagType.length || jobs.getWasteBagsTypes(),
      jobs.jobCreationData?.materialTypes.length || jobs.getJobCreationData(),
    ]);
  }
}
