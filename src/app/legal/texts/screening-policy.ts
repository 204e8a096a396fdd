// A draft that no lawyer has seen: the operator replaces it before publishing.
// "{name}" stands for that value of settings.json; ../document-text/blocks.ts lists the kinds of blocks.
import { Block } from '../document-text/blocks';

/**
 * Holds the long form of the driver screening rules as a flat list of blocks, whose order is the
 * reading order. No block points to another: a heading covers what follows it up to the next
 * heading, and each list of disqualifiers belongs to the paragraph ending in a colon just above
 * it, so a list has to move together with that paragraph. The only value taken from the settings
 * is {screeningAgencyName}; the company names are typed into the text and do not follow the
 * settings. The disqualifiers, the seven-year limit, the yearly update and the two-year retention
 * are stated again in screening-process.ts.
 */
export const screeningPolicyDocument: readonly Block[] = [
  {
    paragraph:
      'This policy adds screening requirements to the Vendaro Terms of Use for drivers: every driver must pass a background and criminal check, and a check of the driving record.',
  },

  { heading: 'Authorization' },
  {
    paragraph:
      'Whenever a check is required, you complete and sign the authorization form of Nelvor Corp. No check is made without it, and you cannot take jobs until it is made.',
  },

  { heading: 'Confidentiality' },
  {
    paragraph:
      'What a screening shows is kept confidential. It is seen only by those who need it to decide whether you may drive, and is passed on only where the law requires it.',
  },

  { heading: 'Background and Criminal Checks', bold: true },
  {
    paragraph:
      '   Before your first job, {screeningAgencyName} checks your identity and criminal record for us. As far as the law allows, a conviction within the last seven years for any of the following disqualifies you:',
  },
  { line: '   •Violent crimes' },
  { line: '   •Sexual offenses' },
  { line: '   •Theft, fraud or damage to property' },
  { line: '   •Drug offenses' },
  { line: '   •Any other felony that bears on the safety of customers or their goods' },
  {
    paragraph:
      '   While you serve as a driver, you must tell us of every arrest and conviction without delay. We may repeat the check at any time, as the law allows.',
  },

  { heading: 'Driving Record and Motor Vehicle Report (MVR) Qualifications', bold: true },
  {
    paragraph:
      '   We also review your motor vehicle report, as the state that issued your license keeps it. Any of the following findings disqualifies you:',
  },
  { line: '   •Drivers under 18: any application, whatever the record shows' },
  { line: '   •Drivers of 18 and over: repeated moving violations or at-fault accidents' },
  { line: '   •All drivers: a license that is suspended, revoked or expired' },
  { line: '   •All drivers: driving under the influence of alcohol or drugs' },
  { line: '   •All drivers: reckless driving, or leaving the scene of an accident' },
  {
    paragraph:
      '   Your motor vehicle report is updated every year. You must meet these qualifications each time to go on taking jobs.',
  },
  {
    paragraph:
      '   We keep the screening records while you drive with Vendaro, and for two years after your last service.',
  },
];
