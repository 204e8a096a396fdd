// A draft that no lawyer has seen: the operator replaces it before publishing.
// "{name}" stands for that value of settings.json; ../document-text/blocks.ts lists the kinds of blocks.
import { Block } from '../document-text/blocks';

export const disclosureDocument: readonly Block[] = [
  {
    paragraph: [
      { bold: 'Vendaro' },
      ' (the "Company") may obtain consumer reports about you from a consumer reporting agency, to decide whether you may drive with it. They may contain information on your identity, criminal history and driving record, and on your character, general reputation, personal characteristics and way of living.',
    ],
  },
  {
    paragraph:
      'You have the right to ask in writing whether a report was run, and for a copy of it. The reports are made by {screeningAgencyName}, {screeningAgencyAddress}, {screeningAgencyPhone}, {screeningAgencyUrl}, {screeningAgencyEmail}. This disclosure covers reports that are obtained now and for as long as you drive with the Company, as the law allows.',
  },
];
