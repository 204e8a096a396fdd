import type { PushMessage } from '@platform/push';
import type { AlgorutmStep } from './robot.service';

export interface PushScript {
  steps: AlgorutmStep[];
  isForDriver: boolean;
  /** The job offered to the driver. */
  offeredJob?: string;
}

const CONSUMER_TIMELINE = 'job_timeline_consumer_page';
const DRIVER_TIMELINE = 'driver_driver_job_timeline_page';
const enterDriverSide: AlgorutmStep = { type: 'editTypeAuth', values: { typeAuth: 'driver', role: 'driver' } };

/**
 * The way to what a notification is about. Its type reads like "job.consumer.driverStartedJob": the last part names it,
 * the second the side of the app.
 */
export function pushScript(data: PushMessage['data']): PushScript | undefined {
  const { type, jobUuid, chatId, role } = data ?? {};
  if (typeof type !== 'string' || typeof jobUuid !== 'string' || !jobUuid) return undefined;
  const parts = type.split('.');
  const typeAuth = parts[1];
  switch (parts.at(-1)) {
    case 'assignProposalsForJob':
      return {
        isForDriver: true,
        offeredJob: jobUuid,
        steps: [
          enterDriverSide,
          { type: 'goRoute', values: { routArr: ['driver_schedule_page'], animatedType: null, clearHistory: true } },
        ],
      };
    case 'newMessage':
      return {
        isForDriver: role !== 'customer',
        steps: [
          { type: 'editTypeAuth', values: { typeAuth, role } },
          openTimeline(role === 'customer' ? CONSUMER_TIMELINE : DRIVER_TIMELINE, jobUuid),
          { type: 'openChat' },
          { type: 'selectTabChat', values: { chatId } },
        ],
      };
    case 'addonsAdded':
      // No script leads there: see `jobWithNewServices`.
      return undefined;
    default:
      if (parts[0] !== 'job') return undefined;
      if (typeAuth === 'consumer') return { isForDriver: false, steps: [openTimeline(CONSUMER_TIMELINE, jobUuid)] };
      return { isForDriver: true, steps: [enterDriverSide, openTimeline(DRIVER_TIMELINE, jobUuid)] };
  }
}

/** The consumer's job to which a driver has added services. */
export function jobWithNewServices(data: PushMessage['data']): string | undefined {
  const { type, jobUuid } = data ?? {};
  const isIt = typeof type === 'string' && type.endsWith('.addonsAdded') && !type.includes('.driver.');
  return isIt && typeof jobUuid === 'string' ? jobUuid : undefined;
}

function openTimeline(path: string, jobUuid: string): AlgorutmStep {
  const routArr = [path, jobUuid];
  return {
    type: 'goRoute',
    values: { routArr, animatedType: null, clearHistory: true, queryParams: { isRunRobot: true } },
  };
}
