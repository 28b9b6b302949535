import { expect, it } from 'vitest';
import { OfferMapper } from './offer';

it.each([
  ['"<b>Hoy</b> \\u20a1500"', '<b>Hoy</b> ₡500'],
  ['<b>Hoy</b>', '<b>Hoy</b>'],
  ['25', '25'],
  ['null', null],
  ['', ''],
  [undefined, null],
])('reads the offer text %s', (text, read) => {
  const offer = OfferMapper.convertResponseToModel({ descripcion: text, titulo: text });
  expect([offer.description, offer.titulo]).toEqual([read, read]);
});
