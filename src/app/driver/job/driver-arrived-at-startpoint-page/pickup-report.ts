import { Job, type JobAddon, type JobAddonLine, type Json } from '@core/models';
import type { DriverService } from '@core/services/drivers/driver.service';
import { openLines } from '@core/services/jobs/job-money';
import type { JobService } from '@core/services/jobs/job.service';
import type { SendStep } from '../step-card/step-sender';
import { type Entry, needsApproval, resultRow } from './entries';

interface Request {
  send(): Promise<unknown>;
  /** The job shows that it has arrived. */
  standsIn(job: Job): boolean;
  accept(): void;
}

/**
 * The three requests of "Complete": services, rows, event. The back end would bill the services and make the added
 * items as often as they come, so a new try goes on where the last one stopped.
 */
export class PickupReport {
  /** By name, which is all that the job's lines share with the offered services. */
  readonly sentServices: string[];
  areRowsAccepted = false;

  private isEventAccepted = false;
  private waitsForPayment: boolean;
  /** Failed without a refusal: it may have been carried out all the same. */
  private inDoubt?: Request;

  constructor(
    private readonly job: Job,
    private readonly jobService: Pick<JobService, 'getJobDetail'>,
    private readonly driverService: Pick<DriverService, 'addJobAddons' | 'confirmationJobItemsValues'>,
    private readonly sendStep: SendStep,
  ) {
    // An earlier visit to the screen may have got that far.
    this.sentServices = addedLines(job).flatMap((line) => (line.rejectedByConsumer ? [] : (line.name ?? [])));
    this.waitsForPayment = openLines(job).lines.some((line) => line.afterPayment);
  }

  get isInDoubt(): boolean {
    return !!this.inDoubt;
  }

  unsent(services: readonly JobAddon[]): JobAddon[] {
    return services.filter(({ name }) => !this.sentServices.includes(name));
  }

  /** Rejects at the first request that fails. */
  async send(entries: readonly Entry[], services: readonly JobAddon[]): Promise<void> {
    await this.clearDoubt();
    const unsent = this.unsent(services);
    if (unsent.length) await this.make(this.servicesRequest(unsent));
    if (!this.areRowsAccepted) await this.make(this.rowsRequest(entries));
    if (!this.isEventAccepted) await this.make(this.eventRequest(entries));
  }

  /** Reads from the job what became of a request that got no answer. */
  async clearDoubt(): Promise<void> {
    if (!this.inDoubt) return;
    const json = await this.jobService.getJobDetail(this.job.uuid);
    if (!json) throw new Error('The job came back empty.');
    if (this.inDoubt.standsIn(new Job(json))) this.inDoubt.accept();
    this.inDoubt = undefined;
  }

  private async make(request: Request): Promise<void> {
    try {
      await request.send();
    } catch (error) {
      // Only the back end's own refusal carries a status.
      if (!(error as Json | undefined)?.['status']) this.inDoubt = request;
      throw error;
    }
    request.accept();
  }

  private servicesRequest(services: readonly JobAddon[]): Request {
    const lines = services.map(({ id }) => ({ addonId: id, quantity: 1 }));
    return {
      send: () => this.driverService.addJobAddons(lines, this.job.uuid),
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
      send: () => this.driverService.confirmationJobItemsValues(entries.map(resultRow), this.job.uuid),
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
      send: async () => {
        const answer = await this.sendStep(this.job.uuid, name, fields, { tellsSwitchOn: false });
        return answer === 'accepted' || Promise.reject();
      },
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
