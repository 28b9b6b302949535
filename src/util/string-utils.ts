/** The first rule that fits names the brand. */
const cardBrands: readonly (readonly [string, RegExp])[] = [
  ['Visa', /^4/],
  ['MasterCard', /^(5[1-5]\d{14}|(222[1-9]|22[3-9]\d|2[3-6]\d\d|27[01]\d|2720)\d{12})$/],
  ['Amex', /^3[47]/],
  ['Discover', /^(6011|65|622(12[6-9]|1[3-9]\d|[2-8]\d\d|9[01]\d|92[0-5]))/],
  ['Diners', /^36/],
  ['Diners-carteblanche', /^30[0-5]/],
  ['Jcb', /^35(2[89]|[3-8]\d)/],
];

/** What a new password needs, and how the forms say it. */
export const passwordRule = {
  length: {
    text: 'entre 7 y 12 caracteres',
    isMet: ({ length }: string) => length >= 7 && length <= 12,
  },
  characters: {
    text: 'mayúsculas, minúsculas y algún número',
    isMet: (password: string) =>
      StringUtils.hasUpperCase(password) && StringUtils.hasLowerCase(password) && /[0-9]/.test(password),
  },
};

/** Accents stand in domains alone: mail providers give out no other addresses, but people write them into names. */
const oneEmail =
  /^(?!\.)(\.?[\w!#$%&'*+/=?^`{|}~-])+@([\p{L}\p{M}\d-]+\.)+([\p{L}\p{M}]{2,}|xn--[a-z\d-]+)$/iu;

type Text = string | null | undefined;

export const StringUtils = {
  /** Plain text for use between HTML tags. */
  escapeHtml(text: Text): string {
    return (text ?? '').replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;');
  },

  /** Without the half of an emoji that is left where a text was cut: no request can carry it. */
  withoutBrokenEmoji(text: string): string {
    return text.replace(/\p{Cs}/gu, '');
  },

  /** Nothing for `null` and `undefined`. */
  toText(value: unknown): string {
    return [value].join('');
  },

  /** Every field has its pair, in the record's order; one without a value ends with its "=". */
  objectToQueryString(record: object): string {
    const encoded = (value: unknown) =>
      encodeURIComponent(StringUtils.withoutBrokenEmoji(StringUtils.toText(value)));
    return Object.entries(record)
      .map(([name, value]) => `${encoded(name)}=${encoded(value)}`)
      .join('&');
  },

  /**
   * What a typed text may stand for in lower case: itself, and itself without accents, which phones put in where the
   * shop's names have none. "ñ" is a letter of its own.
   */
  spellings(typed: string): string[] {
    // Some keyboards send a letter and its accent one by one.
    const text = typed.toLowerCase().normalize();
    const plain = text.normalize('NFD').replace(/[\u0301\u0308]/g, '');
    return [text, plain.normalize()];
  },

  /** Lenient: nobody may be locked out whose account has an odd address. */
  isValidEmail(text: Text): boolean {
    return StringUtils.isEmpty(text) || /\S@\S+\.\S/.test(String(text));
  },

  /** Whether it is exactly one address, and one that a mail can reach. */
  isOneEmail(text: string): boolean {
    return oneEmail.test(text);
  },

  isEmpty(value: unknown): boolean {
    return typeof value === 'string' ? value.trim() === '' : !value;
  },

  isNotEmpty(value: unknown): boolean {
    return !StringUtils.isEmpty(value);
  },

  /** Whether any of the values is empty. */
  areEmpty(values: readonly unknown[] | null | undefined): boolean {
    return values?.some(StringUtils.isEmpty) ?? false;
  },

  /** Whether two texts are the same but for capitals and outer blanks. Empty ones never are. */
  isSame(text: Text, other: Text): boolean {
    const [one, two] = [text, other].map((text) => text?.trim().toLowerCase());
    return !!one && one === two;
  },

  isValidPassword(text: Text): boolean {
    const password = text?.trim() ?? '';
    return Object.values(passwordRule).every(({ isMet }) => isMet(password));
  },

  hasLowerCase(text: string): boolean {
    return /[a-z]/.test(text);
  },

  hasUpperCase(text: string): boolean {
    return /[A-Z]/.test(text);
  },

  getCardType(cardNumber: string): string {
    return cardBrands.find(([, numbers]) => numbers.test(cardNumber))?.[0] ?? 'nodef';
  },
};
