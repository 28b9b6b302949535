/** Input masks: "0" stands for a digit, and every other character is inserted while typing. */
export const masks = {
  phone: '0000-0000',
  cardNumber: '0000-0000-0000-0000',
  amexNumber: '0000-000000-00000',
  digits: (most: number) => '0'.repeat(most),
};

export const withoutDashes = (text: string | null | undefined): string => (text ?? '').replaceAll('-', '');

export const maskedCardNumber = (lastDigits: string | null | undefined): string =>
  `XXXX-XXXX-XXXX-${lastDigits ?? ''}`;
