// A draft that no lawyer has seen: the operator replaces it before publishing.
// "{name}" stands for that value of settings.json; ../document-text/blocks.ts lists the kinds of blocks.
import { Block } from '../document-text/blocks';

/** The driver's sign-up shows this part by itself. */
export const privacyPreamble: readonly Block[] = [
  {
    paragraph: [
      'This policy tells you what data we collect, why we collect it and what we do with it. Please read it carefully. You can manage, access and rectify your information with Nelvor Corp. in the Vendaro app, or by logging in online at ',
      { link: '{websiteUrl}.', to: '{websiteUrl}' },
      ' Your use of the platform is also subject to the Terms of Use of your account.',
    ],
  },
];

/**
 * Builds the whole policy by spreading the preamble in first, so a change to the preamble reaches
 * both texts; it must stay declared above, because the spread runs while the module loads. Mixed
 * paragraphs are lists of runs whose spaces are part of the strings, hence the leading space after
 * a lead-in. Where a link ends a sentence, its full stop is in the shown text but not in the
 * target: "{websiteUrl}." opens "{websiteUrl}". List entries are sibling blocks that belong
 * together only by adjacency; level 2 marks the two sub-lists under "sold or disclosed", and the
 * empty mark sets their joining "and" apart.
 */
export const privacyPolicyDocument: readonly Block[] = [
  ...privacyPreamble,

  { heading: 'Who is Nelvor Corp.?' },
  {
    paragraph:
      'Nelvor Corp. runs the Vendaro marketplace, a peer-to-peer delivery network. It matches people who need items hauled, delivered or disposed of with people who offer their vehicles to do it.',
  },

  { heading: 'Why do we have a data privacy policy?' },
  {
    paragraph:
      'You trust us with your address, your belongings and your payments. This policy sets out the rules that we follow when we collect, use, share and keep your data.',
  },
  {
    paragraph:
      'It covers our web site, our messages to you, the Vendaro app and our advertising. Some information is needed to provide our services: without an address, for example, no driver can come.',
  },

  { heading: 'What does this policy cover?' },
  { paragraph: 'It applies to customers, to drivers, and to those who apply to become drivers.' },
  {
    paragraph:
      'It does not apply to other companies, advertisers, retailers or persons that we do not control. Their own policies govern what you give them.',
  },

  { heading: 'What is personal data?' },
  {
    paragraph:
      'Personal data is any information that identifies you or can be linked to you, such as your name, your phone number, your photo or your position.',
  },

  { heading: 'Who is responsible for processing your data?' },
  {
    paragraph:
      'Nelvor Corp., {companyAddress}, decides why and how your personal data is processed, and is responsible for it.',
  },

  { heading: 'Why do we process your data?' },
  {
    paragraph:
      'We use it to run and improve Vendaro: to price jobs, offer them to drivers, show their progress, take payments and give support.',
  },
  {
    paragraph:
      'We also use it to keep Vendaro safe: to verify who you are, to screen drivers, and to prevent fraud and misuse.',
  },
  { paragraph: 'If we ask for data for another purpose, we tell you that purpose when you submit it.' },

  { heading: 'What kind of information do we collect?' },
  {
    paragraph: 'We collect what you enter, what others enter about a job with you, and what arises as you use Vendaro.',
  },
  {
    paragraph: [
      { leadIn: 'Information about you.' },
      ' This is your name, email address, phone number, gender, password and photo, the addresses that you save, and your chat messages. If you claim a rebate, we also collect the bank account that it is paid into.',
    ],
  },
  {
    paragraph: [
      { leadIn: 'Driver information.' },
      ' From drivers we also collect the date of birth, Social Security number, licenses and signature, the details of vehicle, registration and insurance, and the results of screening.',
    ],
  },
  {
    paragraph: [
      { leadIn: 'Ratings and feedback.' },
      ' We keep the ratings and comments that are given after a job, and what you tell support.',
    ],
  },
  {
    paragraph: [
      { leadIn: 'Purchase information.' },
      ' We keep your orders with their items, photos, receipts, prices and tips, your billing address, and the signature or photo that proves a delivery.',
    ],
  },
  {
    paragraph:
      'Card payments are processed by our payment processor. Where it moves personal data from the European Union to the United States, it must do so under the EU-US Privacy Shield framework or the rules that take its place.',
  },
  {
    paragraph: [
      { leadIn: 'Communications.' },
      ' We contact you by email, telephone and text message about your account and your jobs, and may send you offers. You can opt out of promotional mail at any time.',
    ],
  },
  { paragraph: 'We comply with the U.S. CAN-SPAM Act: our promotional mail says who sent it and how to stop it.' },

  { heading: 'When and how do we collect data?' },
  {
    paragraph:
      'We collect data when you sign up, post or carry out a job, or write to us. Some is collected automatically, in these ways.',
  },
  {
    paragraph: [
      { leadIn: 'Log files.' },
      ' Our servers record requests, with their time and the internet address that they came from.',
    ],
  },
  {
    paragraph: [
      { leadIn: 'Cookies.' },
      " Our web site may store small files in your browser to recognize it; you can refuse them there. The app keeps your sign-in in your phone's secure storage instead.",
    ],
  },
  {
    paragraph: [
      { leadIn: 'Web beacons.' },
      ' Our emails and web pages may hold tiny images that tell us whether they were opened.',
    ],
  },
  {
    paragraph: [
      { leadIn: 'Mobile analytics.' },
      ' The app may send us a report when it fails, so that we can find and mend the fault.',
    ],
  },
  {
    paragraph: [
      { leadIn: 'Mobile device information.' },
      ' We receive the kind of your phone, its operating system, an identifier of the device and the version of the app.',
    ],
  },
  {
    paragraph: [
      { leadIn: 'Online survey data.' },
      ' If you choose to answer a survey, we keep your answers and use them to improve our services.',
    ],
  },
  {
    paragraph: [
      { leadIn: 'Geo-location information.' },
      " The app records a driver's position from the driver's login on, while the app is open, to offer jobs and show their progress. A customer's position is used to find an address and to show the map. You can withdraw the permission in your phone's settings.",
    ],
  },
  {
    paragraph: [
      { leadIn: 'Push notifications.' },
      " If you allow them, we keep a token of your phone, so that we can tell you of jobs and messages. You can turn them off in your phone's settings.",
    ],
  },

  { heading: 'Accessing, rectifying or opposing the processing of your data' },
  {
    paragraph: [
      'You may ask to see your personal data, to have it corrected or deleted, or object to its processing. Send a written request with your name and what you ask for to Nelvor Corp., {companyAddress}, or by email to ',
      { link: '{supportEmail}.', to: 'mailto:{supportEmail}' },
    ],
  },
  {
    paragraph: [
      'You can see and change most of your information in your profile in the app. If something else is wrong, tell us: we will correct or delete it ',
      { underlined: 'unless we must keep it for legal or business reasons' },
      ', and will tell you if so.',
    ],
  },

  { heading: 'Choice and opting out' },
  {
    paragraph:
      "You can stop promotional messages by following the instructions in them, in the app's settings, or at {websiteUrl}. Messages that are needed for your account or your jobs will still be sent.",
  },

  { heading: 'Data retention' },
  {
    paragraph:
      'We keep your data while you have an account. After that we keep only what we need to meet legal duties, settle disputes and prevent fraud, and only for as long as we need it.',
  },

  { heading: 'What is shared between customers and drivers?' },
  {
    paragraph: [
      { leadIn: 'Customer information shared with the driver.' },
      ' The driver sees the addresses and contacts of the job, its items, photos and notes, and your messages. Your name and photo are shown as your settings in the app allow.',
    ],
  },
  {
    paragraph: [
      { leadIn: 'Driver information shared with the customer.' },
      " The customer sees the driver's name, photo, rating, vehicle and messages, and the driver's position during the job.",
    ],
  },
  {
    paragraph:
      "Customers and drivers write to each other in the app's chat. Apart from a contact number that is entered for a job, we do not pass on real phone numbers without your consent, which you can give in your settings or to have a lost item returned.",
  },

  { heading: 'Is your data transferred to third parties?' },
  {
    paragraph:
      'We give data to companies that work for us, such as those that host our servers, process payments, send messages, provide maps and screen drivers.',
  },
  {
    paragraph:
      'They receive only what they need for their task. Some of them may process it in another state or country.',
  },
  {
    paragraph: [
      'We choose these companies with care and bind them by contract. Our payment processor must comply with the security rules for card payments, and explains its handling of your data at ',
      { link: '{paymentPrivacyUrl}', to: '{paymentPrivacyUrl}' },
    ],
  },
  {
    paragraph:
      'Every company that we contract must protect your data at least as well as this policy does, and may not use it for its own ends.',
  },
  { paragraph: 'We remain responsible for the data that others process on our behalf.' },

  { heading: 'What information do we share with outside service providers?' },
  {
    paragraph: 'We share personal data outside Nelvor Corp. only as this policy describes. The following also applies.',
  },

  { subheading: '   (a) With your consent' },
  {
    paragraph:
      'We share your data for other purposes when you ask us to or agree to it, for example for a rebate. You can withdraw your consent for the future.',
  },

  { subheading: '   (b) As part of a reorganization' },
  {
    paragraph:
      'If Nelvor Corp. is merged, sold or reorganized, your data may pass to its successor. We will tell you before another policy applies to it.',
  },

  { subheading: '   (c) Age restrictions' },
  {
    paragraph:
      'Our services are not aimed at anyone under 18, and we do not knowingly collect or share their data. If we learn that we hold some, we delete it.',
  },

  { heading: 'Security of your personal data' },
  {
    paragraph:
      'We protect your data by technical and organizational measures. It is encrypted on its way between the app and our servers, and only staff who need it may see it.',
  },
  {
    paragraph:
      'Keep your password confidential, and use it nowhere else. If you think that somebody knows it, change it and tell us.',
  },
  {
    paragraph:
      'No transmission over the internet is completely secure, so we cannot guarantee that data will never be seen by others.',
  },

  { heading: 'Compliance and cooperation with regulatory authorities' },
  {
    paragraph:
      'We regularly review whether we keep to this policy. When we receive a formal written complaint, we contact its sender to follow it up. We work with the regulatory authorities on complaints that we cannot resolve with you.',
  },

  { heading: 'For California residents' },
  {
    paragraph:
      'This section adds details on the personal information that we collect about California consumers, and on their rights under the California Consumer Privacy Act.',
  },
  { paragraph: 'In the last twelve months we have collected these categories of personal information:' },
  { item: 'Identifiers, such as name, addresses, phone number and, of drivers, license and Social Security numbers' },
  { item: 'Payment details and records of orders' },
  { item: 'Records of the use of our app and web site' },
  { item: 'Location data' },
  { item: 'Photos and signatures' },
  { item: 'Of drivers: vehicle, insurance and screening information' },
  { separator: true },
  {
    paragraph:
      'This information comes from you, from your phone, from the other people in a job, from retailers whose orders we deliver, and from the agency that screens drivers.',
  },
  {
    paragraph:
      'We collect it to provide and improve our services, to take payments, to verify identities, to prevent fraud and to meet legal duties.',
  },
  {
    paragraph:
      'Its recipients are the other people in your job, our service providers and, where the law requires it, public authorities. In the preceding twelve months we have shared these categories with them:',
  },
  { item: 'Identifiers' },
  { item: 'Payment details and records of orders' },
  { item: 'Location data' },
  { item: 'Photos and signatures' },
  { item: 'Of drivers: vehicle, insurance and screening information' },
  { separator: true },
  {
    paragraph:
      'We do not sell personal information. Outside parties may use cookies on our web site to serve advertising.',
  },
  {
    paragraph:
      'The act gives you the right to know what we hold about you, to have it deleted, and not to be treated worse for using these rights.',
  },
  {
    paragraph: [
      'California consumers can make a request by writing to ',
      { link: '{supportEmail}.', to: 'mailto:{supportEmail}' },
      ' We verify it by comparing what you tell us with your account. An authorized agent may make it for you, with your written permission.',
    ],
  },
  { paragraph: [{ leadIn: 'Right to know.' }, ' You may ask us to tell you, for the past twelve months:'] },
  { item: 'The categories of personal information that we collected about you.' },
  { item: 'The categories of sources that it came from.' },
  { item: 'Our purpose in collecting it.' },
  { item: 'The categories of recipients with whom we shared it.' },
  { item: 'If we sold or disclosed it, two separate lists, which show:' },
  { item: 'sales, with the categories that each kind of recipient bought;', level: 2 },
  { item: 'and', level: 2, mark: '' },
  { item: 'disclosures for a business purpose, with the categories that each kind of recipient received.', level: 2 },
  { item: 'The specific pieces of personal information that we collected about you (a data portability request).' },
  {
    paragraph: [
      { leadIn: 'Right to delete.' },
      ' You may ask us to delete the personal information that we collected from you. We may refuse where we or our service providers need it to:',
    ],
  },
  { numbered: 'Complete the transaction, or provide the service that you asked for.' },
  { numbered: 'Detect security incidents, and protect against fraud.' },
  { numbered: 'Find and repair errors in our products.' },
  { numbered: 'Exercise free speech, or let another person do so.' },
  { numbered: 'Comply with the California Electronic Communications Privacy Act.' },
  { numbered: 'Carry out research in the public interest, to which you have agreed.' },
  { numbered: 'Use it internally in ways that you can reasonably expect.' },
  { numbered: 'Comply with a legal obligation.' },
  { numbered: 'Make other lawful internal uses that fit the context in which you gave it.' },
  {
    paragraph: [
      { leadIn: 'Deletion process.' },
      ' Once we have verified your request, we delete your information and tell our service providers to do the same, unless an exception applies. We tell you what was done.',
    ],
  },
  {
    paragraph: [
      { leadIn: 'Disclosure rights.' },
      ' You may ask whether we have given your personal information to others for their own direct marketing, and if so, to whom.',
    ],
  },
  {
    paragraph: [
      { leadIn: 'Non-discrimination.' },
      ' We will not discriminate against you for using your rights. ',
      { bold: 'Unless the act allows it, we will not:' },
    ],
  },
  { item: 'Deny you goods or services.' },
  { item: 'Charge you other prices or rates.' },
  { item: 'Give you another level or quality of service.' },
  { item: 'Suggest that you may get another price or another level of service.' },
  {
    paragraph:
      'We may offer financial incentives that the act allows. We would explain their terms first, and you could join or leave as you choose.',
  },
  {
    paragraph: [
      { leadIn: 'Exercising your California privacy rights.' },
      ' To use these rights, send your request to ',
      { link: '{supportEmail}.', to: 'mailto:{supportEmail}' },
      ' You can also reach us through ',
      { link: '{websiteUrl}.', to: '{websiteUrl}' },
    ],
  },
  {
    paragraph:
      'Only you, or a person whom you have authorized, may make a request about your information. You may make a request to know at most twice in twelve months. A request must:',
  },
  { item: 'Give enough information for us to verify that you are that person, or act for them.' },
  { item: 'Describe what you ask for clearly enough for us to answer it.' },
  { paragraph: 'We cannot answer a request if we cannot verify who made it, or that they may do so.' },
  {
    paragraph: [
      { leadIn: 'Response timing and format.' },
      ' We confirm your request within 10 days, and answer it in full within 45 days. If we need longer, we tell you why in writing.',
    ],
  },
  {
    paragraph:
      'We send our answer by email or by mail, as you prefer, in a form that you can easily use and pass on. If we refuse a request, we give the reason.',
  },
  {
    paragraph:
      'We charge no fee unless a request is excessive, repetitive or plainly unfounded. In that case we tell you the cost first.',
  },

  { heading: 'Disclosure for legal reasons' },
  {
    paragraph: [
      'We share personal information when we believe in good faith that it is needed to comply with a law, a ',
      { link: 'legal process or enforceable governmental request;', to: '{legalProcessUrl}' },
      ' to enforce our terms; to detect or prevent fraud and security problems; or to protect the rights, property or safety of our users, of the public or of Nelvor Corp.',
    ],
  },

  { heading: 'Changes to this privacy policy' },
  {
    paragraph:
      'We may change this policy. The current version can always be read in the app, and we will tell you of changes that matter before they apply.',
  },

  { heading: 'Dispute resolution' },
  {
    paragraph: [
      'If you have a privacy concern that we have not resolved, you can take it to our dispute-resolution provider, using the form at ',
      { link: '{disputeFormUrl}.', to: '{disputeFormUrl}' },
    ],
  },

  { heading: 'Questions' },
  {
    paragraph: [
      'If you have a question about this policy or your data, write to ',
      { link: '{supportEmail}', to: 'mailto:{supportEmail}' },
      ' and we will be glad to help.',
    ],
  },
];
