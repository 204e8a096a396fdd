/*
 * Checks the app's legal texts against the test settings, then the grouping of items and the
 * cutting of excerpts on small made-up documents. The real texts go through the same layOut that
 * draws them, so a misspelt setting shows up here.
 */
import settings from '../../../../settings.json';
import { authorizationDocument } from '../texts/authorization';
import { customerTermsDocument } from '../texts/customer-terms';
import { disclosureDocument } from '../texts/disclosure';
import { driverTermsDocument } from '../texts/driver-terms';
import { privacyPolicyDocument } from '../texts/privacy-policy';
import { screeningPolicyDocument } from '../texts/screening-policy';
import { screeningProcessDocument } from '../texts/screening-process';
import { signedAuthorization } from '../texts/signed-authorization';
import { summaryOfRightsDocument } from '../texts/summary-of-rights';
import { summaryOfStateRightsDocument } from '../texts/summary-of-state-rights';
import { excerptOf } from './excerpt';
import { layOut } from './layout';

describe('legal texts', () => {
  it.each(
    Object.entries({
      authorizationDocument,
      customerTermsDocument,
      disclosureDocument,
      driverTermsDocument,
      privacyPolicyDocument,
      screeningPolicyDocument,
      screeningProcessDocument,
      signedAuthorization,
      summaryOfRightsDocument,
      summaryOfStateRightsDocument,
    }),
  )('%s names only settings that exist, and links only to what can be opened', (_, blocks) => {
    // One string of the whole layout brings nested items, table cells and link targets under the
    // same two searches.
    const drawn = JSON.stringify(layOut(blocks, settings.test));
    // An unknown name keeps its braces when settings are filled in; JSON's own braces are followed
    // by a quote and do not match.
    expect(drawn).not.toMatch(/\{\w+\}/);
    expect(drawn).not.toMatch(/"to":"(?!https:|mailto:)/);
  });

  it('puts a second-level item under the item before it, and starts a new list after a paragraph', () => {
    const item = (text: string, items: object[] = []) => ({ spans: [{ text }], items });
    const parts = layOut(
      [{ item: 'a' }, { item: 'b', level: 2 }, { item: 'c' }, { paragraph: 'd' }, { item: 'e', level: 2 }],
      {},
    );
    // The last item is second-level but has no item before it in its new list, so it stands at the
    // top.
    expect(parts).toMatchObject([
      { items: [item('a', [item('b')]), item('c')] },
      { kind: 'paragraph' },
      { items: [item('e')] },
    ]);
  });

  it('cuts an excerpt from the first paragraph, with its settings filled in', () => {
    const paragraph = [{ bold: '{maker}' }, ' says', ' so,'.repeat(30)];
    const excerpt = excerptOf([{ heading: 'First' }, { paragraph }], { maker: 'Nelvor' });
    // Two words and sixteen times "so," make eighteen; the last comma gives way to the dots.
    expect(excerpt).toBe(`Nelvor says${' so,'.repeat(15)} so...`);
  });
});
