import { Card } from '@/modules/profile/model/card';
import { GreenPayTokenInfo } from './gateway';

export interface Expiry {
  /** Two digits each. */
  month: string;
  year: string;
}

/** Reads "MM-YY" and "MM-YYYY". Throws for anything else, the "00-0000" of entries that are no card included. */
export function expiryOf({ expirationDate }: Card): Expiry {
  const [, month, year] = /^(\d\d?)-(?:\d\d)?(\d\d)$/.exec(expirationDate ?? '') ?? [];
  if (!month || !year || Number(month) < 1 || Number(month) > 12)
    throw new Error('The card has no expiry date');
  return { month: month.padStart(2, '0'), year };
}

/** The digits of a typed card; throws for a saved one, of which the app only knows the last four. */
export function numberOf({ cardNumber }: Card): string {
  const digits = (cardNumber ?? '').replace(/\D/g, '');
  if (digits.length <= 4) throw new Error('The card has no number');
  return digits;
}

/** The card as the shop may keep it: with the gateway's token in place of its number and security code. */
export const tokenizedCard = (card: Card, { token, lastDigits, brand, bin }: GreenPayTokenInfo): Card => ({
  cardName: card.cardName,
  expirationDate: card.expirationDate,
  default: card.default,
  cardToken: token,
  cardNumber: lastDigits ?? card.cardNumber?.slice(-4),
  issuer: brand ?? card.issuer,
  bin,
});

/** The card as the 3-D Secure service takes it: JSON, one byte per character, in Base64. */
export function getCardInfoGreenPay(card: Card, yearAs: 'number' | 'text' = 'number'): string {
  const { month, year } = expiryOf(card);
  const data = {
    cardNumber: numberOf(card),
    cardHolder: latin1(card.cardName ?? ''),
    cvc: card.ccvCode,
    expirationDate: { month, year: yearAs === 'number' ? Number(year) : year },
  };
  return btoa(JSON.stringify({ card: data }));
}

/** A character that does not fit into a byte loses its accent, or is left out. */
function latin1(name: string): string {
  const wide = /[\u{100}-\u{10ffff}]/gu;
  return name
    .normalize('NFC')
    .replace(/[‘’]/g, "'")
    .replace(wide, (character) => character.normalize('NFKD').replace(wide, ''));
}
