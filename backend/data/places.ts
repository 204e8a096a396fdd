/** The service area: the big roads of Phoenix, crossing about every mile, with a few hundred houses along them. */
export interface Place {
  /**
   * Built below from the road indexes, the part and a letter, as in local-0-0-0-a, so inserting a
   * road shifts the ids of the houses after it.
   */
  id: string;
  number: number;
  street: string;
  city: string;
  state: string;
  stateName: string;
  zipcode: string;
  latitude: number;
  longitude: number;
}

/** name, house number at Washington St and north of it, latitude */
export const eastWest: [string, number, number][] = [
  ['Washington St', 0, 33.4482],
  ['Van Buren St', 300, 33.4512],
  ['McDowell Rd', 1600, 33.4656],
  ['Thomas Rd', 2900, 33.4802],
  ['Indian School Rd', 4100, 33.4947],
  ['Camelback Rd', 5000, 33.5093],
  ['Bethany Home Rd', 6000, 33.5239],
  ['Glendale Ave', 7000, 33.5384],
  ['Northern Ave', 8000, 33.553],
];
/** name, house number counted from Central Ave (west is negative), longitude */
export const northSouth: [string, number, number][] = [
  ['35th Ave', -3500, -112.1343],
  ['27th Ave', -2700, -112.1171],
  ['19th Ave', -1900, -112.0997],
  ['7th Ave', -700, -112.0826],
  ['Central Ave', 0, -112.074],
  ['7th St', 700, -112.0652],
  ['16th St', 1600, -112.0479],
  ['24th St', 2400, -112.0304],
  ['32nd St', 3200, -112.0131],
  ['40th St', 4000, -111.9957],
  ['44th St', 4400, -111.987],
];
/**
 * One row for each entry of eastWest and one column for each of northSouth, in the same order: 9
 * by 11. A new road needs its row or column here too, since a missing row throws while the module
 * loads and a missing column leaves the zipcode undefined.
 */
const zipcodes = [
  '85009 85009 85007 85007 85003 85004 85006 85034 85034 85034 85034',
  '85009 85009 85007 85007 85003 85004 85006 85008 85008 85008 85008',
  '85009 85009 85007 85007 85003 85004 85006 85008 85008 85008 85008',
  '85017 85017 85015 85013 85012 85012 85014 85016 85016 85018 85018',
  '85017 85017 85015 85013 85012 85012 85014 85016 85016 85018 85018',
  '85017 85017 85015 85013 85012 85014 85014 85016 85016 85018 85018',
  '85051 85017 85015 85013 85012 85014 85014 85016 85016 85253 85253',
  '85051 85051 85021 85021 85020 85020 85020 85020 85253 85253 85253',
  '85051 85051 85021 85021 85020 85020 85020 85020 85028 85253 85253',
].map((row) => row.split(' '));

/**
 * Six decimals are about 0.1 m, which trims the long fractions that the interpolation leaves.
 */
const round = (degrees: number): number => Math.round(degrees * 1e6) / 1e6;

/** Two houses on each of the two roads after every crossing. */
export const places: Place[] = eastWest.flatMap(([roadName, north, latitude], row) =>
  northSouth.flatMap(([streetName, east, longitude], column) => {
    // The last road has no next one, so a point about a mile further north serves instead: after
    // Northern Ave that is number 8900 at latitude 33.5676.
    const nextRow = eastWest[row + 1] ?? ['', north + 900, latitude + 0.0146];
    // East of 44th St the same is done with 800 numbers, giving 5200 at longitude -111.9696.
    const nextColumn = northSouth[column + 1] ?? ['', east + 800, longitude + 0.0174];
    // The four houses after a crossing share its zip code, even where the next crossing has
    // another.
    const zipcode = zipcodes[row]![column]!;
    const rest = { city: 'Phoenix', state: 'AZ', stateName: 'Arizona', zipcode };
    // Houses stand at 30 and 70 percent of the way to the next road. With 9 by 11 crossings, two
    // parts and two roads that gives 396 places.
    return [0.3, 0.7].flatMap((part, index): Place[] => {
      // Numbers west of Central Ave are negative, so the sign is dropped and the side letter tells
      // the halves apart. From 35th Ave to 27th Ave: -3500 + 800 * 0.3 = -3260, which becomes 3261
      // W Washington St.
      const along = Math.abs(Math.round(east + (nextColumn[1] - east) * part));
      // From Washington St to Van Buren St: 0 + 300 * 0.3 = 90, so the house is 94 N 35th Ave.
      const up = Math.round(north + (nextRow[1] - north) * part);
      // Central Ave itself counts as E, because the houses placed after it lie towards 7th St.
      const side = longitude < -112.074 ? 'W' : 'E';
      return [
        {
          ...rest,
          id: `local-${row}-${column}-${index}-a`,
          number: along + 1,
          street: `${side} ${roadName}`,
          latitude: round(latitude + 0.0002),
          longitude: round(longitude + (nextColumn[2] - longitude) * part),
        },
        {
          ...rest,
          id: `local-${row}-${column}-${index}-b`,
          number: up + 4,
          street: `N ${streetName}`,
          latitude: round(latitude + (nextRow[2] - latitude) * part),
          longitude: round(longitude + 0.0002),
        },
      ];
    });
  }),
);

/** Towns outside the service area that people may look up by zip code: zip code, city, state, its name, position. */
export const farZipcodes: [string, string, string, string, number, number][] = [
  ['10001', 'New York', 'NY', 'New York', 40.7506, -73.9972],
  ['02108', 'Boston', 'MA', 'Massachusetts', 42.3576, -71.0684],
  ['20001', 'Washington', 'DC', 'District of Columbia', 38.9109, -77.0163],
  ['30303', 'Atlanta', 'GA', 'Georgia', 33.7527, -84.3888],
  ['33101', 'Miami', 'FL', 'Florida', 25.7791, -80.1978],
  ['60601', 'Chicago', 'IL', 'Illinois', 41.8858, -87.6229],
  ['75201', 'Dallas', 'TX', 'Texas', 32.7876, -96.7994],
  ['80202', 'Denver', 'CO', 'Colorado', 39.7491, -104.9946],
  ['85281', 'Tempe', 'AZ', 'Arizona', 33.4227, -111.9261],
  ['85251', 'Scottsdale', 'AZ', 'Arizona', 33.4936, -111.9167],
  ['85201', 'Mesa', 'AZ', 'Arizona', 33.4317, -111.8469],
  ['85701', 'Tucson', 'AZ', 'Arizona', 32.2139, -110.9694],
  ['89101', 'Las Vegas', 'NV', 'Nevada', 36.1727, -115.1225],
  ['90210', 'Beverly Hills', 'CA', 'California', 34.1031, -118.4163],
  ['94103', 'San Francisco', 'CA', 'California', 37.7726, -122.4099],
  ['96813', 'Honolulu', 'HI', 'Hawaii', 21.3136, -157.8455],
  ['98101', 'Seattle', 'WA', 'Washington', 47.6114, -122.3305],
];
