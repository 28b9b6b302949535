import { TestBed } from '@angular/core/testing';
import fc from 'fast-check';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { RESTConfig } from '@/config/rest-config';
import { CartManagerService } from '@/modules/cart/providers/cart-manager-service';
import { Freight } from '@/modules/orders/model/freight';
import { totalsOf } from '@/modules/orders/model/order-choices';
import { LedgerEntry, sumOf } from '@/modules/payments/model/charge';
import { FAST_CHECKOUT, STEPS_CHECKOUT } from '@/modules/payments/model/checkout-variant';
import { noticeOf } from '@/modules/payments/model/notice';
import { SessionService } from '@/modules/session/providers/session-service';
import { Store } from '@/platform/store';
import { setUpApp, signIn, TestApp } from '@/testing/app';
import { Booking, Fault, FAULTS, TestBank } from '@/testing/bank';
import { ADDRESS, CARD_NUMBER, ORDER, WAYS } from '@/testing/payments';
import { TestStore } from '@/testing/store';
import { CheckoutChoices, OrderPayment, OrderResult } from './order-payment';
import { PaymentFlow } from './payment-flow';

/** One thing that the customer does, and all that goes wrong meanwhile. */
const presses = fc.record({
  way: fc.constantFrom(...(Object.keys(WAYS) as (keyof typeof WAYS)[]), 'openCart'),
  fast: fc.boolean(),
  delivery: fc.constantFrom(0, 2260),
  challenges: fc.boolean(),
  faults: fc.array(
    fc.oneof(
      { arbitrary: fc.constant<Fault>('none'), weight: 3 },
      { arbitrary: fc.constantFrom(...FAULTS), weight: 1 },
    ),
    { maxLength: 14, size: 'max' },
  ),
  /** The app is killed at this step: a request before or after its work, or a write to the store. */
  restartAt: fc.option(fc.nat(30), { freq: 2 }),
  storeFailsFrom: fc.constantFrom(null, null, null, null, null, null, 0, 1, 2, 5),
  /** At this step the customer presses again, and cancels the purchase as its expiry would. */
  impatientAt: fc.nat(12),
  paysAgain: fc.boolean(),
  signedOutBefore: fc.boolean(),
});
type Press = typeof presses extends fc.Arbitrary<infer T> ? T : never;

/** A phone with its disk, and a bank that outlive the app. What must hold at every moment is noted in `wrongs`. */
class World {
  readonly bank = new TestBank();
  readonly wrongs: string[] = [];
  private readonly disk = new TestStore();
  /** What the customer has been warned of, and has chosen to leave to the call centre. */
  private readonly waived = new Set<Booking>();
  private app?: TestApp;
  private life = { alive: false };
  private step: () => void = () => undefined;
  private storeFails = () => false;
  private total = 0;

  constructor() {
    const { bank } = this;
    bank.onCharge = (amount) => {
      this.check(!this.isPlaced, 'a placed order was charged');
      this.check(this.kept + amount <= this.total, 'more than the total was charged');
      this.check(this.stored.includes('"state":"sent"'), 'a charge was sent before it was noted');
    };
    bank.onSave = ({ estado, metodopago, total }) => {
      if (estado !== 'PROC') this.check(!this.isPlaced, 'a placed order was opened again');
      else
        this.check(
          this.kept === (metodopago === 'efectivo' ? 0 : Number(total)),
          'the charges are not the total',
        );
    };
  }

  get isPlaced(): boolean {
    return this.bank.order['estado'] === 'PROC';
  }

  get kept(): number {
    return sumOf(this.bank.bookings.filter((booking) => !booking.returned && !this.waived.has(booking)));
  }

  get stored(): string {
    return [...this.disk.values.values()].join();
  }

  get isPaying(): boolean {
    return TestBed.inject(PaymentFlow).isRunning();
  }

  get isAlive(): boolean {
    return this.life.alive;
  }

  /** Resolves to the result; to nothing when the app was killed before it had one. */
  async press(press: Press): Promise<OrderResult | undefined> {
    this.step = () => undefined;
    const { dialogs } = this.isAlive && this.app ? this.app : this.start();
    const cart = TestBed.inject(CartManagerService);
    const payment = TestBed.inject(OrderPayment);
    if (press.signedOutBefore) {
      await TestBed.inject(SessionService).reset();
      signIn();
    }
    cart.update(() => ORDER);

    const { way, delivery } = press;
    const choices: CheckoutChoices | undefined =
      way === 'openCart'
        ? undefined
        : {
            ...WAYS[way],
            address: ADDRESS,
            variant: press.fast ? FAST_CHECKOUT : STEPS_CHECKOUT,
            freight: { amount: delivery, amountWithNoTax: delivery, tax: 0 } as Freight,
          };
    const pay = () => (choices ? payment.pay(async () => choices) : payment.resume());
    if (choices) this.total = totalsOf(ORDER, choices).total;

    let [steps, writes] = [0, 0];
    this.storeFails = () => writes++ >= (press.storeFailsFrom ?? Infinity);
    this.step = () => {
      if (steps === press.impatientAt) {
        void pay().then(({ kind }) => this.check(kind === 'cancelled', 'a second press was taken'));
        void cart.stopPurchase();
      }
      if (steps++ === press.restartAt) this.life.alive = false;
    };
    Object.assign(this.bank, { faults: [...press.faults], challenges: press.challenges });
    vi.spyOn(dialogs, 'alert').mockImplementation(async () => {
      if (press.paysAgain) this.bank.bookings.forEach((booking) => this.waived.add(booking));
      const closed = async () => ({ role: press.paysAgain ? 'yes' : 'cancel' });
      return { onWillDismiss: closed, onDidDismiss: closed, dismiss: async () => true };
    });

    let result: OrderResult | undefined;
    void pay().then((outcome) => {
      this.step = () => undefined;
      if (this.isAlive) result = outcome;
    });
    await vi.runAllTimersAsync();
    this.check(!!result || !this.isAlive, 'a payment never ended');
    return result;
  }

  private start(): TestApp {
    TestBed.resetTestingModule();
    const life = (this.life = { alive: true });
    const onStep = async () => {
      if (life.alive) this.step();
      if (!life.alive) await new Promise(() => undefined);
    };
    // The error log and the session's lists are not this test's matter.
    const isCharges = (key: string) => key.includes(String(ORDER.orderId));
    const store = new TestStore();
    store.get = (key) => this.disk.get(key);
    store.keys = () => this.disk.keys();
    store.remove = async (key) => {
      if (isCharges(key)) await onStep();
      await this.disk.remove(key);
    };
    store.set = async (key, value) => {
      if (!isCharges(key)) return;
      await onStep();
      if (value && this.storeFails()) throw new Error('The disk is full');
      await this.disk.set(key, value);
    };
    this.bank.onStep = onStep;
    const app = (this.app = setUpApp({ provide: Store, useValue: store }, ...this.bank.providers));
    this.bank.answerOn(app.shop);
    app.shop.on(RESTConfig.WS_RELEASE_PRODUCT_DETAIL, () => {
      const entries = [...this.disk.values.values()].map((text) => JSON.parse(text) as LedgerEntry | null);
      this.check(
        !this.isPaying && !entries.some((entry) => entry?.authorization),
        'goods were released too early',
      );
      return [{ estado: 1 }];
    });
    signIn();
    return app;
  }

  private check(holds: boolean, wrong: string): void {
    if (!holds) this.wrongs.push(wrong);
  }
}

beforeEach(() => {
  vi.useFakeTimers();
  for (const level of ['debug', 'warn', 'log'] as const) vi.spyOn(console, level).mockReturnValue();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

it('ends every payment with the order paid exactly, or with everything returned, or with a warning', async () => {
  const ends = new Set<string>();
  await fc.assert(
    fc.asyncProperty(fc.array(presses, { minLength: 1, maxLength: 5 }), async (presses) => {
      const world = new World();
      for (const press of presses) {
        const result = await world.press(press);
        expect(world.wrongs).toEqual([]);
        expect(world.stored).not.toMatch(new RegExp(`${CARD_NUMBER}|"987"|-token|"token"`));
        ends.add(
          `${result?.kind ?? 'killed'}${result && 'repeated' in result && result.repeated ? ' again' : ''}`,
        );

        if (result?.kind === 'placed') expect([world.isPlaced, world.stored]).toEqual([true, '']);
        if (result?.kind === 'refused' || result?.kind === 'failed') {
          expect(
            world.kept === 0 || world.isPlaced || noticeOf(result)?.dialog?.includes('Call Center'),
          ).toBe(true);
        }
        // After a restart or a sign-out, the cart of a placed order is a new one.
        if (result?.kind === 'placed' || (world.isPlaced && !world.isAlive)) break;
      }
    }),
    { seed: 20_261, numRuns: 1500 },
  );
  // The runs reach every kind of end.
  expect([...ends].sort()).toEqual([
    'cancelled',
    'failed',
    'killed',
    'placed',
    'placed again',
    'refused',
    'unknown',
    'unplaced',
    'unplaced again',
  ]);
}, 120_000);
