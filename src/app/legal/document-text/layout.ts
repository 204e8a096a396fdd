/*
 * Converts the blocks in which documents are written into the parts that a template draws. Each
 * run of words becomes a span with its settings filled in, and neighbouring items or rows are
 * gathered under one part. Grouping looks only at the part added last, so the order of the blocks
 * decides where a list or table ends.
 */
import { Block, Run, Words } from './blocks';

export type Settings = Readonly<Record<string, string>>;

export interface Span {
  text: string;
  look: string;
  to?: string;
}

interface Item {
  spans: Span[];
  /** As a value of `list-style-type`. */
  mark: string;
  items: Item[];
}

export type Part =
  | { kind: 'heading' | 'subheading' | 'paragraph'; look: string; spans: Span[] }
  | { kind: 'items' | 'lines' | 'numbers'; items: Item[] }
  | { kind: 'table'; rows: string[][] }
  | { kind: 'separator' };

/** A name that is no setting stays as it was written, so that the slip can be seen. */
function fill(text: string, settings: Settings): string {
  // An empty setting counts as a value and leaves nothing behind, since only null and undefined
  // fall back to the written name. Filled-in values are not searched again for names.
  return text.replace(/\{(\w+)\}/g, (written, name: string) => settings[name] ?? written);
}

function spanOf(run: Run, settings: Settings): Span {
  const span = (text: string, look: string) => ({ text: fill(text, settings), look });
  if (typeof run === 'string') return span(run, '');
  if ('bold' in run) return span(run.bold, 'bold');
  if ('underlined' in run) return span(run.underlined, 'underlined');
  if ('leadIn' in run) return span(run.leadIn, 'underlined whole');
  // The target is filled as well as the text, so an address can come from the settings.
  return { ...span(run.link, 'whole'), to: fill(run.to, settings) };
}

export function spansOf(words: Words, settings: Settings): Span[] {
  return (typeof words === 'string' ? [words] : words).map((run) => spanOf(run, settings));
}

/** Fills in the settings, and gathers items into lists and rows into tables. */
export function layOut(blocks: readonly Block[], settings: Settings): Part[] {
  const parts: Part[] = [];

  const addText = (kind: 'heading' | 'subheading' | 'paragraph', words: Words, look = '') =>
    parts.push({ kind, look, spans: spansOf(words, settings) });

  const addItem = (kind: 'items' | 'lines' | 'numbers', words: Words, mark = '', level = 1) => {
    // The quotes make the mark a CSS string: • becomes "• " with its space, while an empty mark
    // becomes the keyword none.
    const item = { spans: spansOf(words, settings), mark: mark ? JSON.stringify(`${mark} `) : 'none', items: [] };
    const last = parts.at(-1);
    // A list is never created empty, so a second-level item that joins one finds a parent in its
    // last item: a, b at level 2, c gives a with b inside, then c. One that opens a list has no
    // parent and goes to the top.
    if (last?.kind !== kind) parts.push({ kind, items: [item] });
    else (level === 2 ? last.items.at(-1)! : last).items.push(item);
  };

  const addRow = (cells: readonly string[]) => {
    const row = cells.map((cell) => fill(cell, settings));
    const last = parts.at(-1);
    // Rows join the table just before them; any other block between two rows starts a second
    // table.
    if (last?.kind === 'table') last.rows.push(row);
    else parts.push({ kind: 'table', rows: [row] });
  };

  for (const block of blocks) {
    if ('heading' in block) addText('heading', block.heading, block.bold ? 'bold' : '');
    else if ('subheading' in block) addText('subheading', block.subheading);
    else if ('paragraph' in block) addText('paragraph', block.paragraph, block.spaced ? 'spaced' : '');
    else if ('item' in block) addItem('items', block.item, block.mark ?? '•', block.level);
    else if ('line' in block) addItem('lines', block.line);
    else if ('numbered' in block) addItem('numbers', block.numbered);
    else if ('row' in block) addRow(block.row);
    else parts.push({ kind: 'separator' });
  }
  return parts;
}
