/*
 * Works out which shop a recognised receipt comes from and cuts its lines into items. Shops are
 * scored by their defining words; if none scores, each shop's rules are tried until one yields
 * items. The result is kept in parsedReceipt, from which applyOCRList builds the final items, so
 * receiptTypes must be set before parsing and parsing must come before applying.
 */
import type { ReceiptKeywords, ReceiptType } from './job-creation';

export interface ParsedReceipt {
  type: ReceiptType | null;
  /** Each item is the list of its lines. */
  items: string[][];
}

export interface AppliedReceiptItem {
  itemImage: string;
  sku: string | undefined;
  name: string;
  quantity: number;
  /** Only where the receipt names a quantity. */
  size?: string;
}

/** On its receipts the quantity follows the stock number in an item's first line. */
const quantityBesideSku = 'Home Depot Special Providers';

/** Finds out which shop a photographed receipt is from, and which items stand on it. */
export class ReceiptParser {
  receiptTypes: ReceiptType[] = [];
  receiptTypeScores: { id: number; name: string; score: number }[] = [];
  OCRRaw = '';
  readonly strayCharacters = ['-', '*', '='];
  parsedReceipt: ParsedReceipt = { type: null, items: [] };
  receiptApplied = false;

  /** Takes the recognised text, its lines separated by "<br/>". */
  parseOCRResults(text: string | null | undefined): {
    storeManagementUuid: string | null;
    parsedReceipt: ParsedReceipt;
  } {
    this.OCRRaw = text ?? '';
    this.receiptTypeScores = this.receiptTypes.map(({ id, name }) => ({ id, name, score: 0 }));
    this.resetParser();
    const storeManagementUuid = this.identifyReceiptType(this.OCRRaw);
    return { storeManagementUuid, parsedReceipt: this.parsedReceipt };
  }

  resetParser(): void {
    for (const entry of this.receiptTypeScores) {
      entry.score = 0;
    }
    this.parsedReceipt = { type: null, items: [] };
    this.receiptApplied = false;
  }

  setReceiptTypeScore(id: number, score: number): void {
    const entry = this.receiptTypeScores.find((candidate) => candidate.id === id);
    if (entry) {
      entry.score = score;
    }
  }

  /** Answers the shop of the receipt, or null. */
  identifyReceiptType(text: string): string | null {
    for (const type of this.receiptTypes) {
      // The score is the number of defining words found anywhere in the text.
      this.setReceiptTypeScore(type.id, keywordsIn(text, type, 'definition').length);
    }
    // Sorts a copy; on equal scores the shop listed first wins, since the sort is stable.
    const [best] = [...this.receiptTypeScores].sort((a, b) => b.score - a.score);
    // With no shops at all, best is undefined and the comparison is false. Once a shop scores, it
    // is the answer even if no items are found.
    if (best?.score > 0) {
      this.identifyItems(this.receiptTypes.find((type) => type.id === best.id));
      return this.parsedReceipt.type?.storeManagementUuid ?? null;
    }
    for (const type of this.receiptTypes) {
      // Each try overwrites parsedReceipt, so it ends up holding the shop that is returned.
      this.identifyItems(type);
      if (this.parsedReceipt.items.length) {
        return type.storeManagementUuid ?? null;
      }
    }
    // Clears the type that the last failed try has left.
    this.resetParser();
    return null;
  }

  identifyItems(type: ReceiptType | null = this.parsedReceipt.type): void {
    if (!type) {
      return;
    }
    const holds = (text: string, keywords: ReceiptKeywords) => keywordsIn(text, type, keywords).length > 0;
    // Lines of one character are tested only against the stray characters, longer ones only
    // against the redundant rows.
    const lines = this.OCRRaw.split('<br/>').filter((line) =>
      line.length === 1 ? !this.strayCharacters.includes(line) : !holds(line, 'redundantRows'),
    );
    const items: string[][] = [];
    let item: string[] = [];
    let isInItem = false;
    // An item enters the list only here, at the next stock number or an end line; one still open
    // when the text runs out is left out.
    const close = () => {
      if (item.length) {
        items.push(item);
      }
      item = [];
    };
    for (const line of lines) {
      const isEnd = holds(line, 'itemListEnd');
      if (isEnd) {
        close();
        isInItem = false;
      }
      if (findSku(line, type)) {
        close();
        item.push(line);
        isInItem = true;
      } else if (isInItem) {
        item.push(line);
        // The line with the itemEnd word still belongs to the item; those after it are skipped
        // until the next stock number.
        isInItem = !holds(line, 'itemEnd');
      }
      if (isEnd) {
        break;
      }
    }
    // The lines are joined first, so a redundant word in any of them removes the whole item.
    this.parsedReceipt = { type, items: items.filter((lines) => !holds(lines.join(','), 'redundantItems')) };
  }

  applyOCRList(): AppliedReceiptItem[] {
    const { type, items } = this.parsedReceipt;
    this.receiptApplied = true;
    return type ? items.map((lines) => applyItem(lines, type)) : [];
  }
}

function applyItem(lines: string[], type: ReceiptType): AppliedReceiptItem {
  const sku = findSku(lines[0], type);
  if (type.name === quantityBesideSku) {
    // "12345 3 DOOR" and "white" become "3 DOOR, white": just the stock number is taken out.
    const words = lines.join(', ').split(' ');
    const name = words.filter((word) => word !== sku).join(' ');
    // `||` also passes over NaN, so unreadable quantities end as 1.
    const quantity = quantityAfter(lines[0], sku) || quantityBefore(lines[0]) || 1;
    return { itemImage: 'no_image', sku, name, quantity, size: '' };
  }
  const row = lines.findIndex((line) => line.includes('@'));
  // The name ends before the "@" row: "12345 HAMMER", "x", "2 @ 9.97" gives "HAMMER, x".
  const name = (row < 0 ? lines : lines.slice(0, row)).join(', ').replace(`${sku} `, '');
  const item = { itemImage: 'no_image', sku, name, quantity: 1 };
  return row < 0 ? item : { ...item, quantity: quantityBefore(lines[row]) || 1, size: '' };
}

/** As in "2 @ 9.97". */
function quantityBefore(line: string): number {
  return line.includes('@') ? Number(line.split('@')[0]) : 0;
}

/** As in "12345 2 HAMMER". */
function quantityAfter(line: string, sku: string | undefined): number {
  const words = line.split(' ');
  const place = words.findIndex((word) => word === sku);
  // A next word that is no number gives NaN, which the caller treats like 0; 2.9 becomes 2.
  return place < 0 ? 0 : Math.max(0, Math.trunc(Number(words[place + 1])));
}

function findSku(line: string, type: ReceiptType): string | undefined {
  const pattern = type.data?.skuRegex;
  try {
    return pattern ? new RegExp(pattern).exec(line)?.[0] : undefined;
  } catch {
    return undefined; // The patterns come from outside: a broken one finds nothing.
  }
}

function keywordsIn(text: string, type: ReceiptType, list: ReceiptKeywords): string[] {
  // A shop without data or without this list matches nothing.
  const keywords = type.data?.keywords?.[list] ?? [];
  // Finds parts of words too, whatever the case: "total" is in "SUBTOTAL".
  return keywords.filter((keyword) => text.toLowerCase().includes(keyword.toLowerCase()));
}
