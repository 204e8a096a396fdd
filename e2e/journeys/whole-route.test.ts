/*
 * Takes one load through pickup, four deliveries and the return of goods, scanning barcodes at
 * both ends. At the close it checks which status changes the back end received.
 */
import { loadId } from '../../backend/state.ts';
import { expect } from '../app.ts';
import { deliver } from '../steps/handing-over.ts';
import { scan, test } from '../steps/scanning.ts';

test('a load goes from its stock to its closing, with real barcodes', async ({ phone, backEnd }) => {
  test.slow();
  const { page } = phone;
  const codes = page.getByRole('paragraph').filter({ hasText: 'BARCODE:' });
  await phone.startAs({ name: 'route', role: 'driver' });
  await phone.tap(/dock 4/);
  await phone.tap('PICKUP ITEMS');

  // The first bag ends in the same four characters.
  await scan(phone, 'BAG0000274512', 'Code128');
  await phone.back();
  await phone.tap('PICKUP ITEMS');
  // Both bags are still listed, so the scan of 274512 wasn't taken for 104512, though both end in
  // 4512.
  await expect(codes).toHaveText([/104512/, /104513/]);
  // The bags are scanned in the reverse of their listed order.
  await scan(phone, 'BAG0000104513');
  await phone.tap('Scan next bar code');
  await scan(phone, 'BAG0000104512');
  await phone.tap('next step');
  await expect(codes).toHaveText([/880104/]);
  await scan(phone, 'VND0000880104');
  await phone.tap('CONFIRM PICKUP');

  await phone.tap('START ROUTE');
  await phone.tap('SKIP');
  for (const name of [/Omar Haddad/, /Lucy Grant/, /Peter Novak/, /Mia Stone/]) {
    await phone.tap(name);
    await deliver(phone);
  }

  await phone.tap(/RETURN/);
  await phone.tap('MAKE DELIVERY');
  await scan(phone, 'VND0000880106');
  await phone.tap('Scan next bar code');
  await scan(phone, 'VND0000880105', 'Code128');
  await phone.tap('CONFIRM PICKUP');

  await expect(page.getByRole('button', { name: /HOUR of OPERATION/ })).toHaveText([/already scanned/]);
  const path = `/loads/${loadId('morning')}`;
  // The ending keeps only changes to the load itself, not to addresses below it.
  const changes = (await backEnd.calls(path)).filter((call) => call.method === 'PUT' && call.path.endsWith(path));
  // Expects exactly three successful changes, with statusId 2, 3 and 10 in this order.
  expect(changes).toMatchObject([2, 3, 10].map((statusId) => ({ body: { statusId }, status: 200 })));
});
