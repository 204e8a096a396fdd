// A draft that no lawyer has seen: the operator replaces it before publishing.
// "{name}" stands for that value of settings.json; ../document-text/blocks.ts lists the kinds of blocks.
import { Block } from '../document-text/blocks';

/** The short form of screening-policy.ts: change the two together. */
export const screeningProcessDocument: readonly Block[] = [
  {
    paragraph:
      'This policy is an addition to the Vendaro Terms of Use for drivers. It says which checks you must pass to take jobs.',
  },

  { heading: 'Background Check:', bold: true },
  {
    paragraph:
      '{screeningAgencyName} makes a criminal background check before your first job. As far as the law allows, you are disqualified by a conviction within the last seven years for:',
  },
  { item: [{ bold: 'Violent crimes or sexual offenses' }], mark: '-' },
  { item: [{ bold: 'Theft, fraud or damage to property' }], mark: '-' },
  { item: [{ bold: 'Drug offenses' }], mark: '-' },
  { item: [{ bold: 'Any other felony that bears on the safety of customers or their goods' }], mark: '-' },
  {
    paragraph:
      'You must disclose every arrest and conviction to us without delay. Where the law allows it, we may check again at any time.',
  },

  { heading: 'Driving Record & Motor Vehicle Report (MVR) Qualifications:', bold: true },
  {
    paragraph:
      'We review your driving record with the state that issued your license. You are disqualified by these findings:',
  },
  { item: 'Under 18: any application, whatever the record shows', mark: '-' },
  { item: '18 and over: repeated moving violations or at-fault accidents', mark: '-' },
  { item: 'All drivers: a suspended, revoked or expired license', mark: '-' },
  { item: 'All drivers: driving under the influence of alcohol or drugs', mark: '-' },
  { item: 'All drivers: reckless driving, or leaving the scene of an accident', mark: '-' },
  { paragraph: 'Your MVR is updated every year, and must meet these qualifications each time.' },
  { paragraph: 'The records of your screening are kept for two years after your last service.' },
];
