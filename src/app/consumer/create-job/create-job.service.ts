import { Injectable } from '@angular/core';
import { type Address, Job, type Json } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { isSamePlace } from '@core/services/session/address-book';
import { SameSentOnce } from '@core/services/session/sent-once';
import { SessionService } from '@core/services/session/session.service';

export type AddressStepKind = 'from' | 'to';

@Injectable({ providedIn: 'root' })
export class CreateJobService {
  /** The later of the address steps that are open. */
  curentPageAdr: AddressStepKind | null = null;

  private readonly posting = new SameSentOnce<Json | null>();

  constructor(
    private readonly jobService: JobService,
    session: SessionService,
  ) {
    session.envSessionWiped.subscribe(() => this.posting.forget());
  }

  /**
   * The created job, or null for an answer without a body. The same request makes one job, also after a lost answer.
   * `check` comes before whatever is sent, and rejects with nothing to hold it back.
   */
  async post(request: Json, check: () => Promise<void>): Promise<Json | null> {
    const job = await this.posting.send(
      request,
      (late) => check().then(() => this.jobService.createJob(request, late)),
      () => this.findPosted(request),
    );
    return job ?? null;
  }

  /** Nobody has asked for its price yet, and the customer hasn't seen it. */
  private async findPosted(request: Json): Promise<Json | null> {
    const quantities = (items: Json[] = []) => items.map(({ quantity }) => Number(quantity)).join();
    const saved = this.jobService.sessionService.currentUser?.addresses ?? [];
    const isAt = (address: Address | null, end: 'startpoint' | 'endpoint') => {
      const meant = request[`${end}Address`] ?? saved.find(({ id }) => id === request[`${end}AddressId`]);
      return !address || !meant || address.lineOne === meant.lineOne || isSamePlace(address, meant);
    };
    const isPosted = (json: Json) => {
      const { uuid, isPriceReviewed, scheduledTime, startpointAddress, endpointAddress } = new Job(json);
      return (
        isPriceReviewed === -1 &&
        scheduledTime.slice(0, 16) === request['scheduledTime'].slice(0, 16) &&
        quantities(json['jobContentItems']) === quantities(request['jobContentItems']) &&
        isAt(startpointAddress, 'startpoint') &&
        isAt(endpointAddress, 'endpoint') &&
        !this.jobService.jobs.some((known) => known.uuid === uuid)
      );
    };
    for (let page = 1, last = 1; page <= last; page++) {
      const answer = await this.jobService.getConsumerJobs(page);
      const found = answer?.data?.find(isPosted);
      if (found) return found;
      last = answer?.meta?.last_page ?? 1;
    }
    return null;
  }
}
