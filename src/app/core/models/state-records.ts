/** id, name, code, capital, largest city; in the order of names. */
const rows: [number, string, string, string, string][] = [
  [1, 'Alabama', 'AL', 'Montgomery', 'Birmingham'],
  [2, 'Alaska', 'AK', 'Juneau', 'Anchorage'],
  [4, 'Arizona', 'AZ', 'Phoenix', 'Phoenix'],
  [3, 'Arkansas', 'AR', 'Little Rock', 'Little Rock'],
  [5, 'California', 'CA', 'Sacramento', 'Los Angeles'],
  [6, 'Colorado', 'CO', 'Denver', 'Denver'],
  [7, 'Connecticut', 'CT', 'Hartford', 'Bridgeport'],
  [8, 'Delaware', 'DE', 'Dover', 'Wilmington'],
  [9, 'Florida', 'FL', 'Tallahassee', 'Jacksonville'],
  [10, 'Georgia', 'GA', 'Atlanta', 'Atlanta'],
  [11, 'Hawaii', 'HI', 'Honolulu', 'Honolulu'],
  [12, 'Idaho', 'ID', 'Boise', 'Boise'],
  [13, 'Illinois', 'IL', 'Springfield', 'Chicago'],
  [14, 'Indiana', 'IN', 'Indianapolis', 'Indianapolis'],
  [15, 'Iowa', 'IA', 'Des Moines', 'Des Moines'],
  [16, 'Kansas', 'KS', 'Topeka', 'Wichita'],
  [17, 'Kentucky', 'KY', 'Frankfort', 'Louisville'],
  [18, 'Louisiana', 'LA', 'Baton Rouge', 'New Orleans'],
  [19, 'Maine', 'ME', 'Augusta', 'Portland'],
  [20, 'Maryland', 'MD', 'Annapolis', 'Baltimore'],
  [21, 'Massachusetts', 'MA', 'Boston', 'Boston'],
  [22, 'Michigan', 'MI', 'Lansing', 'Detroit'],
  [23, 'Minnesota', 'MN', 'St. Paul', 'Minneapolis'],
  [24, 'Mississippi', 'MS', 'Jackson', 'Jackson'],
  [25, 'Missouri', 'MO', 'Jefferson City', 'Kansas City'],
  [26, 'Montana', 'MT', 'Helena', 'Billings'],
  [27, 'Nebraska', 'NE', 'Lincoln', 'Omaha'],
  [28, 'Nevada', 'NV', 'Carson City', 'Las Vegas'],
  [29, 'New Hampshire', 'NH', 'Concord', 'Manchester'],
  [30, 'New Jersey', 'NJ', 'Trenton', 'Newark'],
  [31, 'New Mexico', 'NM', 'Santa Fe', 'Albuquerque'],
  [32, 'New York', 'NY', 'Albany', 'New York City'],
  [33, 'North Carolina', 'NC', 'Raleigh', 'Charlotte'],
  [34, 'North Dakota', 'ND', 'Bismarck', 'Fargo'],
  [35, 'Ohio', 'OH', 'Columbus', 'Columbus'],
  [36, 'Oklahoma', 'OK', 'Oklahoma City', 'Oklahoma City'],
  [37, 'Oregon', 'OR', 'Salem', 'Portland'],
  [38, 'Pennsylvania', 'PA', 'Harrisburg', 'Philadelphia'],
  [39, 'Rhode Island', 'RI', 'Providence', 'Providence'],
  [40, 'South Carolina', 'SC', 'Columbia', 'Charleston'],
  [41, 'South Dakota', 'SD', 'Pierre', 'Sioux Falls'],
  [42, 'Tennessee', 'TN', 'Nashville', 'Memphis'],
  [43, 'Texas', 'TX', 'Austin', 'Houston'],
  [44, 'Utah', 'UT', 'Salt Lake City', 'Salt Lake City'],
  [45, 'Vermont', 'VT', 'Montpelier', 'Burlington'],
  [46, 'Virginia', 'VA', 'Richmond', 'Virginia Beach'],
  [47, 'Washington', 'WA', 'Olympia', 'Seattle'],
  [48, 'West Virginia', 'WV', 'Charleston', 'Charleston'],
  [49, 'Wisconsin', 'WI', 'Madison', 'Milwaukee'],
  [50, 'Wyoming', 'WY', 'Cheyenne', 'Cheyenne'],
  [51, 'District of Columbia', 'DC', 'Washington D.C.', 'Washington D.C.'],
  [52, 'American Samoa', 'AS', 'Pago Pago', 'Tafuna'],
  [53, 'Guam', 'GU', 'Hagåtña', 'Tamuning'],
  [54, 'Northern Mariana Islands', 'MP', 'Saipan', 'Saipan'],
  [55, 'Puerto Rico', 'PR', 'San Juan', 'San Juan'],
  [56, 'United States Virgin Islands', 'VI', 'Charlotte Amalie', 'Charlotte Amalie'],
  [57, 'County Dublin', 'County Dublin', 'Dublin', 'Dublin'],
];

/**
 * Ids from `rows`: Arizona, Hawaii and County Dublin. The list does nothing but set `isActive`
 * below; the other states stay in the result with `isActive` false.
 */
const served = [4, 11, 57];
/**
 * Latitude, then longitude, keyed by state id. Having a position does not make a state active:
 * Nevada, 28, has one here but is not in `served`. In the other direction, each id in `served` has
 * an entry, so a newly served state needs one too if its record is to carry coordinates.
 */
const positions: Record<number, [number, number]> = {
  4: [33.4482, -112.073803],
  11: [21.3280193, -157.8691128],
  28: [36.1699, -115.1398],
  57: [53.3498, -6.2603],
};

/** The states as the back end lists them. Imports nothing, so that the local back end can serve the same ones. */
export const stateRecords = rows.map(([id, name, postalCode, capital, defaultCity]) => {
  // Most states have no position. The empty array keeps the destructuring from throwing on
  // undefined and leaves both coordinates undefined, as for Alabama, 1.
  const [defaultLat, defaultLng] = positions[id] ?? [];
  // The country hangs on the exact name, not on the id, so renaming that row would move it to
  // country 1.
  const countryId = name === 'County Dublin' ? 2 : 1;
  // Compared by id, never by place in the list: the rows follow the names, so Arizona, 4, stands
  // before Arkansas, 3.
  const isActive = served.includes(id);
  // The property names are a contract with `State`, which copies its fields from these records by
  // the same names. Arizona comes out with id 4, postalCode "AZ", countryId 1, isActive true and
  // its two coordinates.
  return { id, name, postalCode, countryId, isActive, capital, defaultCity, defaultLat, defaultLng };
});
