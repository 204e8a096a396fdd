/*
 * Picks the legal notices for a driver's home state by filtering one table, whose entries tie a
 * text to its states and, where a tick belongs to it, to the flag that keeps it.
 */
import type { Block } from '../../../legal/document-text/blocks';
import { stateNoticeTexts as texts } from '../../../legal/texts/signed-authorization';

enum StateId {
  California = 5,
  Maine = 19,
  Minnesota = 23,
  NewYork = 32,
  Oklahoma = 36,
  Washington = 47,
}

interface StateNotice {
  states: readonly StateId[];
  heading: string;
  body: readonly Block[];
  /** The member of `UserService` that keeps its tick. */
  box?: 'isCaliforniaDriver' | 'isMinnesotaOklahomaDriver' | 'isWashingtonDriver' | 'isNewYorkAndMaineDriver';
}

/**
 * The result keeps this order. The number sent to the back end comes from the separate list in
 * `consent-sender.ts`, so moving an entry here doesn't change it.
 */
const NOTICES: readonly StateNotice[] = [
  { states: [StateId.NewYork], heading: 'New York applicants only:', body: texts.newYork },
  {
    states: [StateId.Minnesota, StateId.Oklahoma],
    heading: 'Minnesota and Oklahoma applicants only:',
    body: texts.minnesotaAndOklahoma,
    box: 'isMinnesotaOklahomaDriver',
  },
  {
    states: [StateId.California],
    heading: 'California applicants only:',
    body: texts.california,
    box: 'isCaliforniaDriver',
  },
  {
    states: [StateId.Washington],
    heading: 'Washington State applicants only:',
    body: texts.washington,
    box: 'isWashingtonDriver',
  },
  {
    states: [StateId.NewYork, StateId.Maine],
    heading: 'New York and Maine applicants only:',
    body: texts.newYorkAndMaine,
    box: 'isNewYorkAndMaineDriver',
  },
];

/** What a driver at home in this state has to be told before signing. */
export function stateNotices(stateId: number | null | undefined): StateNotice[] {
  // `Number` turns null into 0 and undefined into NaN; neither is listed, so the result is empty.
  // For 32 both New York entries match.
  return NOTICES.filter(({ states }) => states.includes(Number(stateId)));
}
