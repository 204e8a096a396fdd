// A customer with an unpaid job of every type, to edit or to pay.
import { jobCreation } from '../data/catalogue.ts';
import { bagOfDebris, boxes, fridge, itemOf, lamp, packaged, sofa } from '../seeding/items.ts';
import { addJob, type SeededJob } from '../seeding/jobs.ts';
import { addPerson } from '../seeding/people.ts';
import type { World } from '../state.ts';

/**
 * draft() names this person as the consumer of its jobs, so the two names must stay equal.
 */
export function people(world: World): void {
  addPerson(world, 'planner', 'customer with a priced, unpaid job of each of the six types', {
    firstName: 'Paula',
    lastName: 'Nguyen',
    addresses: [{ gateCode: '2580' }, { businessName: 'Nguyen Pottery', suite: '4' }],
  });
}

export function jobs(world: World): void {
  // The fields of seeded follow the defaults and can override the day or the step; the type keeps
  // the consumer out. The details are merged on their own afterwards, since a plain spread would
  // drop the default note. So new-small keeps its own scheduledTimeNotes, while new-big, which
  // gives details without one, gets the default.
  const draft = (name: string, shows: string, seeded: Omit<SeededJob, 'consumer'>) =>
    addJob(world, `draft-${name}`, shows, {
      consumer: 'planner',
      inDays: 2,
      step: 'priced',
      ...seeded,
      details: { scheduledTimeNotes: '', ...seeded.details },
    });
  // Needs at least one store in the catalogue, or the destructuring throws.
  const { uuid, name } = jobCreation.storeManagements[0]!;
  // Shared by two drafts: donation takes it as it is, debris spreads it into a copy with another
  // name, which leaves this one unchanged.
  const table = itemOf('Kitchen table', { weight: 55, length: 60, itemImage: '/media/get/table.png' });

  draft('donation', 'three items with photos', { subtype: 'donation', items: [sofa, table, boxes] });
  // The label holds as long as the default bag of bagOfDebris differs from jobWasteBag[0]. The
  // slice gives a list with one material, as wasteMaterials takes a list and not a single entry.
  draft('debris', 'two kinds of bags and one other item', {
    subtype: 'waste',
    items: [
      bagOfDebris(3),
      bagOfDebris(2, jobCreation.jobWasteBag[0]),
      { ...table, name: 'Broken table', wasteMaterials: jobCreation.materialTypes.slice(0, 1) },
    ],
  });
  // The two small types, this one and new-small, are the drafts that set is2HoursRange.
  draft('used-small', 'two items with package types', {
    subtype: 'used_small',
    is2HoursRange: true,
    items: [packaged('Winter coats', 2), packaged('Books', 4, { quantity: 2, itemImage: '/media/get/boxes.png' })],
  });
  draft('used-big', 'a fragile item; a pick-up address that is not saved', {
    subtype: 'as_is',
    from: { apartment: '12', floor: '2' },
    items: [sofa, lamp],
  });
  // A store that is not listed is told by its custom name, with the uuid, the object and the
  // listed name all null. The draft new-big shows the opposite case.
  draft('new-small', 'a coupon, a store that is not listed, a note', {
    subtype: 'retail_small',
    is2HoursRange: true,
    coupon: 'WELCOME10',
    items: [packaged('Coffee grinder', 3, { sku: '55120', itemImage: '/media/get/boxes.png' })],
    details: {
      estimatedJobValue: 85,
      storeManagementUuid: null,
      storeManagement: null,
      storeManagementName: null,
      storeManagementCustom: 'Corner Kitchen Shop',
      scheduledTimeNotes: 'I am home after ten.',
    },
  });
  // Passes no subtype, so the type is the default of addJob. The store appears in three fields
  // that must agree, which is why all are filled from the same uuid and name.
  draft('new-big', 'the promotion, a known store, one item with a photo and one from the receipt', {
    coupon: 'DISCOUNTS-38',
    items: [
      { ...fridge, sku: '310775', isFragile: true },
      itemOf('CEILING FAN WHITE', { sku: '104233', quantity: 2, weight: 1, length: 1, width: 1, height: 1 }),
    ],
    details: {
      description: 'Order 4471, at the pick-up desk',
      estimatedJobValue: 1240,
      promotionReceiptAndBarcode: ['/media/get/receipt.png', '/media/get/barcode.png'],
      storeManagementUuid: uuid,
      storeManagement: { uuid, name },
      storeManagementName: name,
    },
  });
}
