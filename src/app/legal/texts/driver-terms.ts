// A draft that no lawyer has seen: the operator replaces it before publishing.
// "{name}" stands for that value of settings.json; ../document-text/blocks.ts lists the kinds of blocks.
import { Block } from '../document-text/blocks';

/**
 * Holds the driver's terms as a flat, ordered array in which each heading is followed by the
 * plain-string paragraphs of its section. The section numbers are typed into the headings, 1 to
 * 25, and nothing here computes them, so inserting or removing a section means renumbering all
 * later ones by hand. The notice in section 1 also sends the reader to "SECTION 20", mediation and
 * arbitration: a new section placed before it would make that 21, and the notice must follow.
 * Section 17 instead names the surviving sections by subject, which are now 18, 19, 20 and 22.
 * Only section 25 contains settings placeholders.
 */
export const driverTermsDocument: readonly Block[] = [
  { heading: '1. Acceptance of Terms' },
  {
    paragraph:
      'These Terms of Use are an agreement between you, the driver, and Nelvor Corp., which runs the Vendaro app and the services behind it. They apply whenever you apply to drive, look at offers or carry out a job.',
  },
  {
    paragraph:
      'By ticking the acceptance box or by using Vendaro as a driver, you accept these terms, the Driver Screening Policy and the Privacy Policy. If you do not accept them, do not take jobs. When the terms change, the app asks you to accept them again.',
  },
  {
    paragraph:
      'THESE TERMS REQUIRE THAT DISPUTES BE SETTLED BY MEDIATION AND INDIVIDUAL ARBITRATION, NOT IN COURT. PLEASE READ SECTION 20 BEFORE YOU ACCEPT.',
  },

  { heading: '2. Eligibility and Application' },
  {
    paragraph:
      "You must be at least 18 years old, hold a valid driver's license for the vehicle you use, and be allowed to work where you take jobs.",
  },
  {
    paragraph:
      'In your application you give your personal details, your mailing address and the details of your vehicle. All of it must be true, and you must keep it up to date.',
  },
  {
    paragraph:
      'Our support team reviews each application. After that we ask for your consent to a background check and a check of your driving record.',
  },
  {
    paragraph: 'You can take jobs only once we have approved you. We may decline an application for any lawful reason.',
  },

  { heading: '3. Bank Account' },
  {
    paragraph:
      'To be paid, you need a bank account in your own name or in that of your business. You allow us and our payment processor to pay your earnings into it.',
  },
  {
    paragraph:
      'Check your bank details carefully and tell us when they change. A payment may be late or fail if they are wrong.',
  },

  { heading: '4. Vehicle Information and Technology' },
  {
    paragraph:
      'You provide your own vehicle and, if you use one, your own trailer. Use only those that you have entered in the app, and keep their registration current.',
  },
  {
    paragraph:
      'You also provide a phone that can run the current version of the app, with a camera and a data plan. You bear their cost.',
  },
  {
    paragraph:
      'The app needs your position to offer you jobs and to show customers how their job is going. Keep location turned on and the app open while you carry out a job, and never handle the phone while you drive.',
  },

  { heading: '5. Insurance' },
  {
    paragraph:
      'You must carry the vehicle insurance that the law requires, and it must cover carrying goods for payment. A personal policy may not do so: ask your insurer.',
  },
  {
    paragraph:
      'Enter your insurance in the app and show proof of it when we ask. If it lapses or is canceled, tell us and take no jobs until you are insured again.',
  },
  {
    paragraph:
      'Report every accident, injury and loss during a job to us without delay, and help with the claim that follows.',
  },

  { heading: '6. Damage to the Vehicle, Maintenance and Repairs' },
  {
    paragraph:
      'Keep your vehicle safe, clean and fit for the loads that you accept. Fuel, maintenance and repairs are at your expense.',
  },
  {
    paragraph:
      'You decide whether a load can be carried safely, and you secure it. Nelvor Corp. does not pay for wear or for damage to your vehicle or equipment.',
  },

  { heading: '7. Passengers' },
  {
    paragraph: 'Vendaro is for carrying things, not people. Do not take customers or other passengers along on a job.',
  },
  { paragraph: 'A helper who is assigned to the job may ride with you, in a proper seat with a seat belt.' },

  { heading: '8. Interactions with Users' },
  {
    paragraph:
      'Treat customers, their neighbors and their property with care and respect. Enter a home or business only when you are invited, and only as far as the job needs.',
  },
  {
    paragraph:
      'Check the items at the pick-up against the order. Record added or rejected items and extra services in the app, so that the customer can confirm them.',
  },
  {
    paragraph:
      "Use a customer's details only for that customer's job. If you feel unsafe, leave and tell support; in an emergency call the emergency services first.",
  },
  { paragraph: 'Customers may rate your work after a job. Other customers can see your rating.' },

  { heading: '9. Communications' },
  {
    paragraph:
      'You agree that we may reach you by email, phone, text message, push notification and chat about your account, offers and jobs. Your carrier may charge for these.',
  },
  {
    paragraph:
      'You can opt out of promotional messages at any time. Messages that are needed for your account or for a job in progress will still be sent.',
  },

  { heading: '10. Your Information' },
  {
    paragraph:
      'Your information is whatever you give us or send through the app, including photos, signatures, messages and your position. You are responsible for it being accurate and lawful.',
  },
  {
    paragraph:
      'You allow us to use it to run Vendaro as the Privacy Policy describes. Customers see what they need to recognize you and follow their job.',
  },
  { paragraph: 'Keep your password to yourself, and let nobody else work under your account.' },

  { heading: '11. Promotions and Referral Programs' },
  {
    paragraph:
      'We may offer promotions or rewards for referrals, each under the conditions announced with it. We may change or end them for the future.',
  },
  { paragraph: 'A reward that was gained through false accounts or other misuse may be withheld or taken back.' },

  { heading: '12. Status as an Independent Contractor' },
  {
    paragraph:
      'You are an independent contractor. Nothing in these terms makes you an employee, partner or agent of Nelvor Corp.',
  },
  {
    paragraph:
      'You choose when you are available and which offers you accept. You are free to work for others, including our competitors.',
  },
  {
    paragraph:
      'You are responsible for your own taxes, permits and expenses. You cannot make promises or contracts in our name.',
  },

  { heading: '13. Payments' },
  {
    paragraph:
      'For each job that you complete you earn the amount shown for it in the app, and that of the extra services which the customer has confirmed and paid.',
  },
  {
    paragraph:
      "We collect the customer's payment on your behalf. Do not ask a customer for cash or any other payment outside the app.",
  },
  { paragraph: "Tips are the customer's choice, and are passed on to you." },
  {
    paragraph:
      'We may correct a payment that was made by mistake, or hold it while we look into a job that was not carried out as recorded. If you think that a payment is wrong, tell support.',
  },

  { heading: '14. Commission of Nelvor Corp.' },
  {
    paragraph:
      'For the use of Vendaro, Nelvor Corp. keeps a commission out of what the customer pays. It is taken before your earnings are paid out.',
  },
  {
    paragraph:
      'We may change the commission after telling you. A change does not affect jobs that you have already accepted.',
  },

  { heading: '15. License' },
  {
    paragraph:
      'While these terms are in force, you may install and use the app to find and carry out jobs. This right is personal, and cannot be sold or passed on.',
  },
  {
    paragraph:
      'The app, its name, its logos and its content belong to Nelvor Corp. or its licensors. Do not copy, alter or take them apart, except as the law allows.',
  },
  {
    paragraph:
      "Maps, address search and directions come from an outside map provider. When you use them, that provider's additional terms of service and its privacy policy apply too.",
  },

  { heading: '16. Driver Representations, Warranties and Safety Policies' },
  {
    paragraph:
      'You promise that you hold every license and permit that your work needs, and that you are fit to drive and to lift the loads you accept.',
  },
  {
    paragraph:
      "You will obey the traffic laws, stay within your vehicle's load limits, and never work under the influence of alcohol or drugs.",
  },
  {
    paragraph:
      'You will not carry illegal or hazardous goods. You will take waste only to a place that may lawfully accept it.',
  },
  {
    paragraph:
      "You will record each step of a job truthfully, and close it only with the customer's PIN, a signature or the proof that the app asks for. You will not discriminate against or harass anybody.",
  },

  { heading: '17. Term and Termination' },
  {
    paragraph:
      'These terms apply from your acceptance until you or we end them. You may end them at any time by closing your account, once your accepted jobs are finished or handed back.',
  },
  {
    paragraph:
      'We may suspend or close your account if you break these terms, no longer meet the Driver Screening Policy, or put others at risk.',
  },
  {
    paragraph:
      'What you have earned until then is still paid. The sections on indemnity, liability, disputes and confidentiality continue to apply.',
  },

  { heading: '18. Indemnity' },
  {
    paragraph:
      'You will defend Nelvor Corp. and its staff against claims by others that arise from your driving, your work or your breach of these terms or the law. You will repay the losses and reasonable legal costs that result.',
  },
  {
    paragraph:
      'We will tell you of such a claim promptly. You may not settle it in a way that binds us without our consent.',
  },

  { heading: '19. Limitation of Liability' },
  {
    paragraph:
      'VENDARO IS PROVIDED AS IT IS. WE DO NOT PROMISE THAT IT WILL ALWAYS BE AVAILABLE, OR THAT YOU WILL RECEIVE ANY NUMBER OF OFFERS OR AMOUNT OF EARNINGS.',
  },
  {
    paragraph:
      'AS FAR AS THE LAW ALLOWS, NELVOR CORP. IS NOT LIABLE FOR INDIRECT OR CONSEQUENTIAL LOSS, OR FOR WHAT CUSTOMERS DO. NOTHING HERE LIMITS A LIABILITY THAT THE LAW DOES NOT ALLOW TO BE LIMITED.',
  },

  { heading: '20. Mediation and Arbitration' },
  {
    paragraph:
      'If you have a dispute with us, first tell us in writing, so that we can try to settle it together. If that fails, both sides will try mediation with a neutral mediator.',
  },
  {
    paragraph:
      'A dispute that mediation does not settle is decided by one neutral arbitrator, whose decision is binding. YOU AND NELVOR CORP. GIVE UP THE RIGHT TO A TRIAL BY JUDGE OR JURY.',
  },
  { paragraph: 'Each side may bring claims only for itself, not for a class or group, as far as the law allows.' },
  {
    paragraph:
      'Either side may still go to a small claims court, or ask a court for urgent protection. You may always complain to a public authority.',
  },

  { heading: '21. Severability' },
  { paragraph: 'If a part of these terms cannot be enforced, that part is left out and the rest remains in force.' },

  { heading: '22. Confidentiality' },
  {
    paragraph:
      "Through Vendaro you learn things that are not public, such as customers' addresses, access instructions and orders. Use them only for the job, and pass them on only where the law requires it.",
  },
  {
    paragraph:
      'This duty continues after your account is closed. It does not cover what has become public through no fault of yours.',
  },

  { heading: '23. Governing Law' },
  {
    paragraph:
      'These terms are governed by federal law and by the law of the state in which Nelvor Corp. has its principal office. Rights that the law of your own state does not let you give up are not affected.',
  },

  { heading: '24. Assignment' },
  {
    paragraph:
      'You may not transfer these terms or your account to anybody else. Nelvor Corp. may transfer them to a company that takes over Vendaro.',
  },

  { heading: '25. Notices' },
  { paragraph: 'We send notices through the app, or to the email or mailing address in your profile.' },
  { paragraph: 'Send your notices to Nelvor Corp., {companyAddress}, or to our help center at {supportEmail}.' },
];
