/*
 * Runs the address editor as a whole screen against canned back-end answers and taps its real
 * buttons. The cases cover when the page closes after a save, when a mailing address counts as
 * accepted, and what the registration receives. Location is refused where the page starts without
 * an address, so that only the address set by the test is in play.
 */
import { describe, expect, it, vi } from 'vitest';
import { Address } from '@core/models/address';
import { VehicleEditorService } from '@core/services/drivers/vehicle-editor.service';
import { SessionService } from '@core/services/session/session.service';
import { AppService } from '@core/services/ui/app.service';
import { openScreen } from '@testing/open-screen';
import { EditorAddressPageComponent } from './editor-address-page.component';

describe('the address editor', () => {
  it('goes back as soon as it is seen again, when another page has covered it while it saved', async () => {
    // The test holds the resolver, so the save stays open until answer() is called.
    let answer = () => {};
    const isAnswered = new Promise<void>((resolve) => (answer = resolve));
    const screen = await openScreen(EditorAddressPageComponent, {
      answers: { 'auth-consumer/address': () => isAnswered.then(() => ({ json: { data: { addresses: [] } } })) },
      before: (core) => void vi.spyOn(core.get(AppService), 'enableLocation').mockResolvedValue(false),
    });
    screen.page.onAddress(new Address({ lineOne: '5 Main St' }));
    await screen.tap('save');
    // The order matters: the page is covered while the request is still open, and only then does
    // the answer arrive. The page must stay open under the other one and close once it is
    // uncovered.
    await screen.cover();
    answer();
    await screen.settle();
    expect(screen.isOpen()).toBe(true);
    await screen.uncover();
    await screen.settle();
    expect(screen.isOpen()).toBe(false);
  });

  it.each([
    [200, true],
    [422, false],
  ])('has a mailing address only once the back end has it (%i)', async (status, isAccepted) => {
    // The entry has a state object and a null field, so the comparison below would notice if the
    // editor rebuilt it as an Address before sending it on.
    const added = { id: 2, lineOne: '5 Main St', state: { id: 4 }, isVerified: null };
    const screen = await openScreen(EditorAddressPageComponent, {
      data: { type: 'shipping' },
      answers: {
        'auth-consumer/address': { json: { data: { addresses: [{ id: 1 }, added] } } },
        'address/2/set-shipping-address': { status, json: { message: 'Told' } },
      },
      before: (core) => void vi.spyOn(core.get(AppService), 'enableLocation').mockResolvedValue(false),
    });
    screen.page.onAddress(new Address({ lineOne: '5 Main St' }));
    await screen.tap('save');
    const sent = screen.http.to('address/2/set-shipping-address').map(({ body }) => JSON.parse(String(body)));
    expect(sent, 'the entry as it came').toEqual([added]);
    // With 422 the address itself is stored but its role is refused. The flag stays false, and the
    // page closes all the same.
    expect(screen.get(VehicleEditorService).isAcceptShippingAddress).toBe(isAccepted);
    expect(screen.isOpen()).toBe(false);
  });

  it.each([
    ['save', 'B'],
    ['Back', undefined],
  ])('hands the registration what was typed only on save (%s)', async (button, handed) => {
    // This same object is checked again at the end, to show that typing changed only the editor's
    // copy.
    const former = new Address({ lineOne: '5 Main St' });
    const screen = await openScreen(EditorAddressPageComponent, {
      data: { type: 'register' },
      before: (core) => void (core.get(SessionService).addressRegister = former),
    });
    const answer = vi.spyOn(screen.get(SessionService).envEdirAddressRegister, 'emit');
    const building = screen.element.querySelector<HTMLInputElement>('h-input input')!;
    building.value = 'B';
    building.dispatchEvent(new Event('input'));
    await screen.tap(button);
    // One emit is expected in both cases. Back emits null, which the optional access turns into
    // undefined.
    expect(answer.mock.calls.map(([address]) => address?.buildingBlock)).toEqual([handed]);
    expect(former.buildingBlock).toBeNull();
    expect(screen.isOpen()).toBe(false);
  });
});
