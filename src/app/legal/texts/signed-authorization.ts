// A draft that no lawyer has seen: the operator replaces it before publishing.
// "{name}" stands for that value of settings.json; ../document-text/blocks.ts lists the kinds of blocks.
import { Block } from '../document-text/blocks';

/** What a driver signs for the background check. */
export const signedAuthorization: readonly Block[] = [
  {
    paragraph: [
      'I authorize Nelvor Corp. (the “Company”) to obtain consumer reports and investigative consumer reports about me for the whole term of my contract, through {screeningAgencyName}, {screeningAgencyAddress}, telephone {screeningAgencyPhone}, whose privacy policy is at ',
      { link: '{screeningAgencyUrl}.', to: '{screeningAgencyUrl}' },
      ' A fax, an electronic or a photographic copy of this authorization is as valid as the original.',
    ],
  },
];

/** Shown below it to drivers who live in these states. All but the first stand beside a box. */
export const stateNoticeTexts = {
  newYork: [
    { paragraph: 'By signing, you acknowledge that you have received Article 23-A of the New York Correction Law.' },
  ],
  minnesotaAndOklahoma: [
    { paragraph: 'Check this box to receive a free copy of a consumer report, if the Company obtains one.' },
  ],
  california: [
    {
      paragraph:
        'By signing, you acknowledge that you have received California’s notice on background investigations. Check this box to receive a free copy of an investigative consumer report or consumer credit report whenever California law gives you that right.',
    },
  ],
  washington: [
    {
      paragraph:
        'You have the right to ask {screeningAgencyName} for a written summary of your rights and remedies under Washington’s credit reporting act.',
    },
  ],
  newYorkAndMaine: [
    {
      paragraph:
        'You have the right to inspect any investigative consumer report about you at {screeningAgencyName}, and to receive a copy of it. Within 5 days of your request, the Company will give you the name, address and telephone number of the agency’s nearest unit.',
    },
  ],
} satisfies Record<string, readonly Block[]>;
