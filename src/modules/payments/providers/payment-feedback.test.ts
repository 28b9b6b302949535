/*
 * Finishes a checkout for a placed order and checks which way to pay the result page is given.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { setUpApp, signIn } from '@/testing/app';
import { ORDER } from '@/testing/payments';
import { PaymentFeedback } from './payment-feedback';

it.each([
  ['an order paid in cash names cash', 100, { issuer: 'cash' }],
  ['an order that a code has covered names no way to pay', 0, undefined],
])('the end of %s', async (_, total, paymentOption) => {
  const { navigation } = setUpApp();
  signIn();
  // The brand stays 'cash' in both cases, so the total alone decides: 100 gives the issuer 'cash',
  // while 0 gives undefined despite the brand.
  const record = {
    order: { ...ORDER, creditCardBrand: 'cash', total },
    productCodes: [],
    distributorLines: [],
  };
  await TestBed.inject(PaymentFeedback).finishCheckOut({
    kind: 'placed',
    record,
    paid: total,
    repeated: false,
  });
  expect(navigation.openModal).toHaveBeenCalledWith(
    'PaymentResultPage',
    expect.objectContaining({ paymentOption }),
  );
});
