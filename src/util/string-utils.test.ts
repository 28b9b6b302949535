import { describe, expect, it } from 'vitest';
import { StringUtils } from './string-utils';

describe('StringUtils', () => {
  it.each([
    ['isEmpty', [0, NaN, false, null, undefined, ' \t\n'], ['0', [], {}]],
    [
      'isValidEmail',
      ['', 'ana@quobi.test', 'escribe a ana@quobi.test hoy'],
      ['ana@quobi', 'ana @ quobi.test', 'quobi.test'],
    ],
    [
      'isOneEmail',
      [
        ...['Ana.Mora+regalos@mail.correo-tico.CR', "o'brien_7@correo.photography", 'a@b.cr'],
        ...['info@peña.cr', 'info@pen\u0303a.cr', 'info@xn--pea-8ma.xn--p1ai', 'info@почта.рф'],
      ],
      [
        ...['', 'luis@correo', 'luis@correo.cr.', 'luis@correo..cr', 'luis@.cr', 'luis@correo.c'],
        ...['.luis@correo.cr', 'luis.@correo.cr', 'lu..is@correo.cr', 'josé@correo.cr', '@correo.cr'],
        ...['luis@correo.cr,ana@correo.cr', 'luis@correo.cr;ana@correo.cr', 'luis@correo.crana@correo.cr'],
        ...['luis@correo.cr/ana', 'Luis<luis@correo.cr>', 'mailto:luis@correo.cr', 'luis @correo.cr'],
      ],
    ],
    [
      'isValidPassword',
      ['Abcdef1', '  Abcdef1 ', 'Abcdefghijk1'],
      ['Abcdefg', 'abcdef1', 'ABCDEF1', 'Ábcdef1', '  Abcde1  ', 'Abcdefghijkl1', undefined],
    ],
    ['areEmpty', [['a', ''], [0]], [['a', 1], [], undefined]],
  ] as const)('%s', (operation, yes, no) => {
    const test = StringUtils[operation] as (input: unknown) => boolean;
    expect(yes.filter((input) => !test(input))).toEqual([]);
    expect(no.filter((input) => test(input))).toEqual([]);
  });

  it.each([
    ['San José de la Montaña', ['san josé de la montaña', 'san jose de la montaña']],
    ['Mun\u0303oz Agu\u0308ero', ['muñoz agüero', 'muñoz aguero']],
    ['jose', ['jose', 'jose']],
  ])('a typed "%s" stands for %j', (typed, expected) => {
    expect(StringUtils.spellings(typed)).toEqual(expected);
  });

  it('recognizes the brand of a card by its first digits', () => {
    const numbers = {
      Visa: ['4'],
      MasterCard: ['5500000000000004', '2221000000000009', '2720990000000007'],
      Amex: ['341', '371449635398431'],
      Discover: ['6011', '65', '622126', '622925'],
      Diners: ['36'],
      'Diners-carteblanche': ['300', '305'],
      Jcb: ['3528', '3589'],
      nodef: [
        ...['', '306', '3527', '3590', '622125', '622926', '2220990000000000', '2721000000000004'],
        ...['550000000000000', '5500 0000 0000 0004'],
      ],
    };
    for (const [brand, cards] of Object.entries(numbers)) {
      expect(cards.map(StringUtils.getCardType)).toEqual(cards.map(() => brand));
    }
  });

  it('writes a query with a pair for every field', () => {
    const record = { a: 1, b: null, c: 'x y', d: ['ñ', 2], e: undefined };
    expect(StringUtils.objectToQueryString(record)).toBe('a=1&b=&c=x%20y&d=%C3%B1%2C2&e=');
    expect(StringUtils.objectToQueryString({})).toBe('');
    expect(StringUtils.objectToQueryString({ a: '😀 cut 😀'.slice(0, -1) })).toBe('a=%F0%9F%98%80%20cut%20');
  });
});
