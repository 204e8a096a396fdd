/*
 * Visits to the handover of a scheduled delivery: the ID check, the signature and the missed
 * customer. Two of the pages are also carried on to the question that follows CONFIRM. The
 * addresses end in the same pair of indexes, so the visits concern one stop.
 */
import { drawSignature } from '../../steps/driving.ts';
import { tickStatements } from '../../steps/handing-over.ts';
import type { Visit } from '../visit.ts';

const who = { name: 'route-underway', role: 'driver' } as const;
const idCheck = 'pylo-success-wp-step1-page/0/4';
const signature = 'driver-pylo-sigh-comfirm-scheduled-customer-modal/0/4';
const missed = 'driver-pylo-skipped-scheduled-customer-modal/0/4';

export const visits: Visit[] = [
  { who, address: idCheck },
  { who, address: idCheck, name: 'ID type', steps: (phone) => phone.tap('Select ID type') },
  { who, address: signature },
  {
    who,
    address: signature,
    name: 'question',
    // Puts in place the document details that the signature page would otherwise lack, as the ID
    // check is not walked through here. Months count from zero, so the date is 30 June 2060.
    before: (phone) =>
      phone.inApp((app) => {
        app.get('JobService').pyloTmpConfirmDelivery = {
          verificationDocExpiry: new Date(2060, 5, 30),
          verificationDocTypeId: 1,
        };
      }),
    steps: async (phone) => {
      await tickStatements(phone);
      await drawSignature(phone);
      await phone.tap('CONFIRM');
    },
  },
  { who, address: missed },
  {
    who,
    address: missed,
    name: 'question',
    // A reason is ticked before CONFIRM.
    steps: async (phone) => {
      await phone.page.getByRole('checkbox', { name: 'Refused' }).click();
      await phone.tap('CONFIRM');
    },
  },
];
