/*
 * Runs the parser over short made-up receipts, from the recognised text to the finished items.
 * Each test gives its own shops with their word lists, which decide how lines are sorted out.
 */
import type { ReceiptType } from './job-creation';
import { ReceiptParser } from './receipt-parser';

/**
 * Scores are looked up by id, so each shop needs its own.
 */
let lastId = 0;

const shop = (name: string, keywords: ReceiptType['data']['keywords'], skuRegex = '\\d{5}'): ReceiptType => ({
  id: ++lastId,
  name,
  storeManagementUuid: `uuid of ${name}`,
  data: { skuRegex, keywords },
});

function parse(types: ReceiptType[], ...lines: string[]) {
  const parser = new ReceiptParser();
  parser.receiptTypes = types;
  // The order counts: applyOCRList reads what parseOCRResults has stored.
  return { store: parser.parseOCRResults(lines.join('<br/>')).storeManagementUuid, items: parser.applyOCRList() };
}

describe('ReceiptParser', () => {
  const end = { itemListEnd: ['total'] };

  it('finds the shop by its words and reads its items', () => {
    const depot = shop('Depot', {
      ...end,
      definition: ['THE DEPOT'],
      redundantRows: ['cashier'],
      redundantItems: ['bag fee'],
    });
    const lines = [
      'The Depot',
      '12345 HAMMER',
      '-',
      'x',
      'Cashier 7',
      '2 @ 9.97',
      '54321 Bag fee',
      '99999 NAILS',
      'TOTAL 30',
    ];
    // The single "x" stays as part of the hammer's name, while "-", the cashier row and the bag
    // fee are dropped; "2 @ 9.97" gives the quantity.
    expect(parse([shop('Other', end), depot], ...lines)).toEqual({
      store: 'uuid of Depot',
      items: [
        { itemImage: 'no_image', sku: '12345', name: 'HAMMER, x', quantity: 2, size: '' },
        { itemImage: 'no_image', sku: '99999', name: 'NAILS', quantity: 1 },
      ],
    });
  });

  it('else takes the first shop whose rules find an item', () => {
    // The first pattern doesn't compile and the second shop has no data: both must find nothing
    // without throwing.
    const types = [shop('Broken', end, '('), { ...shop('Bare', {}), data: null as never }, shop('Fits', end)];
    expect(parse(types, '12345 HAMMER', 'Total')).toMatchObject({ store: 'uuid of Fits', items: [{ name: 'HAMMER' }] });
  });

  it.each([
    ['an item that never ends', [shop('Depot', end)], ['12345 HAMMER', '2 @ 9.97']],
    ['no kinds of receipts', [], ['12345 HAMMER', 'total']],
  ])('finds nothing with %s', (_, types, lines) => {
    expect(parse(types, ...lines)).toEqual({ store: null, items: [] });
  });

  it('reads the quantity beside the stock number where that is the custom', () => {
    const type = shop('Home Depot Special Providers', end);
    // The 3 is read as the quantity but also stays in the name.
    expect(parse([type], '12345 3 DOOR', 'white', 'total').items).toMatchObject([
      { name: '3 DOOR, white', quantity: 3 },
    ]);
  });
});
