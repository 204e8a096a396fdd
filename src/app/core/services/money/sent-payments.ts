import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import { SecureStorage } from '@platform/storage';
import { fateOf, HttpService } from '../session/http.service';
import { SessionService } from '../session/session.service';

export type PaymentPurpose = 'job' | 'tipPay' | 'tipAddons';

/** What a payment or payout is for. */
export interface PaymentSubject {
  purpose: PaymentPurpose | 'payout';
  /** A payout has none. */
  jobUuid?: string;
}

/** A payment or payout that has gone out, without its card. */
export interface SentPayment extends PaymentSubject {
  /** The kinds of the paid services, one for each line. */
  jobAddonIds?: number[];
  /** The lines themselves. Earlier versions of the app have stored none. */
  lineIds?: number[];
  /** Dollars. */
  amount?: number;
  /** Milliseconds since 1970. */
  sentAt: number;
  /** Lost: it may still be on its way. Failed: only a new reading tells what became of it. */
  state: 'open' | 'lost' | 'failed' | 'done';
  /** The driver knows that these services are paid. */
  isTold?: boolean;
}

const KEY = 'sentPayments';
/** A payment whose answer was lost is booked by then, or never. */
const ON_ITS_WAY_MS = 60_000;

/**
 * The payments and payouts that were not refused. They are kept with the session, so that neither another page nor the
 * next run of the app sends one a second time.
 */
@Injectable({ providedIn: 'root' })
export class SentPayments {
  /** A payment is done, or nobody knows. */
  readonly ended = new Subject<SentPayment>();
  /** Its request has ended after the time-out. */
  readonly lateEnd = new Subject<void>();
  private all: SentPayment[];

  constructor(
    private readonly storage: SecureStorage,
    private readonly http: HttpService,
    sessionService: SessionService,
  ) {
    this.all = readStored(storage.get(KEY));
    sessionService.envSessionWiped.subscribe(() => (this.all = []));
  }

  /** The newest first. */
  of({ purpose, jobUuid }: PaymentSubject): SentPayment[] {
    return this.all.filter((sent) => sent.purpose === purpose && sent.jobUuid === jobUuid).reverse();
  }

  /** Paid services of which the driver may not have heard. */
  get untold(): SentPayment[] {
    return this.all.filter(({ purpose, state, isTold }) => purpose === 'tipAddons' && state !== 'open' && !isTold);
  }

  /** While it is, no second may be sent. */
  isOnItsWay(sent: SentPayment): boolean {
    return sent.state === 'open' || (sent.state === 'lost' && this.isRecent(sent));
  }

  isRecent({ sentAt }: SentPayment): boolean {
    return Math.abs(Date.now() - sentAt) < ON_ITS_WAY_MS;
  }

  async send<T extends { result?: string } | null>(
    about: Pick<SentPayment, 'purpose' | 'jobUuid' | 'jobAddonIds' | 'lineIds' | 'amount'>,
    url: string,
    body: unknown,
  ): Promise<T> {
    const sent: SentPayment = { ...about, sentAt: Date.now(), state: 'open' };
    this.all.push(sent);
    await this.store();
    const end = (request: Promise<T>) =>
      request.then((answer) => outcomeOf(sent, answer), fateOf).then((state) => this.end(sent, state));
    let isLate = false;
    const request = this.http.postOnce<T>(url, body, ({ answer }) => {
      isLate = true;
      void end(answer).then(() => this.lateEnd.next());
    });
    await request.catch(() => {});
    if (!isLate) await end(request);
    return request;
  }

  markTold(sent: SentPayment): void {
    sent.isTold = true;
    void this.store();
  }

  forget(sent: SentPayment): void {
    this.all = this.all.filter((other) => other !== sent);
    void this.store();
  }

  private end(sent: SentPayment, state: SentPayment['state'] | 'refused' | 'unsent'): void {
    if (!this.all.includes(sent)) return;
    if (state === 'refused' || state === 'unsent') return this.forget(sent);
    sent.state = state;
    void this.store();
    this.ended.next(sent);
  }

  private async store(): Promise<void> {
    await this.storage.set(KEY, JSON.stringify(this.all));
  }
}

/** An answer without a result says nothing. */
function outcomeOf({ purpose }: SentPayment, answer: { result?: string } | null): SentPayment['state'] | 'refused' {
  if (purpose === 'payout' || answer?.result === 'success') return 'done';
  return answer?.result ? 'refused' : 'failed';
}

/** The app has ended since. Of what was done then, each new reading tells by itself. */
function readStored(text: string | null): SentPayment[] {
  try {
    const stored: SentPayment[] = JSON.parse(text ?? '[]');
    return stored
      .filter(({ purpose, state, isTold }) => state !== 'done' || (purpose === 'tipAddons' && !isTold))
      .map((sent) => ({ ...sent, state: sent.state === 'open' ? 'lost' : sent.state }));
  } catch {
    return [];
  }
}
