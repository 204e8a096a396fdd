/** The background-check consent form: each document with the boxes that a driver ticks under it. All are samples. */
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
      incomplete. You will be told when a report was used against you.</p>
      <h3>What you may ask for</h3>
      <ul>
        <li>To see all that the agency holds about you.</li>
        <li>To have an entry checked again when you think that it is wrong.</li>
        <li>To have an entry removed that can't be confirmed or is too old to be reported.</li>
        <li>To learn who has received a report about you.</li>
      </ul>
      <h3>Whom to ask</h3>
      <table>
        <tr><th>Your question</th><th>Who answers it</th></tr>
        <tr><td>What does my report say?</td><td>The agency that made it</td></tr>
        <tr><td>Why was I not accepted?</td><td>Vendaro's support</td></tr>
        <tr><td>Were my rights respected?</td><td>The regulator</td></tr>
      </table>
      <p>The regulator explains these rights in full on
      <a href="https://regulator.vendaro.test/learnmore">its website</a>.</p>`,
    checkboxes: ['I have read the summary of my rights'],
  },
  {
    key: 'disclosure',
    title: 'Disclosure',
    copy_html: `<p>Vendaro may obtain a report about you for the purpose of working with you as a driver. It may cover
      your driving record and your criminal history.</p>
      <h3>What is looked at</h3>
      <ul>
        <li>Your name, your date of birth and the addresses at which you have lived.</li>
        <li>Your driver licence: its class, its state and whether it is valid.</li>
        <li>Accidents and traffic offences.</li>
        <li>Public records of criminal courts.</li>
      </ul>
      <h3>Who makes the report</h3>
      <p>A screening agency makes it from public records and from what you enter in the app. Vendaro uses it only to
      decide whether you may take jobs.</p>
      <p>You may ask the agency what kind of report was ordered and how far it reaches.</p>`,
    checkboxes: ['I have read the disclosure'],
  },
  {
    key: 'summary_of_state_rights',
    title: 'State rights',
    copy_html: `<p>Some states give you further rights, among them a free copy of every report. Which of them you have
      depends on where you live and work.</p>
      <h3>How to see your file</h3>
      <ul>
        <li>In person, at the agency's office during its opening hours.</li>
        <li>By mail, to an address that you name in writing.</li>
        <li>By telephone, once you have asked for it in writing.</li>
      </ul>
      <h3>Showing who you are</h3>
      <p>The agency opens your file only to you. It will ask for a document such as your driver licence, and will
      explain any entry that you don't understand.</p>
      <p>To get a copy of your report, tick the box for it in the list of consents. You don't have to.</p>`,
    checkboxes: ['I want to receive a copy of my Background Report', 'I have read the summary of my state rights'],
  },
  {
    key: 'authorization_of_background_investigation',
    title: 'Authorization of background investigation',
    copy_html: `<p>I allow Vendaro to obtain the reports that are described above, now and while I work as a driver.</p>
      <h3>Who may give information</h3>
      <p>I allow these to tell the screening agency what it asks about me:</p>
      <ul>
        <li>Offices that issue driver licences and register vehicles.</li>
        <li>Courts and the police.</li>
        <li>Insurers, and those for whom I have worked.</li>
      </ul>
      <h3>What I confirm</h3>
      <p>I have read the disclosure and the summaries of my rights. What I have entered about myself is true and
      complete.</p>
      <p>The signature that I draw in the app counts as one on paper, and a copy of this authorization counts as the
      original.</p>`,
    checkboxes: ['I authorize the background investigation'],
  },
];
