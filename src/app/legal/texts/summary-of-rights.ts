// A draft that no lawyer has seen: the operator replaces it before publishing.
// "{name}" stands for that value of settings.json; ../document-text/blocks.ts lists the kinds of blocks.
import { Block } from '../document-text/blocks';

/**
 * Lays out a summary of federal credit reporting rights as one ordered list of blocks: a Spanish
 * notice, a title, the rights themselves, and a two-column table of the authorities to contact.
 * Order carries the meaning, since lead-ins ending in a colon introduce the blocks after them and
 * the last paragraph before the table ends in "contact:". Only {regulatorUrl} and
 * {regulatorAddress} come from the settings; the names of the authorities are fixed text, so a
 * change of regulator has to be made in both places.
 */
export const summaryOfRightsDocument: readonly Block[] = [
  {
    paragraph: [
      'Para obtener información en español, visite ',
      { link: '{regulatorUrl}', to: '{regulatorUrl}' },
      ' o escriba al Consumer Financial Protection Bureau, {regulatorAddress}.',
    ],
  },
  { paragraph: [{ bold: 'A Summary of Your Rights Under the Fair Credit Reporting Act' }] },
  {
    paragraph:
      'The Fair Credit Reporting Act is a federal law that aims to keep the files of consumer reporting agencies accurate, fair and private. Such agencies include credit bureaus and firms that report on criminal, driving, rental or medical history. Your main rights follow; the Consumer Financial Protection Bureau can tell you more.',
  },
  {
    item: [
      { bold: 'You must be told when your file is used against you.' },
      ' Whoever turns you down because of a report must say so, and tell you how to reach the agency that made it.',
    ],
  },
  {
    item: [
      { bold: 'You may see what is in your file.' },
      ' Ask the agency and prove who you are. It costs nothing if:',
    ],
  },
  { item: 'somebody has acted against you because of a report;', level: 2, mark: '°' },
  { item: 'your identity was stolen and you have placed a fraud alert;', level: 2, mark: '°' },
  { item: 'fraud has put wrong information into your file;', level: 2, mark: '°' },
  { item: 'you receive public assistance;', level: 2, mark: '°' },
  { item: 'you are out of work and expect to apply for a job soon.', level: 2, mark: '°' },
  {
    item: [
      'Everybody may also have one free disclosure a year from each nationwide agency. ',
      { bold: 'You may ask for your credit score.' },
      ' An agency that makes or distributes scores will give you yours, as a rule for a fee.',
    ],
  },
  {
    item: [
      { bold: 'You may dispute what is wrong or incomplete.' },
      ' The agency must look into your dispute, unless it is frivolous.',
    ],
  },
  {
    item: [
      { bold: 'Agencies must correct or remove what is wrong.' },
      ' The same goes for what they cannot verify. They may go on reporting what proves accurate.',
    ],
  },
  {
    item: [
      { bold: 'Outdated negative information may not be reported.' },
      ' The Act sets how long each kind may appear.',
    ],
  },
  {
    item: [
      { bold: 'Not everybody may see your file.' },
      ' An agency may give it only to those with a need that the Act recognizes, such as a lender, insurer, employer or landlord.',
    ],
  },
  {
    item: [
      { bold: 'An employer needs your consent.' },
      ' As a rule, no report goes to an employer unless you have agreed in writing.',
    ],
  },
  {
    item: [
      { bold: 'You may limit prescreened offers of credit and insurance.' },
      ' Each such offer must tell you how to get off the list that it came from.',
    ],
  },
  { item: 'The following right applies to nationwide consumer reporting agencies:' },
  {
    item: [
      { bold: 'YOU MAY PLACE A SECURITY FREEZE.' },
      ' The agency may then not release your credit report without your permission. This makes it harder to take out credit in your name, but can also delay your own applications.',
    ],
  },
  {
    item: 'Instead of a freeze you may place a fraud alert, free of charge. A business that sees it must check your identity before it grants new credit.',
    mark: '',
  },
  {
    item: 'You may sue for damages if an agency, or somebody who uses or supplies reports, violates the Act.',
    level: 2,
    mark: '°',
  },
  { item: 'Victims of identity theft and military personnel on active duty have further rights.', level: 2, mark: '°' },
  {
    paragraph: [
      {
        bold: "States may enforce the Act too, and many have their own laws that give you more rights. Your state's consumer protection office or attorney general can tell you about them. For your federal rights, contact:",
      },
    ],
  },
  { row: ['TYPE OF BUSINESS', 'CONTACT'] },
  {
    row: [
      '1. Large banks, savings associations and credit unions, and their affiliates',
      'Consumer Financial Protection Bureau',
    ],
  },
  {
    row: [
      '2. Affiliates of those that are not themselves banks or credit unions',
      'Federal Trade Commission, as well as the Bureau',
    ],
  },
  { row: ['3. Other national banks and federal savings associations', 'Office of the Comptroller of the Currency'] },
  { row: ['4. Other state banks that belong to the Federal Reserve System', 'Federal Reserve Board'] },
  { row: ['5. Other insured state banks and savings associations', 'Federal Deposit Insurance Corporation'] },
  { row: ['6. Other federal credit unions', 'National Credit Union Administration'] },
  { row: ['7. Air carriers', 'Department of Transportation'] },
  { row: ['8. Creditors under the Surface Transportation Board', 'Surface Transportation Board'] },
  { row: ['9. Creditors in the packing and stockyard trade', 'Department of Agriculture'] },
  { row: ['10. Small business investment companies', 'Small Business Administration'] },
  { row: ['11. Brokers and dealers in securities', 'Securities and Exchange Commission'] },
  { row: ['12. Lenders of the farm credit system', 'Farm Credit Administration'] },
  { row: ['13. Retailers, finance companies and all other creditors', 'Federal Trade Commission'] },
];
