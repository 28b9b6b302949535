import { TestBed } from '@angular/core/testing';
import fc from 'fast-check';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { RESTConfig } from '@/config/rest-config';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { Reservation } from '@/modules/cart/providers/reservation';
import { LedgerEntry, sumOf } from '@/modules/ledger/model/charge';
import { Ledger } from '@/modules/ledger/providers/ledger';
import { PaymentTurn } from '@/modules/ledger/providers/payment-turn';
import { Freight } from '@/modules/orders/model/freight';
import { totalsOf } from '@/modules/orders/model/order-choices';
import { FAST_CHECKOUT, STEPS_CHECKOUT } from '@/modules/payments/model/checkout-variant';
import { noticeOf } from '@/modules/payments/model/notice';
import { PaidOrder } from '@/modules/payments/model/paid-order';
import { PaymentResult } from '@/modules/payments/model/payment';
import { GiftCardPayment } from '@/modules/rewards/providers/gift-card-payment';
import { SessionService } from '@/modules/session/providers/session-service';
import { FraudCheck } from '@/platform/fraud-check';
import { Store } from '@/platform/storage/store';
import { setUpApp, signIn, TestApp } from '@/testing/app';
import { Booking, Fault, FAULTS, TestBank, Transfer, transfersOf } from '@/testing/bank';
import { ADDRESS, CARD_NUMBER, ORDER, WAYS } from '@/testing/payments';
import { TestStore } from '@/testing/store';
import { SinpeMovil, SinpeSale } from './methods/sinpe-movil';
import { CheckoutChoices, OrderPayment, OrderResult } from './order-payment';

/** One thing that the customer does, and all that goes wrong meanwhile. */
const presses = fc.record({
  way: fc.constantFrom(...(Object.keys(WAYS) as (keyof typeof WAYS)[]), 'sinpe', 'sinpe', 'openCart'),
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

const runs = fc.record({
  presses: fc.array(presses, { minLength: 1, maxLength: 5 }),
  pairsAgain: fc.boolean(),
});

const sinpe = (sale: SinpeSale) =>
  TestBed.runInInjectionContext(
    () => new SinpeMovil(sale, { type: 'O', identification: 'A1' }, async () => ({})),
  );

/** A phone's disk and a bank, which both outlive the app. `wrongs` lists the rules that were broken. */
abstract class World<Result extends PaymentResult<unknown, unknown>> {
  readonly bank = new TestBank();
  readonly wrongs: string[] = [];
  private readonly disk = new TestStore();
  /** What the customer has been warned of, and has chosen to leave to the call centre. */
  private readonly waived = new Set<Booking>();
  private readonly waivedTransfers = new Set<Transfer>();
  /** The transfers that the app knows to be paired, by reference, unless they are left to the call centre. */
  private readonly counted = new Map<unknown, number>();
  private app?: TestApp;
  private life = { alive: false };
  private step: () => void = () => undefined;
  private storeFails = () => false;
  protected total = 0;

  constructor(pairsAgain: boolean) {
    const { bank } = this;
    Object.assign(bank, {
      pairsAgain,
      transfers: transfersOf(6000, 5000, 4000, 3000, 2500, 7000, 4500, 6500),
    });
    const checkCharge = (isDue: boolean) => {
      this.check(!this.isPlaced, 'a placed purchase was charged');
      this.check(isDue, 'more than the total was charged');
      this.check(this.stored.includes('"state":"sent"'), 'a charge was sent before it was noted');
    };
    bank.onCharge = (amount) => checkCharge(this.kept + amount <= this.total);
    bank.onPair = ({ codReferencia }) => {
      checkCharge([...this.counted.values()].reduce((sum, amount) => sum + amount, 0) < this.total);
      this.check(!this.counted.has(codReferencia), 'a transfer was paired twice');
    };
    bank.onRecord = ({ codreferencia, monto }) => this.counted.set(codreferencia, Number(monto));
  }

  abstract get isPlaced(): boolean;

  /** Gets the app ready for the press, and resolves to the press itself. */
  protected abstract prepare(press: Press): Promise<() => Promise<Result>>;

  /** Whether the money is right for a sale that is being saved. Transfers may exceed the total. */
  protected checkSale(total: number, way: 'cash' | 'charged' | 'sinpe'): void {
    const paired = this.bank.transfers.filter(({ paired }) => paired);
    this.check(this.kept === (way === 'charged' ? total : 0), 'the charges are not the total');
    this.check(
      way !== 'sinpe' || sumOf(paired.map(({ monto: amount }) => ({ amount }))) >= total,
      'the transfers fall short of the total',
    );
    const isAsked = paired.every((transfer) => this.waivedTransfers.has(transfer));
    this.check(way === 'sinpe' || isAsked, 'after a paired transfer, the customer paid another way unasked');
  }

  get kept(): number {
    return sumOf(this.bank.bookings.filter((booking) => !booking.returned && !this.waived.has(booking)));
  }

  /** The end of a session leaves null under the keys that it wipes. */
  get stored(): string {
    return [...this.disk.values.values()].filter((text) => text !== 'null').join();
  }

  /**
   * The stored purchases that are neither placed nor closed. A closed one stays stored if the customer has also sent
   * money that did not pay for it.
   */
  get unfinished(): LedgerEntry[] {
    const entries = [...this.disk.values.values()]
      .map((text) => JSON.parse(text) as LedgerEntry | null)
      .filter((entry): entry is LedgerEntry => !!entry?.charges)
      .sort((one, other) => one.revision - other.revision);
    // Of several copies, the latest counts.
    return [...new Map(entries.map((entry) => [entry.orderId, entry])).values()].filter(
      ({ stage }) => stage !== 'placed' && stage !== 'closed',
    );
  }

  get isPaying(): boolean {
    return TestBed.inject(PaymentTurn).isTaken();
  }

  get isAlive(): boolean {
    return this.life.alive;
  }

  /** Resolves to the result; to nothing when the app was killed before it had one. */
  async press(press: Press): Promise<Result | undefined> {
    this.step = () => undefined;
    const { dialogs } = this.isAlive && this.app ? this.app : this.start();
    if (press.signedOutBefore) {
      await TestBed.inject(SessionService).reset();
      signIn();
    }
    const pay = await this.prepare(press);

    let [steps, writes] = [0, 0];
    this.storeFails = () => writes++ >= (press.storeFailsFrom ?? Infinity);
    this.step = () => {
      if (steps === press.impatientAt) {
        void pay().then(({ kind }) => this.check(kind === 'cancelled', 'a second press was taken'));
        void TestBed.inject(Reservation).stopPurchase();
      }
      if (steps++ === press.restartAt) this.life.alive = false;
    };
    Object.assign(this.bank, { faults: [...press.faults], challenges: press.challenges });
    vi.spyOn(dialogs, 'alert').mockImplementation(async ({ message }) => {
      const isWarning = String(message).includes('Call Center');
      if (isWarning && press.paysAgain) {
        this.bank.bookings.forEach((booking) => this.waived.add(booking));
        for (const transfer of this.bank.transfers) if (transfer.paired) this.waivedTransfers.add(transfer);
        this.counted.clear();
      }
      const closed = async () => ({ role: press.paysAgain || !isWarning ? 'yes' : 'cancel' });
      return { onWillDismiss: closed, onDidDismiss: closed, dismiss: async () => true };
    });

    let result: Result | undefined;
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
    const isCharges = (key: string) => new RegExp(`${ORDER.orderId}|TR|gift-card`).test(key);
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
    const app = (this.app = setUpApp(
      { provide: Store, useValue: store },
      { provide: FraudCheck, useValue: { cargarKountSession: async () => 'device' } },
      ...this.bank.providers,
    ));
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

  protected check(holds: boolean, wrong: string): void {
    if (!holds) this.wrongs.push(wrong);
  }
}

class OrderWorld extends World<OrderResult> {
  constructor(pairsAgain: boolean) {
    super(pairsAgain);
    this.bank.onSave = ({ estado, metodopago, total }) => {
      if (estado !== 'PROC') this.check(!this.isPlaced, 'a placed order was opened again');
      else
        this.checkSale(
          Number(total),
          metodopago === 'efectivo' ? 'cash' : metodopago === 'sinpe' ? 'sinpe' : 'charged',
        );
    };
  }

  get isPlaced(): boolean {
    return this.bank.order['estado'] === 'PROC';
  }

  protected async prepare({ way, delivery, fast }: Press) {
    const payment = TestBed.inject(OrderPayment);
    TestBed.inject(OpenOrder).update(() => ORDER);
    if (way === 'openCart') {
      return async () => {
        const [entry] = (await TestBed.inject(Ledger).entries()) as LedgerEntry<PaidOrder>[];
        return entry ? payment.resume(entry.record) : ({ kind: 'cancelled' } as const);
      };
    }

    const choices: CheckoutChoices = {
      ...(way === 'sinpe'
        ? { card: { issuer: way }, method: sinpe({ orderId: Number(ORDER.orderId), log: () => undefined }) }
        : WAYS[way]),
      address: ADDRESS,
      variant: fast ? FAST_CHECKOUT : STEPS_CHECKOUT,
      freight: { amount: delivery, amountWithNoTax: delivery, tax: 0 } as Freight,
    };
    this.total = totalsOf(ORDER, choices).total;
    return () => payment.pay(async () => choices);
  }
}

/** Before each press the card is composed anew, at times with another amount. */
class GiftCardWorld extends World<PaymentResult<unknown, unknown>> {
  /** The redemption codes that the shop got with a transfer or a gift card. One purchase may use only one code. */
  readonly codes = new Set<unknown>();

  constructor(pairsAgain: boolean) {
    super(pairsAgain);
    const { onRecord } = this.bank;
    this.bank.onRecord = (record) => (onRecord(record), this.codes.add(record['idordencompra']));
    this.bank.onGiftCard = ({ codCanje, monto, codtr }) => {
      this.codes.add(codCanje);
      this.checkSale(Number(monto), codtr ? 'charged' : 'sinpe');
    };
  }

  get isPlaced(): boolean {
    return this.bank.giftCards.length > 0;
  }

  protected async prepare({ fast: bySinpe, delivery: more }: Press) {
    const payment = TestBed.inject(GiftCardPayment);
    const card = await payment.withCode({ amount: 12_000 + more, email: 'luis@correo.test' });
    this.total = card.amount;
    payment.option.set(bySinpe ? { issuer: 'sinpe' } : WAYS.savedCard.card);
    return () =>
      bySinpe
        ? payment.payBySinpe(card, async () => sinpe({ giftCardCode: card.cardPublicCode }))
        : payment.payByCard(card);
  }
}

/** Ample, since a test that runs out of time goes on into the next one and mixes up its books. */
const TIME_LIMIT_MS = 600_000;
const SECRETS = new RegExp(`${CARD_NUMBER}|"987"|-token|"token"`);
const EVERY_END = [
  'cancelled',
  'failed',
  'killed',
  'placed',
  'placed again',
  'refused',
  'unknown',
  'unplaced',
  'unplaced again',
];

const endOf = (result?: PaymentResult<unknown, unknown>) =>
  `${result?.kind ?? 'killed'}${result && 'repeated' in result && result.repeated ? ' again' : ''}`;

beforeEach(() => {
  vi.useFakeTimers();
  for (const level of ['debug', 'warn', 'log'] as const) vi.spyOn(console, level).mockReturnValue();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

it(
  'ends every payment with the order paid exactly, or with everything returned, or with a warning',
  async () => {
    const ends = new Set<string>();
    await fc.assert(
      fc.asyncProperty(runs, async ({ presses, pairsAgain }) => {
        const world = new OrderWorld(pairsAgain);
        for (const press of presses) {
          const result = await world.press(press);
          expect(world.wrongs).toEqual([]);
          expect(world.stored).not.toMatch(SECRETS);
          ends.add(endOf(result));

          if (result?.kind === 'placed') expect([world.isPlaced, world.unfinished]).toEqual([true, []]);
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
    expect([...ends].sort()).toEqual(EVERY_END);
  },
  TIME_LIMIT_MS,
);

it(
  'saves a gift card only when it is paid, once, and under the code on which the money lies',
  async () => {
    const ends = new Set<string>();
    await fc.assert(
      fc.asyncProperty(runs, async ({ presses, pairsAgain }) => {
        const world = new GiftCardWorld(pairsAgain);
        for (const press of presses) {
          const result = await world.press(press);
          expect(world.wrongs).toEqual([]);
          expect(world.stored).not.toMatch(SECRETS);
          expect(world.codes.size).toBeLessThan(2);
          ends.add(endOf(result));

          if (result?.kind === 'placed') expect([world.isPlaced, world.unfinished]).toEqual([true, []]);
          // Once its charges are gone from the store, the next card is another purchase.
          if (world.isPlaced && !world.unfinished.length) break;
        }
      }),
      { seed: 20_262, numRuns: 600 },
    );
    expect([...ends].sort()).toEqual(EVERY_END);
  },
  TIME_LIMIT_MS,
);
