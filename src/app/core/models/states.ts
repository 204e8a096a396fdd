import { State } from './state';
import { stateRecords } from './state-records';

export const builtInStates: readonly State[] = stateRecords.map((record) => new State(record));

/** Where a stored state list comes from; the session store puts its reader here. */
export const stateSource: { storedText: () => string | null } = { storedText: () => null };

let parsed: { text: string; states: readonly State[] } | null = null;

/** The stored list of states when there is one, else the built-in one. */
export function knownStates(): readonly State[] {
  const text = stateSource.storedText();
  if (!text) {
    return builtInStates;
  }
  if (parsed?.text !== text) {
    parsed = { text, states: readStates(text) };
  }
  return parsed.states;
}

function readStates(text: string): readonly State[] {
  try {
    const list: unknown = JSON.parse(text);
    return Array.isArray(list) ? list.map((state) => new State(state)) : builtInStates;
  } catch {
    return builtInStates;
  }
}

/** Ids may come as numbers or as their text. */
export function findState(states: readonly State[], id: number | string | null | undefined): State | undefined {
  return id ? states.find((state) => Number(state.id) === Number(id)) : undefined;
}
