/*
 * Writes charges into the ledger by hand, as an earlier visit could have left them, and then lets
 * `finish` work through them. The first test looks at the screens that open, with a test bank
 * answering through the shop. The second looks at the requests that leave the app, and holds them
 * open. Both sign in first and wait for `stored`, so that the entries are there before `finish`
 * reads them.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { Charge } from '@/modules/ledger/model/charge';
import { Ledger } from '@/modules/ledger/providers/ledger';
import { setUpApp, signIn } from '@/testing/app';
import { TestBank } from '@/testing/bank';
import { ORDER } from '@/testing/payments';
import { UnfinishedPurchases } from './unfinished-purchases';

it('places a paid order also after a message about another order, whose payment is uncertain', async () => {
  const bank = new TestBank();
  const app = setUpApp(...bank.providers);
  bank.answerOn(app.shop);
  signIn();
  const paid: Charge = {
    id: '1',
    method: 'saved-card',
    amount: 100,
    months: -1,
    state: 'accepted',
    returnable: false,
    authorization: 'A1',
    receipt: {},
  };
  const entry = { userId: 5, method: paid.method, total: paid.amount, revision: 0 };
  // Order 811 has a charge that was sent without a known outcome, order 812 one that the bank
  // accepted. Only the second can end as placed.
  for (const [orderId, charge] of [
    [811, { ...paid, state: 'sent' as const }],
    [812, paid],
  ] as const) {
    const order = { ...ORDER, orderId, creditCardBrand: 'Visa' };
    const record = { order, productCodes: [], distributorLines: [] };
    await TestBed.inject(Ledger).write({ ...entry, orderId: String(orderId), charges: [charge], record })
      .stored;
  }

  // True comes from order 812. Order 811 is not placed, so the loop in `finish` must go on after
  // its message instead of returning or throwing.
  expect(await TestBed.inject(UnfinishedPurchases).finish()).toBe(true);
  expect(app.navigation.openModal.mock.calls.map(([page]) => page)).toEqual([
    'PaymentMessagePage',
    'PaymentResultPage',
  ]);
  // The brand was stored with the order as `creditCardBrand` and must come back as the issuer on
  // the result page.
  expect(app.navigation.openModal.mock.lastCall?.[1]).toMatchObject({ paymentOption: { issuer: 'Visa' } });
});

it('refunds all charges that the customer knows of at the same time, each with a limit of ten seconds', async () => {
  const { shop } = setUpApp();
  signIn();
  // The promise never settles. Refunds made one after the other would stop at the first, so a
  // second request proves that they run side by side.
  const post = vi.spyOn(shop.native, 'post').mockReturnValue(new Promise(() => undefined));
  const charges = ['1', '2'].map((id): Charge => ({
    id,
    method: 'bac',
    amount: 100,
    months: 0,
    state: 'told',
    returnable: true,
    receipt: {},
  }));
  const record = { order: ORDER, productCodes: [], distributorLines: [] };
  const entry = { userId: 5, method: 'bac', total: 200, revision: 0, orderId: String(ORDER.orderId) };
  await TestBed.inject(Ledger).write({ ...entry, charges, record }).stored;
  // Not awaited, because the open requests keep `finish` from ever resolving.
  void TestBed.inject(UnfinishedPurchases).finish();
  await expect
    .poll(() => post.mock.calls.flatMap(([, , options]) => options?.timeoutMs ?? []))
    .toEqual([10_000, 10_000]);
});
