import { addMessage } from '../areas/chat.ts';
import { hour, minute, now, readUtc, utc } from '../clock.ts';
import { addEvent, driverSteps } from '../jobs/events.ts';
import type { Job, User, World } from '../state.ts';
import { known, personNamed } from './names.ts';

const steps = ['unquoted', 'quoting', 'priced', 'jobPosted', ...driverSteps];

export interface SeededMessage {
  /** names of people, or "support" */
  from: string;
  to: string;
  body: string;
  chatId?: number;
  isRead?: boolean;
  minutesAgo?: number;
}

/** What has happened to a seeded job, in this order. */
export interface History {
  /** the last one done: "unquoted", "quoting", "priced", "jobPosted" or a driver's step; else as far as it has a driver */
  step?: string;
  /** the customer has approved the changed items, while the driver still stands at the pick-up */
  itemsConfirmed?: boolean;
  /** further events, each a name or a name with its payload */
  events?: (string | [string, Record<string, unknown>])[];
  ends?: 'canceled' | 'expired';
  tips?: number;
  review?: Job['review'];
  messages?: SeededMessage[];
}

type Note = (name: string, payload?: Record<string, unknown>) => void;

/** Plays the job up to its step: events, status, and what becomes of items and services on the way. */
export function addHistory(world: World, job: Job, history: History, driver: User | null, addedIds: Set<number>): void {
  const { step = driver ? 'driverAssigned' : 'jobPosted', tips, review, ends } = history;
  known(
    steps.find((name) => name === step),
    `step "${step}"`,
  );
  const hasDone = (name: string) => steps.indexOf(step) >= steps.indexOf(name);
  const scheduled = readUtc(job.scheduledTime) || now();
  let at = readUtc(job.created_at);
  const note: Note = (name, payload) => {
    addEvent(world, job, name, payload, utc(at));
    at += 8 * minute;
  };
  // Early enough for the longest history to end before now.
  const skipToItsHour = () => (at = Math.max(at, Math.min(scheduled, now() - 3 * hour)));

  job.isPriceConfirmed = Math.min(steps.indexOf(step) - 1, 1);
  if (hasDone('jobPosted')) {
    Object.assign(job, { status: 'unassigned', isPaid: true });
    for (const line of job.addons) line.isPaid ||= !line.afterPayment;
    note('jobPosted');
  }
  if (hasDone('driverAssigned')) {
    Object.assign(job, { status: 'assigned', driverUuid: known(driver ?? undefined, `driver to do "${step}"`).uuid });
    note('driverAssigned', { estimatedArrivalTime: job.scheduledTime });
  }
  if (hasDone('driverStartedJob')) {
    job.status = 'live';
    skipToItsHour();
    note('driverStartedJob');
  }
  if (hasDone('driverArrivedAtStartpoint')) note('driverArrivedAtStartpoint');
  if (hasDone('itemsConfirmationFromDriver')) {
    handOver(job, note, addedIds, hasDone('driverItemsCollected'), !!history.itemsConfirmed);
  }
  if (hasDone('driverInTransit')) {
    note('driverInTransit', { estimatedArrivalTime: utc((step === 'driverInTransit' ? now() : at) + 20 * minute) });
  }
  if (hasDone('driverArrivedAtEndpoint')) note('driverArrivedAtEndpoint');
  if (job.contactlessCloseId) note('contactlessCloseJobRequest');
  if (hasDone('jobCompleted')) {
    Object.assign(job, { status: 'completed', completed_at: utc(at) });
    note('jobCompleted');
  }

  for (const event of history.events ?? []) {
    if (typeof event === 'string') note(event);
    else note(...event);
  }
  if (ends) {
    if (ends === 'expired') skipToItsHour();
    Object.assign(job, { status: ends, cancelled_at: ends === 'canceled' ? utc(at) : null });
    note(ends === 'canceled' ? 'jobCanceled' : 'jobExpired');
  }
  if (tips) {
    job.tips = tips;
    note('driverTips', { tips });
  }
  if (review) {
    job.review = review;
    note('reviewSubmitted', { review });
  }
  addMessages(world, job, history.messages ?? []);
}

/** At the pick-up the customer is asked only when the driver changed something. */
function handOver(job: Job, note: Note, addedIds: Set<number>, isOver: boolean, isConfirmed: boolean): void {
  for (const item of job.items) item.isCollected = !item.isRejected;
  const services = job.addons.filter((line) => line.afterPayment);
  const hasChangedItems = addedIds.size > 0 || job.items.some((item) => item.isRejected);
  if (services.length) note('addonsAdded');
  if (hasChangedItems || services.length || !isOver) {
    note('itemsConfirmationFromDriver', {
      changedItems: job.items.map(({ id }) => id).filter((id) => !addedIds.has(id)),
    });
  }
  if (isConfirmed || (isOver && hasChangedItems)) note('itemsConfirmedFromConsumer');
  const paid = services.filter((line) => line.isPaid);
  if (paid.length) note('addonsPaid', { jobAddonIds: paid.map((line) => line.jobAddonId) });
  // A refusal takes all that is open, so beside an open line it was an earlier one and is not the newest word.
  const isSettled = services.every((line) => line.isPaid || line.rejectedByConsumer);
  if (isSettled && services.length > paid.length) note('addonsRejected');
  if (isOver) note('driverItemsCollected');
}

function addMessages(world: World, job: Job, messages: SeededMessage[]): void {
  const uuidOf = (name: string) => (name === 'support' ? name : personNamed(world, name).uuid);
  const end = job.completed_at ? readUtc(job.completed_at) : now();
  messages.forEach(({ from, to, body, chatId = 1, isRead = true, minutesAgo }, index) => {
    const sent = utc(minutesAgo === undefined ? end - (messages.length - index) * minute : now() - minutesAgo * minute);
    const parties = { senderUuid: uuidOf(from), receiverUuid: uuidOf(to) };
    addMessage(world, job, { ...parties, chatId, body, isRead, created_at: sent, updated_at: sent });
  });
  job.events.sort((a, b) => a.created_at.localeCompare(b.created_at));
  job.updated_at = job.events.at(-1)?.created_at ?? job.updated_at;
}
