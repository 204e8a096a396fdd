/** The identity documents that a recipient may show, in the order in which they are offered. */
export const VerificationDocTypes: Readonly<Record<string, number>> = {
  Passport: 1,
  'Govt ID': 2,
  "Driver's License": 3,
  'Military ID': 4,
};

export const weekdayNames: readonly string[] = [
  'Sunday',
  'Monday',
  'Tuesday',
  'Wednesday',
  'Thursday',
  'Friday',
  'Saturday',
];

/** Where the route directions lead: to the load's stock or to a stop. */
export enum TypePage_PyloDirectionsPage {
  stock = 0,
  way_point = 1,
}
