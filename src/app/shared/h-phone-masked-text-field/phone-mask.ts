import { maskitoTransform, type MaskitoOptions, type MaskitoPreprocessor } from '@maskito/core';

/** Phones fill in numbers with the country's 1 before them, which the mask has no place for. */
const dropCountryCode: MaskitoPreprocessor = ({ elementState, data }, action) => {
  const withoutCode = (text: string) => {
    const digits = text.replace(/\D/g, '');
    return digits.length === 11 && digits.startsWith('1') ? digits.slice(1) : text;
  };
  if (action === 'validation') elementState = { ...elementState, value: withoutCode(elementState.value) };
  return { elementState, data: withoutCode(data) };
};

/** No area code begins with 1, so one that is typed first is the country's. */
const dropTypedCountryCode: MaskitoPreprocessor = ({ elementState, data }) => {
  const isFirst = !/\d/.test(elementState.value.slice(0, elementState.selection[0]));
  return { elementState, data: isFirst ? data.replace(/^\D*1/, '') : data };
};

const digit = /\d/;
export const PHONE_MASK: MaskitoOptions = {
  mask: ['(', digit, digit, digit, ')', ' ', digit, digit, digit, '-', digit, digit, digit, digit],
  preprocessors: [dropCountryCode, dropTypedCountryCode],
};

export function phoneText(value: unknown): string {
  return value ? maskitoTransform(String(value), PHONE_MASK) : '';
}
