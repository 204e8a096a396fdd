/*
 * Checks how an address reads from JSON, renders as text and markup, and survives storing, copying
 * and sending. Most cases build an `Address` from a small record and compare getters; the state
 * lookup is steered through the shared `stateSource`.
 */
import { Address } from './address';
import { stateSource } from './states';

/**
 * Ids and coordinates come partly as strings, to show that they are turned into numbers. The
 * longitude 0 is expected to be sent as null.
 */
const full = {
  id: 7,
  name: 'Rose House',
  lineOne: '12 Main St',
  lineTwo: 'Rear',
  city: 'Phoenix',
  stateId: '4',
  state: { id: 4, postalCode: 'AZ', name: 'Arizona' },
  zipcode: '85001',
  zip4: '1234',
  apartment: '3',
  suite: '9',
  latitude: '33.4',
  longitude: 0,
  elevator: 0,
};

describe('Address', () => {
  afterEach(() => {
    // `stateSource` is shared by the whole module, so a list stored by one test would otherwise
    // reach the next.
    stateSource.storedText = () => null;
  });

  // Each case names just the getters it cares about. The odd spaces are part of the expected text:
  // the zip code ends in a blank, and an unknown state leaves one before it.
  it.each<[string, object | undefined, Partial<Record<keyof Address, string | null>>]>([
    [
      'complete',
      full,
      {
        asInline: '12 Main St, Rear, Phoenix',
        asInlineWithState: '12 Main St, Rear, Phoenix, AZ 85001',
        asInlineHtml: 'Rose House, 12 Main St, Rear, Phoenix',
        asInlineForDriver: '12 Main St, Apt. 3, Phoenix, AZ  85001 -1234 ',
        asHtmlWithState: '<p><strong>Rose House</strong>,<br>12 Main St,<br />Rear, <br />Phoenix, <br />AZ 85001</p>',
        getAsForDriverLine3: 'Apt. 3',
        getAsForDriverLine4: 'Phoenix, AZ ',
        zipCode: '85001 -1234 ',
      },
    ],
    [
      'without a zip code',
      { lineOne: '1 A St', stateId: 4 },
      { asInlineWithState: '1 A St, Arizona', asInlineForDriver: '1 A St', getAsForDriverLine4: null, zipCode: null },
    ],
    ['in an unknown state', { lineOne: '1 A St', stateId: 99, zipcode: '1' }, { asInlineWithState: '1 A St,  1' }],
    ['with a name only', { name: 'Rose House' }, { asInlineHtml: 'Rose House, ', asInline: '' }],
    [
      'made from nothing',
      undefined,
      { asInline: '-', asInlineHtml: '-', asInlineForDriver: '-', asInlineWithoutName: '', elevatorString: null },
    ],
  ])('renders an address %s', (_, json, texts) => {
    const address = new Address(json);
    expect(Object.fromEntries(Object.keys(texts).map((key) => [key, address[key as keyof Address]]))).toEqual(texts);
  });

  it('keeps markup in a name from becoming markup', () => {
    expect(new Address({ name: '<img src=x onerror="a()">' }).asHtml).not.toContain('<img');
  });

  it.each([
    [0, 'Elevator: yes'],
    [1, 'Elevator: no'],
    [2, 'Elevator: yes'],
    [null, null],
  ])('tells the driver for the elevator choice %s: %s', (elevator, text) => {
    expect(new Address({ elevator }).elevatorString).toBe(text);
  });

  it('masks a phone number as far as it goes', () => {
    const mask = (digits: string) => new Address().transformPhoneMask(digits);
    expect(['12', '1234', '1234567', '123456789012'].map(mask)).toEqual([
      '(12)',
      '(123) 4',
      '(123) 456-7',
      '(123) 456-7890',
    ]);
  });

  it('keeps its state when it is stored or copied, and sends no record of it', () => {
    const copies = [
      JSON.parse(JSON.stringify(new Address(full))),
      new Address(full).toObject('edit'),
      new Address(full),
    ];
    for (const copy of copies) {
      expect(new Address(copy).getAsForDriverLine4).toBe('Phoenix, AZ ');
    }
    const body = new Address(full).toRequestData();
    expect(body).toMatchObject({ id: 7, stateId: 4, latitude: 33.4, longitude: null, elevator: 0 });
    // The 23 fixed fields and the id.
    expect(Object.keys(body)).toHaveLength(24);
    // `Number(null)` is 0, which counts as no id.
    expect(new Address({ ...full, id: null }).toRequestData()).not.toHaveProperty('id');
    expect(new Address(full).toObject('new')).not.toHaveProperty('id');
  });

  it('looks its state up in a stored list when there is a readable one', () => {
    stateSource.storedText = () => '[{"id":4,"name":"Elsewhere"}]';
    expect(new Address(full).state.name).toBe('Elsewhere');
    // Text that isn't valid JSON must lead back to the built-in list, not to an error.
    stateSource.storedText = () => '{broken';
    expect(new Address(full).state.name).toBe('Arizona');
  });
});
