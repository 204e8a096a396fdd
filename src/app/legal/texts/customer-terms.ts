// A draft that no lawyer has seen: the operator replaces it before publishing.
// "{name}" stands for that value of settings.json; ../document-text/blocks.ts lists the kinds of blocks.
// The sign-up form (access/sigh-up-page) quotes the first sentence: change it there too.
import { Block } from '../document-text/blocks';

/**
 * Holds the customer's terms as plain data: a flat array in reading order, where a heading block
 * opens a section and the paragraphs after it belong to it only by position. Moving a block
 * therefore moves its text into another section. Each paragraph is a single string, with no bold
 * or link runs, and braces mark the settings values for support address, web site and company
 * address. Sections refer to each other by subject, not number: the opening notice names the one
 * on mediation and arbitration, and "Term and Termination" names indemnity, liability and
 * disputes, so renaming or removing those means rewording these sentences.
 */
export const customerTermsDocument: readonly Block[] = [
  { heading: 'Acceptance of Terms' },
  {
    paragraph:
      'These Terms of Use (“Terms”) constitute a legally binding agreement (the “Agreement”) between you, as a “Customer” and Nelvor Corporation (“Nelvor”), governing your use of the “Vendaro®” application, website and technology platform (collectively “Vendaro®”).',
  },
  {
    paragraph:
      'By creating an account, signing in or posting a job, you accept these terms and confirm that you have read the Privacy Policy. If you do not accept them, do not use Vendaro.',
  },
  {
    paragraph:
      'THESE TERMS REQUIRE THAT DISPUTES BE SETTLED BY MEDIATION AND INDIVIDUAL ARBITRATION, NOT IN COURT. PLEASE READ THE SECTION ON MEDIATION AND ARBITRATION BEFORE YOU ACCEPT.',
  },

  { heading: 'The Vendaro Service' },
  {
    paragraph:
      'Vendaro is a marketplace. It brings people who need something delivered or taken away together with independent drivers who have a vehicle to do it.',
  },
  {
    paragraph:
      'For a collection of junk or construction debris, put the bags and items that you listed at the curb, where a truck can reach them, before your time window begins. The driver takes them away for disposal.',
  },
  {
    paragraph:
      'For a delivery, the driver brings your items from the door of the pick-up address to the door of the drop-off address. Further work, such as carrying upstairs, is an extra service.',
  },
  {
    paragraph:
      'Your order is confirmed once you have accepted its price and paid. Check first that it lists every item and service, since only those are covered. If something is wrong, write to {supportEmail}.',
  },
  {
    paragraph:
      'Your job is offered to drivers, and the app shows you who has accepted it. It is your choice whether to hand your items to that driver: if you would rather not, tell support before the pick-up.',
  },
  {
    paragraph:
      'Before drivers take jobs, we review their license, vehicle and insurance details and have their background and driving record checked. Such checks cannot tell how a person will act in future.',
  },
  {
    paragraph:
      'NELVOR CORP. IS NOT A CARRIER, A MOVER OR A WASTE HAULER. THE DRIVERS WHO DO THIS WORK ARE INDEPENDENT CONTRACTORS, NOT OUR EMPLOYEES.',
  },

  { heading: 'Changes to the Agreement' },
  {
    paragraph:
      'We may change these terms. The current version can always be read in the app, and we will tell you of changes that matter.',
  },
  {
    paragraph:
      'If you go on using Vendaro after a change, you accept it. A job that you have already paid for stays under the terms that applied when you paid.',
  },

  { heading: 'Age Limit and Eligibility' },
  { paragraph: 'You must be at least 18 years old and able to make a binding contract.' },
  {
    paragraph:
      'You need an account with your true name, email address and phone number. Keep your password to yourself: you are responsible for what is done under your account.',
  },
  {
    paragraph:
      'If you use Vendaro for a business, you confirm that you may bind it to these terms. You may not open a new account after we have closed yours.',
  },

  { heading: 'Charges' },
  {
    paragraph:
      'You pay the price shown before you pay. It depends on what you told us about the job, such as the items, the addresses and the type of service.',
  },
  {
    paragraph:
      'If items or services are added during the job, the app asks you to confirm them and shows any further charge first. All charges are paid by card through the app. Send questions about a charge to {supportEmail}.',
  },

  { heading: 'Refunds and Other Payment Terms' },
  {
    paragraph:
      'Payments for completed jobs are not refunded, unless the law requires it or we agree to it. If a job was canceled or not carried out as ordered, ask support for a refund.',
  },
  {
    paragraph:
      'Credits and discounts apply only under the conditions given with them. They have no cash value and cannot be passed on.',
  },
  {
    paragraph:
      'When you enter a card, you confirm that you may use it and allow us to charge it for your orders. Your bank may show a temporary hold while a payment is authorized.',
  },
  { paragraph: 'Tips are voluntary. You can add one in the app after the job, and it goes to your driver.' },
  {
    paragraph:
      "If your items damage or soil a driver's vehicle because you described or packed them wrongly, you may be charged the reasonable cost of repair or cleaning. We will tell you the reason and the amount first.",
    spaced: true,
  },
  {
    paragraph:
      'Time windows and arrival times are estimates. Traffic, weather and earlier jobs can make a driver early or late.',
  },
  {
    paragraph:
      'A driver may be unable to complete a job, for example when an item is unsafe, does not fit or cannot be reached. We will then contact you about a new time or a cancellation.',
  },
  {
    paragraph:
      'If nobody takes your items at the drop-off and you cannot be reached, you may be charged an abandonment fee for returning, storing or disposing of them. We will tell you its amount before we charge it.',
  },
  {
    paragraph:
      'To use Vendaro you need a suitable phone, an internet connection and the current version of the app. You bear their cost.',
  },

  { heading: 'Insurance of Deliveries' },
  {
    paragraph:
      'Drivers must carry the vehicle insurance that the law requires. That insurance does not necessarily cover your items.',
  },
  {
    paragraph:
      'Any cover that we arrange for a delivery is subject to the limits and exclusions of its policy. Support can tell you what applies before you order.',
  },
  {
    paragraph:
      'No cover applies to items that are not listed in your order, to prohibited items, or to things that you hand over for disposal.',
  },
  {
    paragraph:
      'Look at your items before you give the driver your PIN or signature. Report loss or damage to support without delay, with photos and proof of the value.',
  },
  { paragraph: 'You are responsible for packing fragile things, and for insuring valuable ones yourself.' },

  { heading: 'Prohibited Uses' },
  { paragraph: 'You may not use Vendaro to send or dispose of any of the following:', spaced: true },
  { paragraph: 'People or animals.', spaced: true },
  { paragraph: 'Illegal drugs, stolen goods, or anything else that it is unlawful to own or carry.', spaced: true },
  { paragraph: 'Firearms, ammunition, fireworks or explosives.', spaced: true },
  { paragraph: 'Hazardous materials, such as fuel, asbestos, chemicals or wet paint.', spaced: true },
  { paragraph: 'Medical waste, or human or animal remains.', spaced: true },
  { paragraph: 'Cash, securities, or things that cannot be replaced.', spaced: true },
  { paragraph: 'The full list is on the Prohibited Uses page at {websiteUrl}.', spaced: true },

  { heading: 'Communications from Nelvor Corp.' },
  {
    paragraph:
      'You agree that we and your driver may reach you by email, phone, text message, push notification and chat about your account and your jobs.',
    spaced: true,
  },
  {
    paragraph:
      'We send a text message with a code to confirm your phone number. Your carrier may charge for messages and data.',
    spaced: true,
  },
  {
    paragraph:
      'We may also send news and offers. You can opt out of these at any time, and need not accept them to use Vendaro.',
    spaced: true,
  },
  {
    paragraph:
      'Messages that are needed for your account or for a job in progress are sent for as long as you have an account.',
    spaced: true,
  },

  { heading: 'Your Information' },
  {
    paragraph:
      'Your information is whatever you give us or send through the app, including addresses, photos, messages and ratings. You are responsible for it being accurate and lawful. You allow us to use it to run Vendaro as the Privacy Policy describes.',
  },

  { heading: 'Promotions and Referral Programs' },
  {
    paragraph:
      'We may offer discount codes, rebates or rewards for referrals, each under the conditions announced with it. We may change or end them for the future.',
  },
  {
    paragraph:
      'Codes may not be sold or copied. A benefit that was gained through false accounts or other misuse may be withheld or taken back.',
  },

  { heading: 'Restricted Activities' },
  { paragraph: 'When you use Vendaro, you must not do any of the following:' },
  { paragraph: 'Break the law, or ask a driver to break it.' },
  { paragraph: "Pretend to be somebody else, or use another person's account or card without permission." },
  { paragraph: 'Give false details about a job, or send away things that you have no right to.' },
  { paragraph: 'Threaten, harass or discriminate against a driver or anybody else.' },
  { paragraph: 'Arrange or pay for a Vendaro job outside the app to avoid its charges.' },
  { paragraph: 'Disturb the service, spread harmful software, or try to reach data that is not yours.' },
  { paragraph: 'Copy, resell or take apart the app, or collect data from it by automated means.' },

  { heading: 'Intellectual Property' },
  {
    paragraph:
      'The app, the name Vendaro, its logos and its content belong to Nelvor Corp. or its licensors. You may use the app for your own jobs while these terms are in force. You receive no other right in it.',
  },

  { heading: 'Term and Termination' },
  {
    paragraph:
      'These terms apply until you or we end them. You may do so at any time by deleting your account, and we may suspend or close it if you break these terms or put others at risk. Charges that are due remain due, and the sections on indemnity, liability and disputes continue to apply.',
  },

  { heading: 'Disclaimers' },
  { paragraph: 'The following applies as far as the law allows.' },
  { paragraph: 'Vendaro is provided as it is and as it is available, without any express or implied warranty.' },
  { paragraph: 'We do not promise that the app will always work, or be free of errors.' },
  { paragraph: 'We do not promise that a driver will be available for your job, or in your area.' },
  { paragraph: 'We do not control how drivers do their work, and do not answer for their conduct.' },
  { paragraph: 'Screening relies on records kept by others, which may be incomplete or out of date.' },
  { paragraph: 'Ratings and reviews are the opinions of those who gave them.' },
  { paragraph: "Maps, routes and the driver's position may be inaccurate or delayed." },
  { paragraph: 'We do not check the quality or condition of goods that you buy from a store or from another person.' },
  { paragraph: 'We are not responsible for items or services that are not listed in your order.' },
  { paragraph: 'Things that were collected for disposal or donation cannot be returned.' },
  {
    paragraph:
      'We are not responsible for what others do with details that you give them yourself, such as a gate code or your PIN.',
  },
  { paragraph: 'We do not answer for web sites and services of others that the app links to.' },
  {
    paragraph:
      'We are not responsible for delays or failures caused by events beyond our control, such as storms, road closures or network outages.',
  },

  { heading: 'State and Local Disclosures' },
  {
    paragraph:
      'Some states and cities give consumers further rights, or have their own rules for carrying goods and disposing of waste. Where those apply to you, they come before these terms. Vendaro is not available in every state.',
  },

  { heading: 'Indemnity' },
  {
    paragraph:
      'You will defend Nelvor Corp. and its staff against claims by others that arise from your items or from your breach of these terms or the law. You will repay the losses and reasonable legal costs that result.',
  },

  { heading: 'Limitation of Liability' },
  {
    paragraph:
      'AS FAR AS THE LAW ALLOWS, NELVOR CORP. IS NOT LIABLE FOR INDIRECT OR CONSEQUENTIAL LOSS, SUCH AS LOST PROFIT OR LOST TIME, THAT ARISES FROM YOUR USE OF VENDARO.',
  },
  {
    paragraph:
      'Nothing in these terms limits a liability that the law does not allow to be limited. Some states do not allow certain exclusions, so they may not all apply to you.',
  },

  { heading: 'Mediation and Arbitration' },
  {
    paragraph:
      'If you have a dispute with us, first tell us in writing what happened and what you ask for, so that we can try to settle it together.',
  },
  { paragraph: 'If that fails, both sides will try mediation with a neutral mediator on whom they agree.' },
  {
    paragraph:
      'A dispute that mediation does not settle is decided by one neutral arbitrator, whose decision is binding and can be enforced in court.',
  },
  {
    paragraph:
      'YOU AND NELVOR CORP. GIVE UP THE RIGHT TO A TRIAL BY JUDGE OR JURY. Each side may bring claims only for itself, not for a class or group, as far as the law allows.',
  },
  {
    paragraph:
      'The hearing is held near your home, or by phone or video. The arbitrator decides who bears the costs, within what the law allows.',
  },
  {
    paragraph:
      'Either side may still go to a small claims court, or ask a court for urgent protection. You may always complain to a public authority.',
  },

  { heading: 'Severability' },
  { paragraph: 'If a part of these terms cannot be enforced, that part is left out and the rest remains in force.' },

  { heading: 'Confidentiality' },
  {
    paragraph:
      'Through Vendaro you may learn things about drivers or about us that are not public. Use them only for your job, and pass them on only where the law requires it.',
  },

  { heading: 'Governing Law' },
  {
    paragraph:
      'These terms are governed by federal law and by the law of the state in which Nelvor Corp. has its principal office. Rights that the law of your own state does not let you give up are not affected.',
  },

  { heading: 'Assignment' },
  {
    paragraph:
      'You may not transfer these terms or your account to anybody else. Nelvor Corp. may transfer them to a company that takes over Vendaro.',
  },

  { heading: 'Notices' },
  {
    paragraph:
      'We send notices through the app, or to the email address in your profile. Send yours to Nelvor Corp., {companyAddress}, or to our help center at {supportEmail}.',
  },

  { heading: 'Other Provisions' },
  {
    paragraph:
      "Maps, address search and directions come from an outside map provider. When you use them, that provider's additional terms of service and its privacy policy apply too.",
  },
  {
    paragraph:
      'These terms are the whole agreement between you and us about Vendaro. If we do not enforce a right at once, we do not give it up. Send questions about these terms to {supportEmail}.',
  },
];
