/*
 * Checks which payment options are sent to the shop as new, and which lenders the phone remembers
 * afterwards. Each test sets what the shop lists and how it answers an addition, then runs one or
 * two checks. `added` reads the names from the requests, so it includes additions whose response
 * was lost.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER, of } from 'rxjs';
import { beforeEach, expect, it } from 'vitest';
import { InstallmentMethod } from '@/modules/orders/model/installments';
import { SessionService } from '@/modules/session/providers/session-service';
import { settle, setUpApp, signIn } from '@/testing/app';
import { TestShop } from '@/testing/shop';
import { Row } from '@/util/wire';
import { DefaultPaymentOptions } from './default-payment-options';
import { LenderRegistry } from './lender-registry';
import { OpenOrder } from './open-order';

const lenders = ['Uno', 'Dos', 'Tres'].map(
  (descripcion, id_config) => ({ id_config, descripcion }) as InstallmentMethod,
);

let shop: TestShop;
let options: DefaultPaymentOptions;

const check = () => options.checkForDefaultPaymentMethods(of(lenders));
const added = () => shop.sent('AgregarTarjetaV2').map((option) => option['nombretarjeta']);
const registered = () =>
  lenders.map((lender) => TestBed.inject(LenderRegistry).isInstallmentPaymentRegistered(lender));

beforeEach(() => {
  // The registry lives in localStorage, which outlasts a TestBed. A lender left there by an
  // earlier test would be skipped.
  localStorage.clear();
  ({ shop } = setUpApp());
  signIn();
  options = TestBed.inject(DefaultPaymentOptions);
});

it('adds each missing option once, also when two checks overlap', async () => {
  const listed: Row[] = [{ emisortarjeta: 'installment', nombretarjeta: 'Uno' }, { emisortarjeta: 'cash' }];
  // The list is live, so the second check sees what the first has added. Uno is listed already and
  // gets registered without an addition.
  shop
    .on('ConsultaTarjeta', () => listed)
    .on('AgregarTarjetaV2', (option: Row) => [{ id_tarjeta: listed.push(option) }]);
  await Promise.all([check(), check()]);
  expect(added()).toEqual(['Sinpe Móvil', 'Dos', 'Tres']);
  expect(listed.find(({ emisortarjeta }) => emisortarjeta === 'sinpe')).toMatchObject({
    emisortarjeta: 'sinpe',
    numerotarjeta: '0000',
    tarjetapredeterminada: 'N',
  });
  expect(registered()).toEqual([true, true, true]);

  TestBed.inject(OpenOrder);
  await TestBed.inject(SessionService).reset();
  expect(registered()).toEqual([false, false, false]);
});

it('adds cash and SINPE Móvil at each visit, even if an earlier visit still waits for the lenders', async () => {
  shop.on('ConsultaTarjeta', []).on('AgregarTarjetaV2', [{ id_tarjeta: 1 }]);
  // This check waits for its lenders for good, so it cannot be awaited. It has not joined the
  // queue of the lenders yet and holds up no later check.
  void options.checkForDefaultPaymentMethods(NEVER);
  await settle();
  void check();
  await settle();
  expect(added().slice(0, 4)).toEqual(['Efectivo', 'Sinpe Móvil', 'Efectivo', 'Sinpe Móvil']);
});

it('adds nothing twice whose response was lost', async () => {
  const listed: Row[] = [{ id_tarjeta: 1, emisortarjeta: 'visa' }];
  shop.on('ConsultaTarjeta', () => listed);
  // The row is stored before the error is returned. The first check registers no lender, but
  // reloads the list, where the second finds all three by name.
  shop.on('AgregarTarjetaV2', (option: Row) => (listed.push(option), new Error('lost')));
  await check();
  await check();
  expect(added()).toEqual(['Efectivo', 'Sinpe Móvil', 'Uno', 'Dos', 'Tres']);
});

it('lets the checkout go on after failed additions, and registers no lender by them', async () => {
  shop.on('ConsultaTarjeta', []).on('AgregarTarjetaV2', new Error('offline'));
  await check();
  expect(registered()).toEqual([false, false, false]);
});

it('adds nothing while the list cannot be read, nor because it was blank once', async () => {
  const financed = lenders.map(({ descripcion }) => ({
    emisortarjeta: 'installment',
    nombretarjeta: descripcion,
  }));
  const listed = [{ emisortarjeta: 'cash' }, { emisortarjeta: 'sinpe' }, ...financed];
  // A failure leaves nothing to compare with, and a blank row does not prove that the customer has
  // no options. Only the third answer counts, and it has everything.
  shop.on('ConsultaTarjeta', new Error('offline'), [{}], listed);
  await check();
  await check();
  expect(added()).toEqual([]);
  expect(registered()).toEqual([true, true, true]);
});
