// A draft that no lawyer has seen: the operator replaces it before publishing.
// "{name}" stands for that value of settings.json; ../document-text/blocks.ts lists the kinds of blocks.
import { Block } from '../document-text/blocks';

/**
 * Tells applicants about investigative consumer reports and how to see their file under California
 * law, then adds a paragraph each for San Francisco and Los Angeles. The name, address, telephone
 * and web address of the agency come from the same four settings that signed-authorization.ts
 * uses, so both texts name the same source; here the web address is plain bold text, not a link.
 * The first paragraph defines "Company" before using it. The words "in three ways:" count the
 * three items that follow, so adding or removing one means changing that number too.
 */
export const summaryOfStateRightsDocument: readonly Block[] = [
  {
    paragraph: [
      'Vendaro (the "Company") will obtain investigative consumer reports about you, which may cover your character, general reputation, personal characteristics and way of living. Their source is ',
      { bold: '{screeningAgencyName}, {screeningAgencyAddress}, {screeningAgencyPhone}, {screeningAgencyUrl}.' },
      ' The Company will give you a copy of such a report where California law requires it.',
    ],
  },
  {
    paragraph:
      "Under the California Civil Code you have the right to learn what the agency's file holds about you. With proper identification, you can do so in three ways:",
  },
  {
    item: 'In person: you may look at your file during business hours, after reasonable notice, and have a copy for the cost of making it.',
  },
  { item: 'By telephone: after a written request, you may be given a summary of your file.' },
  { item: 'By certified mail: you may ask in writing that a copy be sent to an address that you name.' },
  {
    paragraph:
      "Proper identification is a document such as a valid driver's license, a Social Security card or a military identification card. The agency must provide trained staff who explain your file, and a written explanation of any codes in it. You may bring one other person along.",
  },
  {
    paragraph: [
      { bold: 'San Francisco applicants:' },
      " Please also read that city's notice on the use of arrest and conviction records.",
    ],
  },
  {
    paragraph: [
      { bold: 'Los Angeles applicants:' },
      " Please also read that city's notice on the use of criminal history in hiring.",
    ],
  },
];
