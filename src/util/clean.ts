/** The names under which secrets travel, in records, queries, headers and replies. */
const secret = [
  // `gpTokenPaymentV2` and `gptokenizeCard3DS` are steps of a payment, not secrets. In a log line, the response follows
  // the step's name, and would be hidden as its value.
  String.raw`[\w-]*(?:token(?!payment|iz)|password|contrasena|secret|jwt|cvv|ccv|cvc)[\w-]*`,
  String.raw`\w*card[_-]?(?:num(?:ber)?|pan|data)`,
  'numero[_-]?tarjeta',
  '(?:card[_-]?)?expir(?:ation|y)?(?:[_-]?(?:date|month|year))?',
  'exp[_-]?date|fecha[_-]?(?:expira|vencimiento)',
  'session|ed|ld|lk',
  // The answer to the security question.
  'respuesta',
  // A gift card's redemption code is as good as money.
  'codCanje|cardPublicCode|giftCardCode',
  'username|usuario|usuario_rs|socialNetworkUserId',
].join('|');

const secretName = new RegExp(`^(?:${secret})$`, 'i');

/** What may follow a name in a text: a flat record or list, a quoted text, a number in groups, a word. Any may be cut. */
const value = String.raw`\{[^{}]*(?:\}|$)|\[[^[\]]*(?:\]|$)|(\\*["'])[^]*?(?:(?<!\\)\3|$)|\d[\d -]+\d|[^\s,;&"'}\]]+`;

/** `name: value` and `name=value`, also inside JSON text that has been quoted once more. */
const secretPair = new RegExp(String.raw`(?<![\w-])((?:${secret})(?:\\*["'])?\s*[:=]\s*)(${value})`, 'gi');
const bearer = /\b(Bearer\s+)[^\s"\\]+/gi;

/** The rest of a query: up to a blank, quote, `<`, `>` or backslash. A colon at its end belongs to the sentence. */
const end = String.raw`[^\s"<>\\]*?(?=:?(?:[\s"<>\\]|$))`;
const addressQuery = new RegExp(String.raw`(https?:\/\/[^\s"<>\\?]*)\?${end}`, 'gi');
/**
 * The message of a failed `JSON.parse` quotes a piece of the text. The piece may hold a part of a token without the
 * token's name, by which it would be recognized.
 */
const unparsed = /\.*"[^]{0,40}"\.* is not valid JSON/g;
/**
 * A card's data in Base64: these are the first characters of any JSON that begins with `{"card"`. The field's name,
 * "card", is too common in other texts to search for.
 */
const cardBlob = /eyJjYXJkI(?:[\w+/=%]|\\+\/)*/g;
const resourceQuery = new RegExp(String.raw`\?[\w.%~-]+=${end}`, 'g');
/** Where a card number may stand, in groups and with other numbers beside it. Decimals are none. */
const longNumber = /(?<!\d\.?)\d(?:[\s-]*\d){12,}/g;
const LONGEST_CARD = 19;

/** By its length and check digit. A time in milliseconds can have both, but no 13-digit card begins with 1. */
function isCardNumber(digits: string): boolean {
  if (!/^(?!1\d{12}$)\d{13,19}$/.test(digits)) return false;
  const sum = [...digits].reverse().reduce((sum, digit, place) => {
    const value = Number(digit) * (place % 2 ? 2 : 1);
    return sum + (value > 9 ? value - 9 : value);
  }, 0);
  return sum % 10 === 0;
}

/** Any groups in a row may be the card's: an expiry date behind it must not hide it from the check. */
function withoutCards(number: string): string {
  const groups = number.match(/\d+/g) ?? [];
  const hidden = new Set<number>();
  groups.forEach((_, first) => {
    let digits = '';
    for (let last = first; last < groups.length && digits.length < LONGEST_CARD; last++) {
      digits += groups[last];
      if (isCardNumber(digits)) for (let group = first; group <= last; group++) hidden.add(group);
    }
  });
  let group = 0;
  return number.replace(/\d+/g, (digits) => (hidden.has(group++) ? '***' : digits));
}

function cleanText(text: string): string {
  if (/^\s*[[{]/.test(text)) {
    try {
      return JSON.stringify(clean(JSON.parse(text)));
    } catch {
      // Only looks like JSON.
    }
  }
  return text
    .replace(unparsed, 'no valid JSON')
    .replace(addressQuery, '$1')
    .replace(resourceQuery, '')
    .replace(bearer, '$1***')
    .replace(cardBlob, '***')
    .replace(secretPair, (pair, name, hidden) => (isMasked(hidden) ? pair : `${name}***`))
    .replace(longNumber, withoutCards);
}

const isMasked = (value: unknown) => typeof value === 'string' && value.includes('XXXX');

function isSecret(name: string, value: unknown): boolean {
  return (
    (secretName.test(name) && !isMasked(value)) ||
    // The members of a card's record are checked one by one. A text is the card's data in Base64.
    (name === 'card' && typeof value === 'string') ||
    (Number.isInteger(value) && isCardNumber(String(value)))
  );
}

/**
 * What may be written of a value to a log, the console or the shop: addresses without their query, and
 * nothing secret at any depth. A value that JSON cannot hold, such as a circular one, gives undefined.
 */
export function clean(value: string): string;
export function clean(value: unknown): unknown;
export function clean(value: unknown): unknown {
  if (typeof value === 'string') return cleanText(value);
  try {
    const text = JSON.stringify(value, (name, member: unknown) => {
      if (isSecret(name, member)) return undefined;
      if (typeof member === 'string') return cleanText(member);
      // `JSON.stringify` skips an error's name and message.
      return member instanceof Error ? { ...member, name: member.name, message: member.message } : member;
    });
    return text === undefined ? undefined : JSON.parse(text);
  } catch {
    return undefined;
  }
}
