/** The back end's numbers on retail routes. A load and a stop with a number below `finished` are still open. */
const finished = 10;

export const loadStatus = { waiting: 1, pickedUp: 2, started: 3, closed: finished } as const;

/** A missed stop is still to be delivered. */
export const stopStatus = { waiting: 1, delivering: 2, missed: 9, done: finished } as const;

export const bagStatus = { waiting: 10, scanned: 50 } as const;

/** An order that "needsNoCheck" is handed over without asking the back end for its barcode. */
export const orderStatus = { onTheWay: 20, needsNoCheck: 181 } as const;

/** Of loads and of stops. */
export function isOpen({ statusId }: { statusId: number }): boolean {
  return statusId < finished;
}
