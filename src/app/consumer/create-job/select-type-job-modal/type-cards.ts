import { jobTypeOptions } from '@core/environment/environment-tables';

/** A picture on a colour, and what it stands for. */
export interface TypeCard {
  label: string;
  img: string;
  backgroundColor: string;
}

const small = 'SMALL / COURIER GROCERY / DOCUMENTS';
const big = 'MIDSIZED TO BIG & BULKY';
const labels: Record<string, string> = {
  new_small: small,
  new_big: big,
  used_small: small,
  used_big: big,
  debris: 'JUNK & DEBRIS',
  donation: 'donation',
};

/** By the creation form's type. */
export const typeCards: Record<string, TypeCard> = Object.fromEntries(
  jobTypeOptions.map(({ idValue, img, backgroundColor }) => [
    idValue,
    { label: labels[idValue], img, backgroundColor },
  ]),
);
