import creditCardType from 'credit-card-type';

export interface CardType {
  name: string;
  /** The length of this brand's numbers. */
  digits: number;
  cvcLength: number;
}

/** The first brand that the number, or its beginning, can belong to. */
export function cardTypeOf(cardNumber: string | number | null): CardType | null {
  const typed = String(cardNumber ?? '').replace(/\D/g, '');
  const [type] = typed ? creditCardType(typed) : [];
  if (!type) return null;
  const digits = type.lengths.includes(16) ? 16 : type.lengths[0];
  return { name: type.niceType, digits, cvcLength: type.code.size };
}
