import { readDay, shortDay } from './dates';
import type { Json } from './json';

/** A number, or a text that reads as one, 0 included; else null. */
function readAmount(value: unknown): number | null {
  const amount = typeof value === 'string' && value.trim() ? Number(value) : value;
  return typeof amount === 'number' && Number.isFinite(amount) ? amount : null;
}

/** A driver's money, in dollars. */
export class PaymentStatistics {
  /** All that was ever earned. */
  readonly accountAmount: number | null;
  /** What could be paid out now. */
  readonly forWithdrawalAmount: number | null;
  readonly requestPayoutNowMinimum: number | null;
  readonly requestPayoutNowFee: number | null;
  readonly driverHasActiveCard: boolean;

  constructor(json: Json) {
    this.accountAmount = readAmount(json['accountAmount']);
    this.forWithdrawalAmount = readAmount(json['forWithdrawalAmount']);
    this.requestPayoutNowMinimum = readAmount(json['requestPayoutNowMinimum']);
    this.requestPayoutNowFee = readAmount(json['requestPayoutNowFee']);
    this.driverHasActiveCard = Boolean(json['driverHasActiveCard']);
  }

  /** Never without the fee, to which the driver has to agree. */
  get allowsEarlyPayout(): boolean {
    const { forWithdrawalAmount: balance, requestPayoutNowMinimum: minimum, requestPayoutNowFee: fee } = this;
    return balance !== null && minimum !== null && fee !== null && balance >= minimum && this.driverHasActiveCard;
  }
}

export class Payout {
  readonly amount: number | null;
  readonly status: string;
  /** The day as it is written: unlike other times it isn't shifted from UTC. */
  readonly updated_at: string;

  constructor(json: Json) {
    this.amount = readAmount(json['amount']);
    this.status = json['status'] ?? '';
    const day = readDay(json['updated_at']);
    this.updated_at = day ? shortDay(day) : '';
  }
}
