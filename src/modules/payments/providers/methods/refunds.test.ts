/*
 * Checks how the refunds of three payment methods end, against a simulated shop. Each refund runs
 * on a fresh attempt inside Angular's injection context, and its promise carries the verdict: it
 * resolves when the money went back and rejects otherwise. The first table covers how answers are
 * read, the second test how long a request may take.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { RESTConfig } from '@/config/rest-config';
import { Charge } from '@/modules/ledger/model/charge';
import { STEPS_CHECKOUT } from '@/modules/payments/model/checkout-variant';
import { Attempt } from '@/modules/payments/providers/attempt';
import { setUpApp, signIn } from '@/testing/app';
import { CARD_NUMBER, ORDER, WAYS } from '@/testing/payments';
import { Bac } from './bac';
import { Credix } from './credix';
import { SavedCard } from './saved-card';

const {
  WS_INSTALLMENT_CANCEL_CREDIX: CREDIX_VOID,
  WS_INSTALLMENT_PAY_BAC_VOID: BAC_VOID,
  WS_GREENPAY_REVERT_TRANSACTION_3DS: REVERT,
} = RESTConfig;

// A clear confirmation is needed. For Credix, a success with the code 51 and an error with the
// code 00 both leave the money unreturned, while a success without a code is enough. An empty
// answer counts as a failure for all three methods.
it.each([
  [CREDIX_VOID, { data: { type: 'success' } }, true, Credix],
  [CREDIX_VOID, { data: { type: 'success', responseCode: '51' } }, false, Credix],
  [CREDIX_VOID, { data: { type: 'error', responseCode: '00' } }, false, Credix],
  [CREDIX_VOID, null, false, Credix],
  [BAC_VOID, { Approved: true, IsoResponseCode: '00' }, true, Bac],
  [BAC_VOID, { Approved: true, IsoResponseCode: '05' }, false, Bac],
  [BAC_VOID, { Approved: false }, false, Bac],
  [BAC_VOID, null, false, Bac],
  [REVERT, { status: 'SUCCESSFUL' }, true, SavedCard],
  [REVERT, { status: 200, error: 'Transaction not found' }, false, SavedCard],
  [REVERT, { result: { status: 'FAILED' } }, false, SavedCard],
  [REVERT, null, false, SavedCard],
  [REVERT, { statusCode: 200, result: { transaction: { status: 'FAILED' } } }, false, SavedCard],
] as const)(
  'after %s has answered %j, the money is returned: %s',
  async (resource, answer, isReturned, Method) => {
    const { shop } = setUpApp();
    signIn();
    shop.on(resource, answer);
    const charge = {
      amount: 1,
      months: 3,
      receipt: { lastDigits: CARD_NUMBER.slice(-4) },
    } as unknown as Charge;
    // The two handlers turn the promise into a boolean, so a rejection is compared like a result
    // and does not abort the test.
    const returned = TestBed.runInInjectionContext(() =>
      new Method(new Attempt(ORDER, WAYS.credix.card, STEPS_CHECKOUT)).refund(charge).then(
        () => true,
        () => false,
      ),
    );
    expect(await returned).toBe(isReturned);
  },
);

it.each([
  ['BAC', Bac],
  ['Credix', Credix],
  ['the card gateway', SavedCard],
] as const)(
  'a refund by %s may take 90 seconds, but only ten once the customer knows of the charge',
  async (_, Method) => {
    const { shop } = setUpApp();
    signIn();
    const post = vi.spyOn(shop.native, 'post').mockRejectedValue(new Error('no answer'));
    const method = TestBed.runInInjectionContext(
      () => new Method(new Attempt(ORDER, WAYS.credix.card, STEPS_CHECKOUT)),
    );
    for (const state of ['accepted', 'told']) {
      const charge = { state, receipt: { lastDigits: CARD_NUMBER.slice(-4) } } as unknown as Charge;
      await method.refund(charge).catch(() => undefined);
    }
    // Calls without a time limit are dropped. The two values follow the order of the states in the
    // loop.
    expect(post.mock.calls.flatMap(([, , options]) => options?.timeoutMs ?? [])).toEqual([90_000, 10_000]);
  },
);
