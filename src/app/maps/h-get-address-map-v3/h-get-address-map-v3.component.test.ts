/*
 * Tests the address widget inside a small host that binds it like a real page does, so each case
 * sees both the widget's state and the address that reaches the page. Requests and location calls
 * are replaced by spies, many of them with promises that the test resolves by hand. That makes the
 * order of typing, choosing, dragging and late answers exact, which is what most of these cases
 * are about. The map and the session are played by emitting on the shared services.
 */
import { ChangeDetectionStrategy, Component, ViewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { describe, expect, it, vi } from 'vitest';
import { Address } from '@core/models/address';
import { State } from '@core/models/state';
import { GeocodeResult, GoogleGeocodeService, PlacePrediction } from '@core/services/places/google-geocode.service';
import { SessionService } from '@core/services/session/session.service';
import { AppService } from '@core/services/ui/app.service';
import { openScreen } from '@testing/open-screen';
import { HGetAddressMapV3Component } from './h-get-address-map-v3.component';

@Component({
  template: '<h-get-address-map-v3 [(ngModel)]="address" [isExtraInfo]="true" />',
  imports: [FormsModule, HGetAddressMapV3Component],
  changeDetection: ChangeDetectionStrategy.Eager,
})
class Host {
  @ViewChild(HGetAddressMapV3Component) widget!: HGetAddressMapV3Component;
  /**
   * The starting address has a floor and a position, so a case can tell whether old details were
   * kept or dropped.
   */
  address: Address | null = new Address({ lineOne: '1 Old St', floor: '2', latitude: 33, longitude: -112 });
}

/**
 * Builds a look-up result from a map of component type to text. Long and short names are the same,
 * and the position is fixed, apart from that of the starting address.
 */
function place(parts: Record<string, string>, name = ''): GeocodeResult {
  const components = Object.entries(parts).map(([type, text]) => ({
    types: [type],
    long_name: text,
    short_name: text,
  }));
  return { name, place_id: 'p', address_components: components, geometry: { location: { lat: 34, lng: -111 } } };
}

const prediction = (description: string): PlacePrediction => ({ description, place_id: description });

/**
 * Opens the host and returns the handles that the cases share. A case must set its own spies after
 * this call, since the services come from the opened screen.
 */
async function open() {
  const screen = await openScreen(Host);
  const geocode = screen.get(GoogleGeocodeService);
  const { widget } = screen.page;
  // Plays the choice of a suggestion. The call isn't awaited; settling the screen lets the look-up
  // finish and the result reach the host.
  const choose = async (result: GeocodeResult) => {
    vi.spyOn(geocode, 'placeGetDetails').mockResolvedValue({ result });
    void widget.onDidAutoComplete(prediction('p'));
    await screen.settle();
  };
  return { screen, geocode, widget, choose, app: screen.get(AppService) };
}

describe('the address search', () => {
  it('shows only the suggestions for the latest text, and none after a choice', async () => {
    const { screen, geocode, widget, choose } = await open();
    const answers: ((list: PlacePrediction[]) => void)[] = [];
    vi.spyOn(geocode, 'placeAutocompleteRequests').mockImplementation(() => new Promise((done) => answers.push(done)));
    // The three texts send only two requests, so answers[1] belongs to the latest text.
    for (const text of ['120', '1200', '1200 E Cam']) void widget.onTextChangeField(text);
    expect(answers).toHaveLength(2);
    // Answered in reverse: the older answer comes last and must not replace the newer list.
    answers[1]([prediction('new')]);
    answers[0]([prediction('old')]);
    await screen.settle();
    expect(widget.items).toEqual([prediction('new')]);

    // This third request is still open when a place is chosen. Its late answer must not bring the
    // list back.
    void widget.onTextChangeField('1200 E Camel');
    await choose(place({ route: 'Main St' }));
    answers[2]([prediction('late')]);
    await screen.settle();
    expect(widget.items).toEqual([]);
  });

  // A unit goes in front of the street, and the place name is kept beside it. Without a street the
  // place name becomes the first line and isn't repeated as a name. A postal town can serve as the
  // city, a sublocality fills the second line, and a state that can't be matched leaves the state
  // id null.
  it.each([
    [{ subpremise: 'B', street_number: '5', route: 'Main St' }, 'Shop', { lineOne: 'B, 5 Main St', name: 'Shop' }],
    [{ postal_town: 'Town' }, 'Park', { lineOne: 'Park', name: '', city: 'Town' }],
    [
      { route: 'Main St', sublocality: 'Part', locality: 'City' },
      '',
      { lineOne: 'Main St', lineTwo: 'Part', city: 'City' },
    ],
    [{ route: 'Main St', administrative_area_level_1: 'XX' }, '', { lineOne: 'Main St', stateId: null }],
  ])('reads the place %o', async (parts, name, expected) => {
    const { screen, choose } = await open();
    await choose(place(parts, name));
    // The null floor shows that the details of the starting address don't pass to another place.
    expect(screen.page.address).toMatchObject({ ...expected, id: null, floor: null });
  });

  // Follows one widget through several states, so the order of the steps matters: each part starts
  // by typing words that match no chosen place.
  it('lets nobody use the held address for typed words that stand for no place', async () => {
    const { screen, app, geocode, widget, choose } = await open();
    const type = (text: string) => widget.onTextChangeField(text);
    const warnings = () => [...document.querySelectorAll('.tooltip')].map(({ textContent }) => textContent);
    expect(widget.searchValue).toBe('1 Old St');
    await type('5 Main St');
    expect([widget.isSettled(), warnings()]).toEqual([false, ['Please select address']]);
    // Settled means that the words agree with the held address or that there are none; a trailing
    // space makes no difference.
    for (const text of ['1 Old St ', '']) {
      await type(text);
      expect(widget.isSettled(), `"${text}"`).toBe(true);
    }

    await type('5 Main St');
    // A choice whose look-up fails has delivered no place, so the typed words still stand for
    // nothing.
    vi.spyOn(geocode, 'placeGetDetails').mockRejectedValue({});
    await widget.onDidAutoComplete(prediction('p'));
    expect(widget.isSettled(), 'after a failed look-up').toBe(false);

    // Saving the pin without moving it confirms the held address, and the search text goes back to
    // its first line.
    await widget.pickAddressFromMap();
    app.envFullScreanMap.emit(true);
    expect([widget.isSettled(), widget.searchValue], 'after the pin was saved where it stood').toEqual([
      true,
      '1 Old St',
    ]);

    await type('5 Main St');
    await choose(place({ route: 'Main St' }));
    expect([widget.isSettled(), screen.page.address?.lineOne]).toEqual([true, 'Main St']);
  });

  it("doesn't locate over words that were typed while the phone asked for the permission", async () => {
    const { screen, app, widget } = await open();
    // Keeps the permission question open, so that typing can happen between the request and the
    // consent.
    let allow = (_: boolean) => {};
    vi.spyOn(app, 'enableLocation').mockReturnValue(new Promise((done) => (allow = done)));
    const locate = vi.spyOn(app, 'getLocation');
    app.envGetLocateMe.emit();
    await widget.onTextChangeField('5 Main St');
    // The consent comes too late: the typed words have precedence, and the position isn't even
    // asked for.
    allow(true);
    await screen.settle();
    expect(locate).not.toHaveBeenCalled();
  });

  it('over typed words only places the pin where the phone is, until that is saved', async () => {
    const { screen, app, geocode, widget } = await open();
    const here = { latitude: 1, longitude: 1 };
    vi.spyOn(app, 'enableLocation').mockResolvedValue(true);
    vi.spyOn(app, 'getLocation').mockResolvedValue(here as never);
    const lookUp = vi.spyOn(geocode, 'searchForLocation').mockResolvedValue([]);
    // The words are typed before the map opens, which is what makes "My location" move only the
    // pin.
    await widget.onTextChangeField('5 Main St');
    await widget.pickAddressFromMap();
    app.envTapMyLocalBtnMap.emit();
    await screen.settle();
    // At this point the pin has moved, but the typed words still count. Saving the map with true
    // is what starts the look-up, once and for the phone's position.
    expect(lookUp).not.toHaveBeenCalled();
    app.envFullScreanMap.emit(true);
    await screen.settle();
    expect(lookUp).toHaveBeenCalledExactlyOnceWith(here);
  });

  it('searches again for the typed words after a failed search, but not once nothing was found', async () => {
    const { screen, geocode, widget } = await open();
    // The first search fails, and later ones succeed with an empty list.
    const search = vi.spyOn(geocode, 'placeAutocompleteRequests').mockRejectedValueOnce({}).mockResolvedValue([]);
    await widget.onTextChangeField('5 Main St');
    // Asking isSettled has a side effect here: the first tap repeats the failed search. That one
    // finds nothing, which is an answer too, so the other two taps send no more and the total
    // stays at two.
    for (let taps = 0; taps < 3; taps++) {
      widget.isSettled();
      await screen.settle();
    }
    expect(search).toHaveBeenCalledTimes(2);
  });

  it('refuses a state that is not served, but nothing while the list of states is missing', async () => {
    const { screen, app, choose } = await open();
    const inCalifornia = place({ route: 'Market St', administrative_area_level_1: 'CA' });
    // The state is known but inactive, which is the case that must be refused.
    app.states = [new State({ id: 5, postalCode: 'CA', name: 'California', isActive: false })];
    await choose(inCalifornia);
    expect(screen.element.textContent).toContain('not available in California');
    // A refused place leaves the held address untouched, its details included.
    expect(screen.page.address).toMatchObject({ lineOne: '1 Old St', floor: '2' });

    // Without the list nobody can tell whether a state is served, so the same place is now
    // accepted and the earlier message goes away.
    app.states = undefined;
    await choose(inCalifornia);
    expect(screen.element.textContent).not.toContain('not available');
    expect(screen.page.address?.state.name).toBe('California');
  });

  it('writes the details into the address', async () => {
    const { screen, widget } = await open();
    // The text is entered as a suite and then switched to an apartment, so the 7 must move from
    // one field to the other.
    widget.onTapCheckSuite();
    // Edge values for writeDetails: the empty floor becomes null, elevator 0 must survive, and the
    // phone number has nine digits, one too few to be stored.
    widget.form.patchValue({ apartmentSuiteValue: '7', floor: '', elevator: 0, managementPhone: 602555014 });
    widget.onTapCheckApartment();
    expect(screen.page.address).toMatchObject({
      apartment: '7',
      suite: null,
      floor: null,
      elevator: 0,
      managementPhone: '',
    });
    // A second tap takes the tick away. Since writeDetails stores a text without a tick as the
    // suite, the null suite shows that the text was emptied as well.
    widget.onTapCheckApartment();
    expect(screen.page.address).toMatchObject({ apartment: null, suite: null });
  });

  // The map events come from a service that other pages use too, so a covered widget must not
  // react to events meant for the page above it.
  it("under another page hears nothing but the editor's answer", async () => {
    const { screen, app, geocode, widget } = await open();
    const asked = [vi.spyOn(geocode, 'searchForLocation'), vi.spyOn(app, 'enableLocation')];
    // Opens the editor on top, and from here on the widget waits for one answer from the session.
    widget.addressUpdate();
    await screen.settle();
    app.envGetLocateMe.emit();
    app.envFullScreanMap.emit();
    app.envMoveAddressMarker.emit({ latitude: 1, longitude: 1 });
    app.envFullScreanMap.emit(true);
    // Only the first answer counts. The second one finds nobody waiting, so the address stays
    // "First".
    for (const lineOne of ['First', 'Second']) {
      screen.get(SessionService).envEdirAddressRegister.emit(new Address({ lineOne }));
    }
    await screen.settle();
    for (const spy of asked) expect(spy).not.toHaveBeenCalled();
    expect(screen.page.address?.lineOne).toBe('First');
  });

  it('leaves a pin alone that was dragged while "My location" was looked up', async () => {
    const { screen, app, geocode } = await open();
    vi.spyOn(app, 'enableLocation').mockResolvedValue(true);
    vi.spyOn(app, 'getLocation').mockResolvedValue({ latitude: 1, longitude: 1 } as never);
    // The look-up of the phone's position stays open until after the drag.
    let answer = (_: GeocodeResult[]) => {};
    vi.spyOn(geocode, 'searchForLocation').mockReturnValue(new Promise((done) => (answer = done)));
    const details = vi.spyOn(geocode, 'placeGetDetails');
    app.envTapMyLocalBtnMap.emit();
    await screen.settle();
    // The drag makes the open look-up outdated. Its answer must lead to no details request, and
    // must not leave the loader standing either.
    app.envMoveAddressMarker.emit({ latitude: 2, longitude: 2 });
    answer([place({})]);
    await screen.settle();
    expect(details).not.toHaveBeenCalled();
    expect(screen.hasLoader()).toBe(false);
  });

  it('brings the loader for "My location" once the map has gone', async () => {
    const { screen, app, widget } = await open();
    vi.spyOn(app, 'enableLocation').mockResolvedValue(true);
    // This promise never settles, so the look-up is certain to be running when the map closes.
    vi.spyOn(app, 'getLocation').mockReturnValue(new Promise(() => {}));
    await widget.pickAddressFromMap();
    app.envTapMyLocalBtnMap.emit();
    await screen.settle();
    // False closes the map without saving the pin. The look-up goes on all the same, and now the
    // loader has to show it.
    app.envFullScreanMap.emit(false);
    await screen.settle();
    expect([screen.hasLoader(), widget.isLookingUp]).toEqual([true, true]);
  });
});
