import type { Job, JobAddon } from '@core/models';
import type { DriverService } from '@core/services/drivers/driver.service';
import { jobKind } from '@shared/job/job-kind';

/** The extra services that a job of this kind can get, as far as they are loaded. A donation gets none. */
export function offeredServices(drivers: DriverService, job: Job): { list: JobAddon[]; load?: () => Promise<void> } {
  const { isNew, isUsed, isDebris } = jobKind(job);
  if (isNew) return { list: drivers.addonsRetail, load: () => drivers.getJobAaddonsRetail() };
  if (isUsed) return { list: drivers.addonsAsIs, load: () => drivers.getJobAaddonsAsIs() };
  if (isDebris) return { list: drivers.addonsWaste, load: () => drivers.getJobAaddonsWaste() };
  return { list: [] };
}
