import { format } from 'date-fns';
import type { Phone } from '../phone.ts';

type JobType = 'new_big' | 'new_small' | 'used_big' | 'used_small' | 'debris' | 'donation';

interface Filling {
  /** The user's first saved address as the pick-up, and the last as a delivery's drop-off. */
  addresses?: boolean;
  /** Further controls of the form. */
  values?: Record<string, unknown>;
}

/** Leaves what the first two steps of a new job would: empty lists, the type, tomorrow at 10:00, the reference data. */
export async function fillJobForm(phone: Phone, type: JobType, filling: Filling = {}): Promise<void> {
  const today = await phone.page.evaluate(() => [
    new Date().getFullYear(),
    new Date().getMonth(),
    new Date().getDate(),
  ]);
  const dateTime = format(new Date(today[0]!, today[1]!, today[2]! + 1), 'EEE, MMM do, yyyy');
  await phone.inApp(
    async (app, { type, dateTime, addresses, values }) => {
      const jobs = app.get('JobService');
      const at = (hour: number) => new Date(new Date().setHours(hour, 0, 0, 0));
      const isLongTime = type.endsWith('small');
      const saved = addresses ? app.get('SessionService').currentUser!.addresses : [];
      jobs.initSelectJobForm();
      jobs.initCreateJobReshim();
      jobs.selectJobForm.patchValue({
        type,
        dateTime,
        isLongTime,
        timeStart: at(10),
        timeEnd: at(isLongTime ? 12 : 14),
        notHazardousMaterials: true,
        addressesForm: saved[0] ?? null,
        addressesTo: (type.includes('_') && saved.at(-1)) || null,
        ...values,
      });
      await jobs.getJobCreationData();
    },
    { type, dateTime, ...filling },
  );
}
