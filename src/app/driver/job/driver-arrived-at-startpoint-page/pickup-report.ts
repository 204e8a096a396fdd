import type { Job, JobAddon, JobAddonLine } from '@core/models';
import type { DriverService } from '@core/services/drivers/driver.service';
import { driverSteps } from '@core/services/jobs/job-events';
import { openLines } from '@core/services/money/job-money';
import type { JobService } from '@core/services/jobs/job.service';
import type { Late } from '@core/services/session/http.service';
import { SentOnce } from '@core/services/session/sent-once';
import { wait } from '@platform/time';
import { readJob, type SendStep } from '../step-card/step-sender';
import { type Entry, isDecided, itemMark, jobEntries, needsApproval, resultRow } from './entries';

interface Request {
  send: (late: Late) => Promise<unknown>;
  /** The job shows that it has arrived. */
  standsIn(job: Job): boolean;
  accept(): void;
}

/** What a visit to the screen leaves to the next one. */
export type PickupWork = Pick<PickupReport, 'entries' | 'itemMarks' | 'unsentServices'> & {
  /** When the request went out that had no answer yet as the app ended. */
  openSince?: number;
};

/** So long that request may still arrive. */
const ARRIVES_MS = 20000;

/**
 * What the driver found at the pick-up, and the three requests of "Complete" that tell it: services, rows, event. The
 * back end would bill the services and make the added items as often as they come, so a new try goes on where the last
 * one stopped.
 */
export class PickupReport {
  readonly entries: Entry[];
  /** The items as the job tells them. */
  readonly itemMarks: string[];
  /** The extra services that are ticked. */
  servicesArray: JobAddon[];
  /** By name, which is all that the job's lines share with the offered services. */
  readonly sentServices: string[];
  areRowsAccepted = false;
  /** A page of it is in the history. */
  isOpen = false;

  private isEventAccepted = false;
  private waitsForPayment: boolean;
  private readonly sent = new SentOnce();
  private lastRequest?: Request;
  /** By then the request that an earlier run of the app has left open has arrived, or never will. */
  private readonly settled?: Promise<void>;
  /** It goes on when its page is cleared away, and the next page must not begin another. */
  private sending?: Promise<void>;

  /** With what an earlier visit to the screen has left. */
  constructor(
    private readonly job: Job,
    private readonly jobService: Pick<JobService, 'getJobDetail'>,
    private readonly driverService: Pick<DriverService, 'addJobAddons' | 'confirmationJobItemsValues'>,
    private readonly sendStep: SendStep,
    left?: PickupWork,
  ) {
    const known = left?.entries ?? [];
    const items = jobEntries(job.jobContentItems);
    this.itemMarks = items.map(itemMark);
    this.entries = items.map((entry) => {
      // What was decided about an item doesn't hold for what the job has made of it since.
      const isSame = left?.itemMarks.includes(itemMark(entry));
      return (isSame && known.find(({ id }) => id === entry.id)) || entry;
    });
    // An added one may have arrived without an answer, which the photo of its decision tells.
    const photos = job.jobContentItems.map((item) => item.itemImageFromDriver);
    this.entries.push(...known.filter(({ id, item_image }) => !id && !(item_image && photos.includes(item_image))));
    // The customer may have rejected what was sent, and isn't asked again unless it is ticked anew.
    this.servicesArray = left?.unsentServices ?? [];
    this.sentServices = addedLines(job).flatMap((line) => (line.rejectedByConsumer ? [] : (line.name ?? [])));
    this.waitsForPayment = openLines(job).lines.some((line) => line.afterPayment);

    const { entries, unsentServices } = this;
    const openSince = left?.openSince ?? 0;
    const rest = openSince + ARRIVES_MS - Date.now();
    // Items whose rows have arrived by now are undecided again. The phone's clock may have been set back.
    if (rest > 0 && entries.every(isDecided)) {
      this.settled = wait(Math.min(rest, ARRIVES_MS));
      this.lastRequest = unsentServices.length ? this.servicesRequest(unsentServices) : this.rowsRequest(entries);
      this.sent.sentAt = openSince;
      this.sent.isInDoubt = true;
    }
  }

  get isInDoubt(): boolean {
    return !!this.sending || this.sent.isInDoubt;
  }

  /** What the back end has taken, or may have, can't be changed. */
  get mayChange(): boolean {
    return !this.isInDoubt && !this.areRowsAccepted;
  }

  /** The chosen services that the job doesn't have yet. */
  get unsentServices(): JobAddon[] {
    return this.servicesArray.filter(({ name }) => !this.sentServices.includes(name));
  }

  /** For the next run of the app, without pictures. What has arrived by then, the job tells. */
  toJSON(): PickupWork {
    const { itemMarks, unsentServices } = this;
    const entries = this.entries.map((entry) => ({ ...entry, item_image_base64: undefined }));
    return { entries, itemMarks, unsentServices, openSince: this.isInDoubt ? this.sent.sentAt : undefined };
  }

  /** Whether a reading may take the place of this one's job: it is of the same step, and not from before what was sent. */
  isRenewedBy(job: Job): boolean {
    const lines = addedLines(job);
    return (
      driverSteps(job.jobEvents)[0]?.id === driverSteps(this.job.jobEvents)[0]?.id &&
      this.sentServices.every((name) => lines.some((line) => line.name === name))
    );
  }

  /** Rejects at the first request that fails. */
  send(): Promise<void> {
    return (this.sending ??= this.sendRest().finally(() => (this.sending = undefined)));
  }

  /** Reads from the job what became of a request that got no answer. */
  async clearDoubt(): Promise<void> {
    await this.sending?.catch(() => {});
    const request = this.lastRequest;
    if (request && (await this.sent.clearDoubt(() => this.hasArrived(request)))) request.accept();
  }

  private async sendRest(): Promise<void> {
    const { entries, unsentServices } = this;
    if (unsentServices.length) await this.make(this.servicesRequest(unsentServices));
    if (!this.areRowsAccepted) await this.make(this.rowsRequest(entries));
    // The one that was left open may also have been the event.
    this.sent.isInDoubt ||= !!this.settled;
    if (!this.isEventAccepted) await this.make(this.eventRequest(entries));
  }

  /** Nothing changes while a request is in doubt, so it is the next one that is made. */
  private async make(request: Request): Promise<void> {
    this.lastRequest = request;
    await this.sent.send(request.send, () => this.hasArrived(request));
    request.accept();
  }

  private async hasArrived(request: Request): Promise<boolean> {
    await this.settled;
    return request.standsIn(await readJob(this.jobService, this.job.uuid));
  }

  private servicesRequest(services: readonly JobAddon[]): Request {
    const lines = services.map(({ id }) => ({ addonId: id, quantity: 1 }));
    return {
      send: (late) => this.driverService.addJobAddons(lines, this.job.uuid, late),
      standsIn: (job) =>
        newIn(addedLines(job), addedLines(this.job)).some((line) => services.some(({ name }) => name === line.name)),
      accept: () => {
        this.sentServices.push(...services.map(({ name }) => name));
        this.waitsForPayment = true;
      },
    };
  }

  private rowsRequest(entries: readonly Entry[]): Request {
    return {
      send: (late) => this.driverService.confirmationJobItemsValues(entries.map(resultRow), this.job.uuid, late),
      standsIn: ({ jobContentItems: items }) =>
        entries.some(({ id }) => !id)
          ? newIn(items, this.job.jobContentItems).length > 0
          : entries.every(({ id, isCollected, item_image }) => {
              // Each decision has a photo of its own, which tells it from that of an earlier visit.
              const item = items.find((other) => other.id === id);
              return !!item?.isCollected === isCollected && item?.itemImageFromDriver === item_image;
            }),
      accept: () => (this.areRowsAccepted = true),
    };
  }

  private eventRequest(entries: readonly Entry[]): Request {
    const asks = this.waitsForPayment || entries.some(needsApproval);
    const name = asks ? 'itemsConfirmationFromDriver' : 'driverItemsCollected';
    const payload = JSON.stringify(entries.flatMap(({ id, isFromCustomer }) => (id && isFromCustomer ? id : [])));
    const fields = { collectionConfirmationMediaItemPaths: '', payload };
    return {
      send: () => this.sendStep(this.job.uuid, name, fields, { tellsSwitchOn: false }),
      standsIn: (job) => newIn(job.jobEventsOld, this.job.jobEventsOld).some((event) => event.name === name),
      accept: () => (this.isEventAccepted = true),
    };
  }
}

function addedLines(job: Job): JobAddonLine[] {
  return job.paymentDetails?.jobAddons?.filter((line) => line.afterPayment) ?? [];
}

function newIn<T extends { id: number }>(now: readonly T[], before: readonly T[]): T[] {
  return now.filter(({ id }) => !before.some((old) => old.id === id));
}
