import { utc } from '../clock.ts';
import { type Backend, refuse } from '../http.ts';
import type { Job } from '../state.ts';
import { isOpen, record, tellDrivers } from './events.ts';

/** Ends a job that was not done, and takes it off the drivers' offers. */
export function close(backend: Backend, job: Job, status: 'canceled' | 'expired'): void {
  // An expired one stays on its customer's list until she moves or cancels it.
  const canClose = isOpen(job.status) || (job.status === 'expired' && status === 'canceled');
  if (!canClose) refuse(409, 'This job is already closed.');
  Object.assign(job, { status, cancelled_at: status === 'canceled' ? utc() : null });
  tellDrivers(backend, job, 6008);
}

function unassign(backend: Backend, job: Job): void {
  if (!job.driverUuid || !isOpen(job.status)) refuse(409, 'No driver is at this job.');
  // While the job is still his, so that the event has his name and he gets the frame.
  record(backend, job, 'driverUnassigned', { driver: null });
  Object.assign(job, {
    status: 'unassigned',
    driverUuid: null,
    helperUuid: null,
    offeredTo: null,
    contactlessCloseId: 0,
  });
  tellDrivers(backend, job, 6007);
}

const closing = (status: 'canceled' | 'expired', event: string) => (backend: Backend, job: Job) => {
  close(backend, job, status);
  record(backend, job, event);
};

/** What the operator, or time, does to a job. */
export const fates = new Map([
  ['unassign', unassign],
  ['expire', closing('expired', 'jobExpired')],
  ['cancel', closing('canceled', 'jobCanceled')],
]);
