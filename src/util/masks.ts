import type { MaskitoOptions } from '@maskito/core';

/** Input masks: "0" stands for a digit, "1" for one above 0, and every other character is inserted while typing. */
export const masks = {
  phone: '0000-0000',
  cardNumber: '0000-0000-0000-0000',
  amexNumber: '0000-000000-00000',
  digits: (most: number) => '0'.repeat(most),
};

/** The mask as the input masks take it. */
export const patternOf = (mask: string) =>
  [...mask].map((character) => ({ '0': /\d/, '1': /[1-9]/ })[character] ?? character);

export const digitsOf = (text: string): string => text.replace(/\D/g, '');

/**
 * Groups the digits of an identification number. A number with too many digits is not shortened, as it could become
 * somebody else's. It stays as it is, and the form refuses it unless it was stored like that.
 */
export function identificationMask(mask: string): MaskitoOptions {
  const pattern = patternOf(mask);
  return { mask: ({ value }) => (isTooLong(value, mask) ? /^\d*$/ : pattern) };
}

/** Zeros in front count only where the mask takes them. */
export function isTooLong(number: string, mask: string): boolean {
  const digits = digitsOf(number).replace(mask.startsWith('1') ? /^0+/ : '', '');
  return digits.length > digitsOf(mask).length;
}

/** Without the dashes of its mask, and without the blanks that some stored numbers have in their place. */
export const withoutSeparators = (text: string | null | undefined): string =>
  (text ?? '').replace(/[-\s]/g, '');

export const maskedCardNumber = (lastDigits: string | null | undefined): string =>
  `XXXX-XXXX-XXXX-${lastDigits ?? ''}`;
