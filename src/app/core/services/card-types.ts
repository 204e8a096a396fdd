import creditCardType from 'credit-card-type';

export interface CardType {
  name: string;
  /** The length of this brand's numbers. */
  digits: number;
  cvcLength: number;
}

/** The first brand that the number, or its beginning, can belong to. */
export function cardTypeOf(cardNumber: string | number | null): CardType | null {
  const digits = String(cardNumber ?? '').replace(/\D/g, '');
  const [type] = digits ? creditCardType(digits) : [];
  return type ? { name: type.niceType, digits: type.lengths[0], cvcLength: type.code.size } : null;
}
