import { customer, nobody, type Visit } from '../visit.ts';

export const visits: Visit[] = [
  // Every block of the app at once, and for developers only.
  { who: nobody, address: 'gallery', limit: 6 },
  { who: customer, address: 'camera' },
  { who: customer, address: 'barcode-scanner-cmd' },
];
