const machineZone = new Intl.DateTimeFormat().resolvedOptions().timeZone;

export const minute = 60_000;
export const hour = 60 * minute;
export const day = 24 * hour;

let ahead = 0;
let wall = wallClockOf(machineZone);

/** From this moment, in this zone, the clock runs on; what isn't given is the machine's own. Throws on an unknown zone. */
export function setClock(given: { now?: number; timeZone?: string } = {}): void {
  wall = wallClockOf(given.timeZone ?? machineZone);
  ahead = given.now === undefined ? 0 : given.now - Date.now();
}

/** The one clock of the back end, in milliseconds. */
export const now = (): number => Date.now() + ahead;

/** UTC time in the form of the API: "YYYY-MM-DD HH:mm:ss". */
export function utc(at: number = now()): string {
  return new Date(at).toISOString().slice(0, 19).replace('T', ' ');
}

export const readUtc = (time: string): number => Date.parse(`${time.replace(' ', 'T')}Z`);

/** The day that the phones' calendar shows so many days from today: "YYYY-MM-DD". */
export function dateIn(days: number): string {
  return utc(onTheWall(now()) + days * day).slice(0, 10);
}

/** The moment at which the phones' clock shows "HH:mm", so many days from today. */
export function timeIn(days: number, time: string): number {
  const wanted = readUtc(`${dateIn(days)} ${time}`);
  // Twice, since the zone's offset may change between the first guess and the moment itself.
  const guess = wanted - (onTheWall(wanted) - wanted);
  return wanted - (onTheWall(guess) - guess);
}

/** What a clock in the zone shows at that moment, read as if it were UTC. */
const onTheWall = (at: number): number => readUtc(wall.format(at));

// The Swedish way to write a time is the API's.
function wallClockOf(timeZone: string): Intl.DateTimeFormat {
  return new Intl.DateTimeFormat('sv-SE', { timeZone, dateStyle: 'short', timeStyle: 'medium' });
}
