/*
 * Visits to the item lists of job creation for new goods, debris and donations. Three base visits
 * fill the job form beforehand, and the variants spread a base and replace its name, steps or
 * before. Variants made with edited start from a stored draft instead, so they replace the person
 * as well as the preparation, while address and limit still come from the base.
 */
import { jobUuid } from '../../../backend/state.ts';
import { fillJobForm } from '../../steps/creation.ts';
import type { Phone } from '../../phone.ts';
import { customer, type Visit } from '../visit.ts';

/**
 * Shared by the three bases, and inherited by their variants through the spread.
 */
const limit = 0.6;
const goods = {
  who: customer,
  address: 'new_items_consumer_create_job',
  before: (phone: Phone) => fillJobForm(phone, 'new_big'),
  limit,
};
const debris = {
  who: customer,
  address: 'debris_items_consumer_create_job',
  before: (phone: Phone) => fillJobForm(phone, 'debris'),
  limit,
};
const donation = {
  who: customer,
  address: 'donation_items_consumer_create_job',
  before: (phone: Phone) => fillJobForm(phone, 'donation'),
  limit,
};

/** A step fills itself from the job that is being edited. */
const edited = (type: Parameters<typeof fillJobForm>[1], name: string): Pick<Visit, 'who' | 'before'> => ({
  who: { name: 'planner', role: 'consumer' },
  // The draft has to be open and the app at rest before the type is patched, and the creation data
  // is asked for last, when the form already holds that type.
  before: async (phone) => {
    await phone.goTo(`edit_job/${jobUuid(name)}`);
    await phone.rest();
    await phone.inApp((app, type) => app.get('JobService').selectJobForm.patchValue({ type }), type);
    // The empty then drops the loaded data: the callback still waits for the load but resolves to
    // undefined.
    await phone.inApp((app) =>
      app
        .get('JobService')
        .getJobCreationData()
        .then(() => {}),
    );
  },
});

export const visits: Visit[] = [
  goods,
  { ...goods, name: 'stores', steps: (phone) => phone.tap(/^Store$/) },
  {
    ...goods,
    name: 'receipt',
    steps: async (phone) => {
      await phone.tap('UPLOAD THE');
      await phone.takePhoto();
      await phone.page.getByText('Is the following correct?').waitFor();
    },
  },
  { ...goods, name: 'filled', ...edited('new_big', 'draft-new-big') },
  { ...goods, name: 'other store', ...edited('new_small', 'draft-new-small') },
  debris,
  { ...debris, name: 'bag chooser', steps: (phone) => phone.tap('ADD ITEM') },
  { ...debris, name: 'filled', ...edited('debris', 'draft-debris') },
  {
    ...debris,
    name: 'no way station',
    before: async (phone) => {
      await fillJobForm(phone, 'debris', { addresses: true });
      await phone.inApp((app) => {
        const jobs = app.get('JobService');
        const bag = { type: 'bag' as const, id: null, quantity: 12, weight: 900, typeMaterial: [1] };
        const types = jobs.jobCreationData!.jobWasteBag;
        // One row is made per bag type. The bag fields are spread last and win over those of the
        // type, so its id survives only in typeBag: a type with id 3 gives id null, typeBag 3,
        // quantity 12.
        jobs.selectItemsFormDebris = types.map((type) => ({ ...type, ...bag, typeBag: type.id }));
      });
      // Set before NEXT is tapped, so that the estimate comes back without a way station.
      await phone.backEnd.rule({ path: '/api/main/jobs/disposal/estimate', body: { data: { waystation: null } } });
    },
    steps: (phone) => phone.tap('NEXT'),
  },
  donation,
  { ...donation, name: 'filled', ...edited('donation', 'draft-donation') },
];
