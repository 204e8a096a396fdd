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
  size?: string;
}

/** Finds out which shop a photographed receipt is from, and which items stand on it. */
export class ReceiptParser {
  receiptTypes: ReceiptType[] = [];
  receiptTypeScores: { id: number; name: string; score: number }[] = [];
  OCRRaw = '';
  readonly strayCharacters = ['-', '*', '='];
  parsedReceipt: ParsedReceipt = { type: null, items: [] };
  receiptApplied = false;

  parseOCRResults(text: string): { storeManagementUuid: string | null; parsedReceipt: ParsedReceipt } {
    throw new Error(`Not built yet: ${text.length}`);
  }

  applyOCRList(): AppliedReceiptItem[] {
    return [];
  }
}
