/*
 * Lists the tour's visits to the vehicle editor, both during sign-up and from a driver's account.
 * Hubs are visited by address alone, while most forms go through form, which first brings the
 * phone to the right hub and then opens the entry there. The last visits reuse such a form and add
 * a name and steps for a state within it.
 */
import type { Person, Phone } from '../../phone.ts';
import { chooseOnWheel } from '../../steps/screening.ts';
import { openEntry, vehicleField } from '../../steps/vehicle.ts';
import { driver, type Visit } from '../visit.ts';

const starter: Person = { name: 'starter' };
const unlisted: Person = { name: 'unlisted' };
const signUpHub = 'driver_vehicle_editor_page_sign_ip';
const accountHub = 'driver_vehicle_editor_page_account_info';

/**
 * The hub is chosen by comparing objects, not names: only the starter constant itself leads to the
 * sign-up hub. A fresh { name: 'starter' } would be sent to the account hub, so pass the constant.
 */
function form(who: Person, entry: string, address: string): Visit {
  return {
    who,
    address,
    before: (phone) => phone.goTo(who === starter ? signUpHub : accountHub),
    open: (phone) => openEntry(phone, entry),
  };
}

/**
 * The field is filled first so that Close meets a form with a changed value.
 */
async function changeAndClose(phone: Phone): Promise<void> {
  await phone.page.getByLabel('Insurance Policy No.').fill('SM-1');
  await phone.tap('Close');
}

export const visits: Visit[] = [
  { who: starter, address: signUpHub },
  { who: { name: 'expired' }, address: 'driver_vehicle_editor_page_load' },
  { who: driver, address: accountHub },
  { who: driver, address: 'driver_vehicle_editor_page' },

  form(starter, 'Vehicle info', 'driver-v-e-vehicle-info-sign_ip'),
  form(starter, 'Registration info', 'driver-v-e-register-info-sign_ip'),
  form(starter, 'Insurance', 'driver-v-e-insurance-sign_ip'),
  { who: starter, address: 'driver-v-e-trailers-sign_ip' },

  form(driver, 'Vehicle info', 'driver-v-e-vehicle-info'),
  form(driver, 'Registration info', 'driver-v-e-register-info'),
  form(driver, 'Insurance', 'driver-v-e-insurance'),
  form(driver, 'Trailers', 'driver-v-e-trailers'),

  { ...form(driver, 'Insurance', 'driver-v-e-insurance'), name: 'leaving', steps: changeAndClose },
  { ...form(unlisted, 'Trailers', 'driver-v-e-trailers'), name: 'wheel', steps: (phone) => phone.tap('Trailer Model') },
  {
    ...form(unlisted, 'Vehicle info', 'driver-v-e-vehicle-info'),
    name: 'not listed',
    steps: (phone) => chooseOnWheel(phone, vehicleField(phone, 'modelId'), 'Not listed'),
  },
];
