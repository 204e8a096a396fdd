/** What a text field tells its host: the text and the field itself. */
export interface TextEvent {
  value: string;
  object: HTMLInputElement;
}

/** Takes unwanted characters out of a field while it is typed in; the caret stays between the same characters. */
export function keepOnly(field: HTMLInputElement, unwanted: RegExp): string {
  const clean = field.value.replace(unwanted, '');
  if (clean !== field.value) {
    const caret = field.value.slice(0, field.selectionStart ?? undefined).replace(unwanted, '').length;
    field.value = clean;
    field.setSelectionRange(caret, caret);
  }
  return clean;
}

/** The number formed by the digits of a text, 0 when there are none. */
export function digitsNumber(text: string): number {
  return Number(text.replace(/\D/g, ''));
}
