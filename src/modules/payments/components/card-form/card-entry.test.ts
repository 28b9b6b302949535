import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, test } from 'vitest';
import { settle, setUpApp } from '@/testing/app';
import { CardEntry, CardRules } from './card-entry';

const VISA = '4111-1111-1111-1111';
const EDITOR: CardRules = { anyBrand: true, shortestName: 5, shortYear: true };
const MISSING = 'Por favor ingrese los datos solicitados';
const INVALID = 'El número de tarjeta no es válido. Verifica que sea VISA o MASTERCARD';

function typed(values: object, rules: CardRules = {}) {
  const { dialogs } = setUpApp({ provide: ElementRef, useValue: new ElementRef(document.body) });
  const entry = TestBed.runInInjectionContext(() => new CardEntry(rules));
  entry.form.patchValue({ number: VISA, name: 'Ana M', month: 4, year: 2031, code: '123', ...values });
  return { entry, dialogs };
}

test.each<[string, object, CardRules, string, string?]>([
  ['twelve digits', { number: '4111-1111-1111' }, {}, MISSING],
  ['thirteen digits', { number: '5111-1111-1111-1' }, {}, INVALID],
  ['American Express', { number: '3782-822463-10005' }, {}, INVALID],
  ['a brand that no lender takes', { number: '6011-1111-1111-1117' }, {}, MISSING],
  [
    'no security code',
    { code: '' },
    { missing: 'messages.enterCard' },
    'Por favor ingrese los datos de la tarjeta.',
  ],
  ['a short name', { name: 'Ana' }, EDITOR, 'Ingrese un nombre mayor a 5 letras.'],
  ['a foreign card for Credix', {}, {}, 'El número de tarjeta Credix no es válido.', 'Credix'],
])('refuses %s', async (_, values, rules, message, lender) => {
  const { entry, dialogs } = typed(values, rules);
  expect(entry.verify(lender)).toBeUndefined();
  await settle();
  expect(dialogs.toasts).toEqual([message]);
});

test.each([
  [{}, VISA, { expirationDate: '04-2031', description: 'Visa' }],
  [{}, '2221-0000-0000-0009', { cardNumberMask: 'XXXX-XXXX-XXXX-0009', description: 'MasterCard' }],
  [EDITOR, '6011-1111-1111-1117', { expirationDate: '04-31', description: 'Discover' }],
])('with the rules %j, %s is a card', (rules, number, card) => {
  expect(typed({ number }, rules).entry.verify()).toMatchObject(card);
});

test('the number that was typed last counts, also before its field is left, until another is typed', () => {
  const { entry } = typed({});
  // The customer has looked into another app, and comes back to the field.
  entry.clearNumber();
  expect(entry.form.value.number).toBe(VISA);
  entry.hideNumber();
  entry.clearNumber();
  expect(entry.form.value.number).toBe('');
  expect(entry.verify()?.cardNumber).toBe('4111111111111111');

  entry.clearNumber();
  entry.form.patchValue({ number: '5555-5555-5555-4444' });
  expect(entry.verify()).toMatchObject({
    cardNumber: '5555555555554444',
    cardNumberMask: 'XXXX-XXXX-XXXX-4444',
  });

  entry.clearNumber();
  entry.form.patchValue({ number: '5555' });
  expect(entry.verify()).toBeUndefined();
});
