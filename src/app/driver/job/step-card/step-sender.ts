import { inject } from '@angular/core';
import type { Job } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { AppService } from '@core/services/ui/app.service';

/** Only an arrival can be refused. A failure has been told to the driver. */
export type StepAnswer = 'accepted' | 'refused' | 'failed';

export type SendStep = (
  jobUuid: string,
  eventName: string,
  fields?: object,
  options?: { /** False keeps a failure to switch location on out of `gpsErrors`. */ tellsSwitchOn?: boolean },
) => Promise<StepAnswer>;

const arrivals = ['driverArrivedAtStartpoint', 'driverArrivedAtEndpoint'];

/** For a field: posts a job's next event with where the driver is. Loader and guard are the caller's. */
export function stepSender(): SendStep {
  const app = inject(AppService);
  const jobService = inject(JobService);
  return async (jobUuid, eventName, fields, { tellsSwitchOn = true } = {}) => {
    const body = { jobUuid, ...(await whereabouts(app, tellsSwitchOn)), ...fields };
    try {
      const answer = await jobService.setJobEvent(jobUuid, body, eventName);
      return arrivals.includes(eventName) && answer?.['status'] === 'error' ? 'refused' : 'accepted';
    } catch (error) {
      if (error instanceof Error) throw error;
      return 'failed';
    }
  };
}

/** Whether a post whose answer was lost has arrived after all. */
export function hasStepSince(job: Job, eventName: string, eventId: number): boolean {
  return job.jobEvents.some(({ name, id }) => name === eventName && id > eventId);
}

/** Never fails: a step goes out without a position, too, and says why. */
async function whereabouts(app: AppService, tellsSwitchOn: boolean) {
  let gpsErrors: string[] | null = null;
  const note = (error: unknown) => (gpsErrors = [(error as Error | undefined)?.message ?? String(error)]);
  const position = await app.getLocation().catch((error) => {
    note(error);
    return app.getNewGeoLocation();
  });
  const isOn = await app.enableLocation().catch((error) => {
    if (tellsSwitchOn) note(error);
    return false;
  });
  return { driverLat: position.latitude, driverLng: position.longitude, gpsErrors, gpsOn: isOn ? 1 : 0 };
}
