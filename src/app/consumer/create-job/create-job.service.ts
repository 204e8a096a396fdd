import { Injectable } from '@angular/core';
import { type Address, Job, type Json } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { isSamePlace } from '@core/services/session/address-book';
import { SentOnce } from '@core/services/session/sent-once';
import { SessionService } from '@core/services/session/session.service';

export type AddressStepKind = 'from' | 'to';

@Injectable({ providedIn: 'root' })
export class CreateJobService {
  /** The later of the address steps that are open. */
  curentPageAdr: AddressStepKind | null = null;

  private readonly posting = new SentOnce();
  /** The last request, as JSON. Another one makes another job. */
  private posted = '';

  constructor(
    private readonly jobService: JobService,
    session: SessionService,
  ) {
    session.envSessionWiped.subscribe(() => (this.posted = ''));
  }

  /** The created job, or null for an answer without a body. The same request makes one job, also after a lost answer. */
  async post(request: Json): Promise<Json | null> {
    let job: Json | null = null;
    const text = JSON.stringify(request);
    await this.posting.send(
      async () => {
        this.posted = text;
        job = await this.jobService.createJob(request);
      },
      async () => {
        if (text === this.posted) job = await this.findPosted(request);
        return !!job;
      },
    );
    return job;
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
