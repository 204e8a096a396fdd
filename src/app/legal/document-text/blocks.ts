/** A stretch of words in one style. In all of them "{name}" stands for that value of settings.json. */
export type Run =
  | string
  | { bold: string }
  | { underlined: string }
  /** The underlined title that opens a paragraph. */
  | { leadIn: string }
  /** `to` is a web address, or "mailto:" and a mail address. */
  | { link: string; to: string };

export type Words = string | readonly Run[];

/** A document is a list of these; items and rows that follow each other form one list or table. */
export type Block =
  | { heading: string; bold?: boolean }
  | { subheading: string }
  | { paragraph: Words; spaced?: boolean }
  /** The mark is a bullet unless given; an empty one is none. */
  | { item: Words; level?: 1 | 2; mark?: string }
  /** An item that brings its own indent and mark. */
  | { line: Words }
  | { numbered: Words }
  /** The first row of a table holds its headings. */
  | { row: readonly [string, string] }
  | { separator: true };
