import { customer, nobody, type Visit } from '../visit.ts';

export const visits: Visit[] = [
  { who: nobody, address: 'gallery' },
  { who: customer, address: 'camera' },
  { who: customer, address: 'barcode-scanner-cmd' },
];
