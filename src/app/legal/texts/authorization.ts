// A draft that no lawyer has seen: the operator replaces it before publishing.
// "{name}" stands for that value of settings.json; ../document-text/blocks.ts lists the kinds of blocks.
import { Block } from '../document-text/blocks';

export const authorizationDocument: readonly Block[] = [
  { paragraph: [{ bold: 'AUTHORIZATION OF BACKGROUND INVESTIGATION' }] },
  {
    paragraph: [
      'I have received and read the Disclosure and the Summary of Your Rights Under the Fair Credit Reporting Act. I authorize Vendaro (the "Company") to obtain consumer reports and investigative consumer reports about me, now and for as long as I drive with it, as the law allows. I authorize every court, public office, school, employer and insurer that is asked to furnish information about me to ',
      { bold: '{screeningAgencyName}, {screeningAgencyAddress}, {screeningAgencyPhone},' },
      ' {screeningAgencyUrl}. A copy of this authorization, on paper or electronic, is as valid as the original. I may ask for a copy of it.',
    ],
  },
];
