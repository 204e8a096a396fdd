import type { JobHelper } from './job';

/** The job chat to open. */
export interface ChatParams {
  jobUuid: string;
  typeAppChat: 'consumer' | 'driver' | 'helper';
  /** The other party, or "support". */
  receiverUserUuid?: string | null;
  jobStatus?: number | null;
  receiverHelpers?: JobHelper[] | null;
}

/** The job that the job detail screen shows, and in which mode. */
export interface JobDetailParams {
  jobUuid: string;
  type: 'consumer' | 'consumer_payment' | 'driver' | 'accept-job';
  /** The signed-in driver only helps: the job has another driver. */
  isDriverHelper?: boolean;
}

/** The two conversations of the retail-route chat. */
export enum ChatReceiverType {
  supportDriver = 0,
  customerDriver = 1,
}
