/*
 * Cuts a plain-text preview from a document, using the layout's spansOf so that settings are
 * filled in before words are counted.
 */
import { Block } from './blocks';
import { Settings, spansOf } from './layout';

const WORDS = 18;

/** The opening words of a document's first paragraph. */
export function excerptOf(blocks: readonly Block[], settings: Settings): string {
  const spans = spansOf(blocks.find((block) => 'paragraph' in block)?.paragraph ?? '', settings);
  const text = spans.map((span) => span.text).join('');
  const opening = text.trim().split(/\s+/, WORDS).join(' ');
  // Drops one closing mark, so "so," ends as "so..."; without a paragraph the result is just
  // "...".
  return `${opening.replace(/[.,;:]$/, '')}...`;
}
