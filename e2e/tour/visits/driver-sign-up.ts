/*
 * Visits to the pages of driver registration, from the welcome page and the account form to the
 * information shown while an application is pending. The person changes with the stage, because
 * later pages need someone who already has an account.
 */
import { fillAccountForm, fillSignature } from '../../steps/registering.ts';
import { nobody, type Visit } from '../visit.ts';

const waiting = { name: 'waiting' };

/**
 * The driverregister address comes three times, untouched, filled and with Gender tapped, so the
 * latter two carry a name.
 */
export const visits: Visit[] = [
  { who: nobody, address: 'driver-register-welcome' },
  { who: nobody, address: 'driver-register-terms', steps: fillSignature },
  { who: nobody, address: 'driverregister' },
  { who: nobody, address: 'driverregister', name: 'filled', steps: fillAccountForm },
  { who: nobody, address: 'driverregister', name: 'gender', steps: (phone) => phone.tap('Gender') },
  { who: waiting, address: 'moderate-information' },
  { who: { name: 'consenting' }, address: 'driver-accept-sign' },
  // Its loader waits for the picture of the stored signature.
  { who: { name: 'commercial' }, address: 'driver-accept-sign-old-drv', drawn: '.step-title' },
  { who: waiting, address: 'driver-register-screening-process-page' },
  { who: waiting, address: 'driver-register-faq' },
  { who: waiting, address: 'driver-register-necessarily-info' },
  { who: waiting, address: 'mandatory_compliance' },
];
