import { inject } from '@angular/core';
import { Job } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { AppService } from '@core/services/ui/app.service';

/** Only an arrival can be too far from its address, which changes nothing. */
export type StepAnswer = 'accepted' | 'tooFar';

/** Rejects as the HTTP client does. */
export type SendStep = (
  jobUuid: string,
  eventName: string,
  fields?: object,
  options?: {
    /** False keeps a failure to switch location on out of `gpsErrors`. */
    tellsSwitchOn?: boolean;
    /** Makes the request quiet, for a step that is repeated by itself: it asks for the location only once. */
    quietly?: <T>(ask: () => T) => T;
  },
) => Promise<StepAnswer>;

const arrivals = ['driverArrivedAtStartpoint', 'driverArrivedAtEndpoint'];

/** For a field: posts a job's next event with where the driver is. Loader and guard are the caller's. */
export function stepSender(): SendStep {
  const app = inject(AppService);
  const jobService = inject(JobService);
  let place: ReturnType<typeof whereabouts> | undefined;
  return async (jobUuid, eventName, fields, { tellsSwitchOn = true, quietly } = {}) => {
    place = (quietly && place) || whereabouts(app, tellsSwitchOn);
    const body = { jobUuid, ...(await place), ...fields };
    const post = () => jobService.setJobEvent(jobUuid, body, eventName);
    const answer = await (quietly ? quietly(post) : post());
    return arrivals.includes(eventName) && answer?.['status'] === 'error' ? 'tooFar' : 'accepted';
  };
}

/** The job as it stands now, from which is told what has arrived. An empty answer tells nothing. */
export async function readJob(jobs: Pick<JobService, 'getJobDetail'>, uuid: string): Promise<Job> {
  const json = await jobs.getJobDetail(uuid);
  if (!json) throw new Error('The job came back empty.');
  return new Job(json);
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
