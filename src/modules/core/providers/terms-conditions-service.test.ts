/*
 * Presses the link to the terms twice at once and checks that the shop is asked once, whatever it
 * replies.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { setUpApp } from '@/testing/app';
import { TermsConditionsService } from './terms-conditions-service';

it.each([
  [
    'open the terms once',
    [{ detalle: '<p>Uno</p>' }, { detalle: 'Dos' }],
    [['InformationPage', { information: '<p>Uno</p>' }]],
    [],
  ],
  ['open nothing when the shop has no terms', [], [], []],
  ['open nothing when the response is empty', null, [], []],
  ['show one message when the request fails', new Error('failed'), [], ['¿Tienes conexión de internet?']],
])('two presses %s', async (_, reply, pushed, toasts) => {
  const { shop, navigation, dialogs } = setUpApp();
  shop.on('ConsultaTerminosCondiciones', reply);
  const terms = TestBed.inject(TermsConditionsService);
  // Both calls start before either can finish, which is what the press guard has to catch.
  await Promise.all([terms.showTerms(), terms.showTerms()]);

  // Nobody is signed in, so the credentials go out empty; terms are open to guests.
  expect(shop.sent('ConsultaTerminosCondiciones')).toEqual([{ id_usuario: '', token: '' }]);
  expect(navigation.push.mock.calls).toEqual(pushed);
  expect(dialogs).toMatchObject({ toasts, indicators: 0 });
});
