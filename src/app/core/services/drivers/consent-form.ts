import type { Json } from '../../models';

/** One box to tick in a disclosure of the background check. */
export interface ConsentCheckbox {
  value: boolean;
  mandatory: boolean;
  text: string;
  /** When it was ticked, UTC; null once cleared. */
  timestamp: string | null;
  /** The name under which the consent-sign request carries it. Without one it isn't sent. */
  nameValue?: string | null;
  visible: boolean;
  /** "timestamps" sends the time, "boolean" the value. */
  type?: 'timestamps' | 'boolean';
}

export interface Disclosure {
  key: string;
  title: string;
  /** HTML from outside: show it through Angular's sanitiser only. */
  copy_html: string;
  /** What the list of consents shows the beginning of: the same HTML. */
  prew_copy_html?: string;
  checkboxes: ConsentCheckbox[];
}

export interface ConsentForm {
  disclosures: Disclosure[];
  [key: string]: unknown;
}

const DATED = new Set([
  'welcome',
  'summary_of_rights',
  'disclosure',
  'summary_of_state_rights',
  'authorization_of_background_investigation',
]);

/** The form as the back end sends it, with a record in place of the text of each box. */
export function consentForm(json: Json | null): ConsentForm | null {
  if (!json) return null;
  const disclosures = Array.isArray(json['disclosures']) ? json['disclosures'] : [];
  return {
    ...json,
    disclosures: disclosures.map((disclosure: Json) => ({
      ...(disclosure as Disclosure),
      prew_copy_html: disclosure['copy_html'],
      checkboxes: (disclosure['checkboxes'] ?? []).map((text: string) => checkbox(disclosure['key'], text)),
    })),
  };
}

function checkbox(key: string, text: string): ConsentCheckbox {
  const box: ConsentCheckbox = { value: false, mandatory: true, text, timestamp: '', visible: true };
  if (key === 'welcome' && text === 'I do not have a middle name') {
    return { ...box, mandatory: false, nameValue: 'no_middle_name', type: 'boolean' };
  }
  if (key === 'summary_of_state_rights' && text === 'I want to receive a copy of my Background Report') {
    return { ...box, mandatory: false, nameValue: null, type: 'boolean' };
  }
  return DATED.has(key) ? { ...box, nameValue: key, type: 'timestamps' } : box;
}
