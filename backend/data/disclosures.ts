/** The background-check consent form: each document with the boxes that a driver ticks under it. */
export const disclosures = [
  {
    key: 'welcome',
    title: 'Welcome',
    copy_html: `<p>Before you can take jobs, a background check is made. The next pages tell you what is checked and
      what your rights are. Please make sure that your name is written as on your driver licence.</p>`,
    checkboxes: ['I do not have a middle name', 'My name is written as on my driver licence'],
  },
  {
    key: 'summary_of_rights',
    title: 'Summary of your rights',
    copy_html: `<p>You may ask for a copy of your report, and for a correction of anything in it that is wrong or
      incomplete. You will be told when a report was used against you.</p>`,
    checkboxes: ['I have read the summary of my rights'],
  },
  {
    key: 'disclosure',
    title: 'Disclosure',
    copy_html: `<p>Vendaro may obtain a report about you for the purpose of working with you as a driver. It may cover
      your driving record and your criminal history.</p>`,
    checkboxes: ['I have read the disclosure'],
  },
  {
    key: 'summary_of_state_rights',
    title: 'State rights',
    copy_html: '<p>Some states give you further rights, among them a free copy of every report.</p>',
    checkboxes: ['I want to receive a copy of my Background Report', 'I have read the summary of my state rights'],
  },
  {
    key: 'authorization_of_background_investigation',
    title: 'Authorization of background investigation',
    copy_html:
      '<p>I allow Vendaro to obtain the reports that are described above, now and while I work as a driver.</p>',
    checkboxes: ['I authorize the background investigation'],
  },
];
