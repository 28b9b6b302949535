/*
 * Runs the checkout's choices together with promotion codes, installment plans, cancelling and the
 * invoice's receiver, against a simulated shop whose answers are queued by operation name. Before
 * each test a customer signs in, an order of two lines is loaded and the checkout is started with
 * an address, a delivery option and a typed card. The services meet in one `CheckoutState`: a code
 * changes its totals, the look-ups fill its lenders, plans and months, and `choices()` shows what
 * would go to the payment. Answers must be queued before the call that needs them; several answers
 * for one operation are used in turn.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { LineProducts } from '@/modules/cart/providers/line-products';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { Reservation } from '@/modules/cart/providers/reservation';
import { LedgerEntry } from '@/modules/ledger/model/charge';
import { Ledger } from '@/modules/ledger/providers/ledger';
import { Freight, FreightMapper } from '@/modules/orders/model/freight';
import { InstallmentMethod, InstallmentQuotaOption } from '@/modules/orders/model/installments';
import { Subsidiary } from '@/modules/orders/model/subsidiary';
import { groupsOf } from '@/modules/payments/model/amounts';
import { ProfileService } from '@/modules/profile/providers/profile-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { settle, setUpApp, signIn, TestApp } from '@/testing/app';
import { at } from '@/testing/at';
import { answerCart, lineRow, loadCart, OPEN_ORDER, productRow } from '@/testing/cart';
import { lateResponse } from '@/testing/shop';
import { textOf } from '@/util/texts';
import { Row } from '@/util/wire';
import { Cancellation } from './cancellation';
import { CheckoutState } from './checkout-state';
import { InstallmentPlans } from './installment-plans';
import { InvoiceData } from './invoice-data';
import { Promotion } from './promotion';

/**
 * `chooseCard` compares lenders by `id_config`, so two calls with the same number count as the
 * same lender and keep the plans that were read.
 */
const lender = (id_config: number) => ({ id_config, descripcion: `Banco ${id_config}` }) as InstallmentMethod;
/**
 * A plan as the shop sends it: `cuota` is the number of months, with 0 for the single payment, and
 * `estado` is 'A' for an active plan and 'I' for one that is switched off.
 */
const plan = (cuota: number, estado = 'A'): Row => ({ id_det_config: cuota, cuota, estado });
/**
 * `choices()` adds the financing only if the way to pay is "installment" and a lender is set, so
 * this card is always chosen together with a lender.
 */
const FINANCED = { issuer: 'installment' };

let app: TestApp;
let cart: OpenOrder;
let state: CheckoutState;

/** 1,130 colones that can be financed, 3,390 that cannot, and 2,500 of delivery. */
beforeEach(async () => {
  app = setUpApp(Promotion);
  signIn({ email: 'ana@example.com', identification: '1-1234-0567', identificationType: 'F' });
  answerCart(app.shop, [lineRow('A', 1, { tasacero: 'S' }), lineRow('B', 3)]);
  cart = await loadCart();
  state = TestBed.inject(CheckoutState);
  // The state's effect registers its clean-up only when it runs while this flag is true. `settle`
  // lets that happen; without it, ending the purchase would have no clean-up to run and the
  // choices would stay.
  TestBed.inject(SessionManagerService).setCheckoutProcessStarted(true);
  await settle();
  state.address.set({ directionId: 3 });
  // The mapper turns the shop's `monto` into the option's amount. The tests below start from 1130
  // + 3390 + 2500 = 7020.
  state.chooseFreight(FreightMapper.convertResponseToModel({ id_flete: 1, monto: 2500, impuesto: 0 }));
  state.chooseCard({ cardNumber: '4000000000002701', ccvCode: '737' });
});

test('a typed card ends with the purchase', async () => {
  await TestBed.inject(Reservation).stopPurchase();
  await settle();
  // `choices()` is undefined here because the address, the card and the delivery option are all
  // gone, and one missing part would be enough.
  expect([state.card(), state.address(), state.choices()]).toEqual([null, null, undefined]);
});

test('another delivery does not go to the branch of the former one', () => {
  state.branch.set({ subsidiary: 'San Antonio' } as Subsidiary);
  // `chooseFreight` clears the branch whenever it is called, so a branch has to be set after its
  // option, never before.
  state.chooseFreight({ freightId: 2 } as Freight);
  expect(state.choices()?.branch).toBeNull();
});

// `makeFreightFree` remembers the address and option as "3,1", and the delivery is free while the
// current pair gives the same text. The next purchase chooses the same pair on purpose: if the
// remembered text outlived the first purchase, the cost would be 0 again instead of 2500.
test('a delivery that a code has made free costs again in the next purchase', async () => {
  const choose = () => {
    state.address.set({ directionId: 3 });
    state.chooseFreight({ freightId: 1, amount: 2500 } as Freight);
  };
  choose();
  state.makeFreightFree();
  expect(state.deliveryCost()).toBe(0);
  await TestBed.inject(Reservation).stopPurchase();
  await settle();
  choose();
  expect(state.deliveryCost()).toBe(2500);
});

test('after a cancelled purchase, the sold-out lines that it left out have their quantity back', async () => {
  // The stored note says that the customer wanted one unit of A in order 8. The shop and the local
  // order both have A with 0 units, so the quantity can only come back from this note.
  await app.store.set('left-out', { orderId: 8, wanted: { A: 1 } });
  app.shop.on('ConsultaDetOC', [lineRow('A', 0), lineRow('B', 3)]);
  cart.updateLines(8, (lines) => lines.map((line) => ({ ...line, quantity: line.key === 'A' ? 0 : 3 })));
  // `review` drops the lines without units, which leaves B alone. The cancellation must therefore
  // bring back a line that the local order no longer holds.
  await state.review();
  expect(cart.lines()).toHaveLength(1);
  app.dialogs.willPress('Aceptar');
  await TestBed.inject(Cancellation).cancel();
  await settle();
  expect(cart.lines().map(({ quantity }) => quantity)).toEqual([1, 3]);
});

test('the save that drops a code from another phone drops its discount too', async () => {
  // The code sits on the order without `Promotion` having applied it, as it would if another phone
  // had done so. `saveDraft` has to strip it first: 7020 is the full total, while a discount left
  // behind would give 6520.
  cart.update((order) => ({ ...order, coupon: 'PROMO', orderDiscount: 500 }));
  await state.saveDraft();
  expect(app.shop.sent('ModificarOC')).toMatchObject([{ cupon: '', descuento: '0', total: '7020' }]);
});

describe('a code', () => {
  let promotion: Promotion;
  beforeEach(() => {
    promotion = TestBed.inject(Promotion);
    promotion.begin();
  });

  // `order` holds the fields that differ once the code is applied, or the error that the second
  // reading of the order meets. An `estado` of 0 means that the shop accepts the code, and 1 that
  // it refuses it.
  async function apply(order: Row | Error, estado = 0) {
    app.shop.on('APLICACUPON', [{ estado }]);
    // The order is read twice, so the two answers must stay in this order. The second one has the
    // delivery cost of 2500 unless the test overrides it, since a cost of 0 there is what tells
    // that the code made the delivery free.
    app.shop.on(
      'ConsultaOC',
      // Before the code, and after it.
      [OPEN_ORDER],
      order instanceof Error ? order : [{ ...OPEN_ORDER, costoentrega: 2500, ...order }],
    );
    // The trailing space and the small letters are deliberate: the shop must get the code as
    // "PROMO".
    promotion.giftCardCode.set('promo ');
    await promotion.applyUserGiftCard();
  }

  // From 7020, a discount of 400 leaves 6620, and a free delivery leaves 4520. A code that is
  // refused or cannot be confirmed must leave the total at 7020, and no loading indicator may stay
  // open in any of these cases.
  test.each([
    ['gives a discount counts', { descuento: 400 }, 0, 6620, true, 'La orden ha sido actualizada'],
    ['makes the delivery free counts', { costoentrega: 0 }, 0, 4520, true, 'La orden ha sido actualizada'],
    [
      'the shop refuses does not count',
      {},
      1,
      7020,
      false,
      'El código ingresado no corresponde a una promoción o tarjeta de regalo válida',
    ],
    [
      'cannot be confirmed does not count',
      new Error('down'),
      0,
      7020,
      false,
      'La promoción no se puede aplicar por el momento',
    ],
  ])('that %s', async (_, order, estado, total, isApplied, toast) => {
    await apply(order, estado);
    expect(app.shop.sent('APLICACUPON')).toMatchObject([{ codCanje: 'PROMO' }]);
    expect([state.totals().total, promotion.hasCouponAplied()]).toEqual([total, isApplied]);
    expect([app.dialogs.toasts, app.dialogs.indicators]).toEqual([[toast], 0]);
  });

  test("that is good for the delivery does not take the lines' discounts off once more", async () => {
    // The 500 are already on line A, and the order repeats them as its own discount. Counted once,
    // 1130 + 3390 - 500 gives 4020; taking them off a second time would give 3520.
    app.shop.on('ConsultaDetOC', [lineRow('A', 1, { descuento: 500 }), lineRow('B', 3)]);
    await loadCart();
    await apply({ costoentrega: 0, descuento: 500 });
    expect(state.totals()).toMatchObject({ discount: 500, total: 4020 });
  });

  test('after which a product has a new price charges the tax of that price', async () => {
    // The products are read once at the old price, and only then does the shop change it. Applying
    // the code must read them anew.
    await TestBed.inject(LineProducts).refresh();
    app.shop.on('ConsultaArticuloswebv2', ({ articulo }: Row) => [
      productRow(String(articulo), articulo === 'A' ? { precio: 2260, precio_siv: 2000, impuesto: 260 } : {}),
    ]);
    await apply({ descuento: 400 });
    // The subtotal is 2000 for A, 3 × 1000 for B and 2500 for the delivery. The tax is 260 + 390 =
    // 650, and 7500 + 650 - 400 gives 7750. With the old tax of A, 130, the total would be wrong
    // by 130.
    expect(state.totals()).toMatchObject({ subtotal: 7500, tax: 650, total: 7750 });
  });

  test('that is only typed stays when the customer comes back to the screen', () => {
    promotion.giftCardCode.set('PRO');
    // `begin` runs on each visit to the screen, so it must not empty a field that the customer has
    // started to fill.
    promotion.begin();
    expect(promotion.giftCardCode()).toBe('PRO');
  });

  test('that is typed but not applied holds the payment up once, and one that was refused does not', async () => {
    await apply({}, 1);
    // The refused code was already answered with a message, so it does not stop the payment a
    // second time.
    expect(await promotion.letsPay()).toBe(true);
    promotion.giftCardCode.set('other');
    // The clock is faked only now, after `apply` has finished, so that nothing in the preparation
    // waits for a timer that does not move.
    vi.useFakeTimers();
    const first = vi.fn();
    const press = promotion.letsPay().then(first);
    // `letsPay` answers after half a second. Otherwise the second tap of a double tap would start the payment.
    await vi.advanceTimersByTimeAsync(400);
    expect([first.mock.calls, app.dialogs.toasts.at(-1)]).toEqual([
      [],
      textOf('messages.promotionNotApplied'),
    ]);
    await vi.advanceTimersByTimeAsync(200);
    await press;
    // The first press answers false, somewhere between 400 and 600 milliseconds. The second
    // answers true and is awaited while the clock stands still, so it must not wait for a timer.
    expect([first.mock.calls, await promotion.letsPay()]).toEqual([[[false]], true]);
  });

  test('is shared out over the lines only while installments are chosen, and counts once', async () => {
    await apply({ descuento: 400 });
    state.chooseCard(FINANCED, lender(1));
    // The 400 are split by the lines' amounts: 1130 and 3390 are 1 to 3, hence 100 and 300.
    expect(state.lines().map(({ discount }) => discount)).toEqual([100, 300]);
    // B and the delivery are paid at once: 3390 - 300 + 2500 = 5590. A is financed: 1130 - 100 =
    // 1030. Together they are 6620, so sharing the discount out does not count it twice.
    expect(groupsOf(cart.order(), state.orderChoices(), { A: 3 })).toEqual([
      { months: 0, amount: 5590 },
      { months: 3, amount: 1030 },
    ]);
    state.months.set({ A: 3 });
    expect(TestBed.inject(InstallmentPlans).calculateMonthlyInstallment(at(state.lines(), 0))).toBe(1030 / 3);
    // Without installments the discount belongs to the order as a whole again, and the total must
    // not move.
    state.chooseCard({ issuer: 'cash' });
    expect(state.totals().total).toBe(6620);
  });

  test('is undone when the customer cancels, also after another visit, and not before they agree', async () => {
    await apply({ descuento: 400 });
    promotion.begin();
    expect([promotion.hasCouponAplied(), state.totals().total]).toEqual([true, 6620]);
    // The two buttons answer two dialogs in turn. The first `goBack` is declined and may release
    // nothing; the second is agreed to, saves the order without the code and releases both lines.
    app.dialogs.willPress('Cancelar', 'Aceptar');
    await TestBed.inject(Cancellation).goBack({ withCode: true });
    expect(app.shop.sent('LiberaArticulo')).toEqual([]);
    await TestBed.inject(Cancellation).goBack({ withCode: true });
    expect(app.shop.sent('ModificarOC').at(-1)).toMatchObject({ cupon: '', descuento: '0' });
    expect(app.shop.sent('LiberaArticulo')).toHaveLength(2);
    expect(app.navigation.push).toHaveBeenCalledWith('CartPage', {}, expect.anything());
  });
});

describe('installments', () => {
  test('a lender needs an active plan for some line', async () => {
    // The position is the lender's id. Lender 0 has just the single payment, the longer plan of
    // lender 1 is switched off, and the request for lender 2 fails, which must not spoil the
    // search for the others.
    const offers = [[plan(0)], [plan(0), plan(3, 'I')], new Error('down'), [plan(0), plan(6, '')]];
    app.shop.on('ConsultaCuotas', [0, 1, 2, 3].map(lender));
    app.shop.on('ConsultaCuotasDetXArt', ({ idConfig }: Row) => offers[Number(idConfig)]);
    TestBed.inject(InstallmentPlans).findLenders();
    await expect.poll(() => state.lenders()).toMatchObject([{ id_config: 3 }]);
  });

  test('the lines that allow installments are asked for first', async () => {
    // Reversed, the cart has B first, so the expected order of A before B cannot come from the
    // order of the lines. A is the line that can be financed.
    cart.updateLines(8, (lines) => [...lines].reverse());
    app.shop.on('ConsultaCuotas', [lender(3)]).on('ConsultaCuotasDetXArt', []);
    TestBed.inject(InstallmentPlans).findLenders();
    await settle();
    expect(app.shop.sent('ConsultaCuotasDetXArt')).toMatchObject([
      { codarticulo: 'A' },
      { codarticulo: 'B' },
    ]);
  });

  test('the lenders are looked up once for a purchase, and again only after a failure', async () => {
    const plans = TestBed.inject(InstallmentPlans);
    // Gives the number of requests since the test began, not those of the latest call. That is why
    // the expected counts are 1, 2, 2: the first look-up fails, the second repeats it, and the
    // third finds the lenders already there.
    const lookUps = async () => {
      plans.findLenders();
      await settle();
      return app.shop.sent('ConsultaCuotas').length;
    };
    app.shop.on('ConsultaCuotas', new Error('down'), [lender(3)]).on('ConsultaCuotasDetXArt', [plan(6)]);
    expect([await lookUps(), await lookUps(), await lookUps()]).toEqual([1, 2, 2]);
    expect(state.lenders()).toMatchObject([{ id_config: 3 }]);

    // The end of the purchase empties the lenders, so the next purchase has to ask again.
    await TestBed.inject(Reservation).stopPurchase();
    await settle();
    expect([state.lenders(), await lookUps()]).toEqual([[], 3]);
  });

  // The 40 seconds cover both steps together. If the lenders take 30 of them, 10 are left for the
  // plans; a separate limit for each step would still be waiting when the second look-up starts.
  test.each([
    ['the lenders come too late', 40_000],
    ['the lenders come late, and their plans never', 30_000],
  ])('the look-up is given up after 40 seconds in all, and then repeated, when %s', async (_, lateness) => {
    vi.useFakeTimers();
    const plans = TestBed.inject(InstallmentPlans);
    const late = lateResponse();
    app.shop.on('ConsultaCuotas', late.response, [lender(3)]);
    app.shop.on('ConsultaCuotasDetXArt', lateResponse().response);
    plans.findLenders();
    await vi.advanceTimersByTimeAsync(lateness);
    late.give([lender(3)]);
    await vi.advanceTimersByTimeAsync(40_000 - lateness);
    // The plans can be read from now on, but the repeated call gets this answer only if the first
    // look-up has been given up by then.
    app.shop.on('ConsultaCuotasDetXArt', [plan(6)]);
    plans.findLenders();
    await settle();
    vi.useRealTimers();
    expect(state.lenders()).toMatchObject([{ id_config: 3 }]);
  });

  // An earlier choice is kept if it is offered and is more than 0, as with 6. A choice of 12 that
  // is not offered, or of 0, gives way to 3. Without plans, 0 is taken.
  test.each([
    [[0, 3, 6], undefined, 3],
    [[12], undefined, 12],
    [[], undefined, 0],
    [[0, 3, 6], 6, 6],
    [[0, 3, 6], 12, 3],
    [[0, 3, 6], 0, 3],
  ])('of the plans %j, after a choice of %s, %i months are taken', async (offered, earlier, months) => {
    app.shop.on(
      'ConsultaCuotasDetXArt',
      offered.map((cuota) => plan(cuota)),
    );
    // The months are set before the lender because `chooseCard` empties the plans of another
    // lender but leaves the months, so `load` can meet a choice made under the former lender.
    state.months.set({ A: earlier });
    state.chooseCard(FINANCED, lender(1));
    await TestBed.inject(InstallmentPlans).load();
    expect(state.choices()?.financing?.months).toEqual({ A: months });
  });

  // Both the single payment and a line without plans have 0 months, so the amount cannot follow
  // from the months alone: the first costs the whole 1130, the second 0. Neither may end in a
  // division by zero.
  test.each([
    ['6 months', [0, 6], 6, 1130 / 6],
    ['the single payment', [0, 6], 0, 1130],
    ['no plan', [], 0, 0],
  ])('with %s, a month costs its part of the line', async (_, offered, months, amount) => {
    app.shop.on(
      'ConsultaCuotasDetXArt',
      offered.map((cuota) => plan(cuota)),
    );
    state.chooseCard(FINANCED, lender(1));
    const plans = TestBed.inject(InstallmentPlans);
    await plans.load();
    const line = at(state.lines(), 0);
    plans.updateInstallmentMonths(line, months);
    expect(plans.calculateMonthlyInstallment(line)).toBe(amount);
  });

  test('a plan that is switched off or too long is neither offered nor taken, but the single payment stays', async () => {
    // Two entries are less obvious: the single payment stays although it is switched off, and the
    // plan for 6 months counts although it has no `estado`. The 3 months are off and 36 are too
    // long, which makes 6 the choice.
    const offered = [plan(0, 'I'), plan(3, 'I'), plan(36), { id_det_config: 6, cuota: 6 }, plan(12)];
    app.shop.on('ConsultaCuotasDetXArt', offered);
    state.chooseCard(FINANCED, lender(1));
    await TestBed.inject(InstallmentPlans).load();
    expect({ offered: state.plans()['A']?.map(({ cuota }) => cuota), chosen: state.months() }).toEqual({
      offered: [0, 6, 12],
      chosen: { A: 6 },
    });
  });

  test('for each number of months, the lender gets the plan of a product that is paid in that many', () => {
    const offered = (id: number) =>
      [3, 6].map((cuota) => ({ id_det_config: id + cuota, cuota }) as InstallmentQuotaOption);
    // This has to come before the plans are set, because choosing a new lender empties them.
    state.chooseCard(FINANCED, lender(1));
    state.plans.set({ A: offered(10), B: offered(20) });
    state.months.set({ A: 3, B: 6 });
    const told = (months: number) =>
      state.choices()?.financing?.plans.find(({ cuota }) => cuota === months)?.id_det_config;
    // A has the ids 13 and 16, B has 23 and 26. A plain list of offers would give 16 for 6 months,
    // the plan of A, although B is the product paid in 6. `offeredPlans` puts the chosen 13 and 26
    // in front, and the first match wins.
    expect([told(3), told(6)]).toEqual([13, 26]);
  });

  test('a line whose plans could not be read holds the customer up until they can', async () => {
    const plans = TestBed.inject(InstallmentPlans);
    // The shop can fail in two ways, with a lost connection or with an error inside its answer.
    // Both must hold the customer up and show the same message, and the next call must read again.
    app.shop.on('ConsultaCuotasDetXArt', new Error('down'), { error: 'ORA-01013' }, [plan(0), plan(3)]);
    state.chooseCard(FINANCED, lender(1));
    expect([await plans.require(), await plans.require(), await plans.require()]).toEqual([
      false,
      false,
      true,
    ]);
    const failure = 'Error al conectar con nuestros servicios. Intente nuevamente más tarde';
    expect(app.dialogs.toasts).toEqual([failure, failure]);
  });
});

describe("the invoice's receiver", () => {
  // With this flag set, the receiver comes from what the phone has. Tests that set it to false
  // make the service read the customer's record from the shop.
  beforeEach(() => TestBed.inject(SessionManagerService).set('userInfoUpdated', true));

  test('is the one that the shop has, also when its record could not be read at first', async () => {
    const invoice = TestBed.inject(InvoiceData);
    TestBed.inject(SessionManagerService).set('userInfoUpdated', false);
    const record = { cedula_factura: '3-101-123456', tipo_id_factura: 'J', correo_factura: 'pagos@firma.cr' };
    app.shop.on('ConsultaMaestra', new Error('down'), [{ ...record, nombre_factura: 'FIRMA S.A.' }]);
    // The stub knows the company only by its number without hyphens, so the right name also proves
    // that the number was cleaned before the look-up.
    app.shop.on('ConsultaNombreXID', ({ identificacion }) => [
      { Nombre: identificacion === '3101123456' ? 'FIRMA S.A.' : 'ANA MORA' },
    ]);
    await invoice.verifyFEInfo();
    // A record that could not be read is not the same as an unknown receiver: both flags stay
    // false, and `require` tries again.
    expect([invoice.isFEInfoLoaded(), invoice.isUnknown()]).toEqual([false, false]);

    expect([await invoice.require(), await invoice.saveUser()]).toEqual([true, true]);
    expect(invoice.user().feFullName).toBe('FIRMA S.A.');
    expect(app.shop.sent('ModificarUsuario')).toEqual([]);
  });

  test('has a name before the loading indicator closes, so nobody opens the editor without it', async () => {
    const invoice = TestBed.inject(InvoiceData);
    TestBed.inject(SessionManagerService).set('userInfoUpdated', false);
    app.shop.on('ConsultaMaestra', [{ identificacion: '112340567', tipo_identificacion: 'F' }]);
    app.shop.on('ConsultaNombreXID', [{ Nombre: 'ANA MORA' }]);
    const names: unknown[] = [];
    // Stands in for the closing of the indicator and notes the name at that moment, which shows
    // the order of the two events.
    const dismiss = async () => void names.push(invoice.user().feFullName);
    vi.spyOn(app.dialogs, 'loading').mockResolvedValue({ dismiss });
    await invoice.verifyFEInfo();
    expect(names).toEqual(['ANA MORA']);
    expect(app.shop.sent('ConsultaNombreXID')).toHaveLength(1);
  });

  test('is filled from the profile, and stays unsaved until a save has succeeded', async () => {
    const invoice = TestBed.inject(InvoiceData);
    app.shop.on('ConsultaNombreXID', [{ Nombre: 'ANA MORA' }]);
    app.shop.on('ModificarUsuario', new Error('down'), [{ estado: 0 }]);
    await invoice.verifyFEInfo();
    expect(app.shop.sent('ConsultaNombreXID')).toMatchObject([{ identificacion: '112340567' }]);
    expect(await invoice.saveUser()).toBe(false);

    await invoice.verifyFEInfo();
    expect([await invoice.saveUser(), await invoice.saveUser()]).toEqual([true, true]);
    // The first request is the one that failed. Just one more may follow, so the second of the two
    // saves found nothing left to send.
    expect(app.shop.sent('ModificarUsuario').slice(1)).toMatchObject([
      { nombre_factura: 'ANA MORA', tipo_id_factura: 'F', correo_factura: 'ana@example.com' },
    ]);
  });

  test.each([
    ['the receiver that the shop has', { feIdentification: '112340567', feFullName: 'ANA MORA' }, true],
    ['nobody', {}, false],
  ])('without an answer of the register is %s', async (_, record, isConfirmed) => {
    signIn({ identification: '1-1234-0567', identificationType: 'F', ...record });
    app.shop.on('ConsultaNombreXID', new Error('offline'));
    const invoice = TestBed.inject(InvoiceData);
    await invoice.verifyFEInfo();
    expect([app.dialogs.toasts, invoice.isFEInfoLoaded()]).toEqual([
      isConfirmed ? [] : [textOf('messages.noAnswer')],
      isConfirmed,
    ]);
  });

  // Types P and O cause no request and keep the typed name. For the others the register's name
  // wins if it has one; an empty row or no rows leave the typed name, and the customer may go on.
  test.each([
    ['P', [{ Nombre: 'ANA MORA' }], 'JOHN SMITH', 0],
    ['O', [{ Nombre: 'ANA MORA' }], 'JOHN SMITH', 0],
    ['F', [{ Nombre: 'ANA MORA' }], 'ANA MORA', 1],
    ['F', [{}], 'JOHN SMITH', 1],
    ['J', null, 'JOHN SMITH', 1],
  ])(
    'with an identification of type %s, for which the register answers %j, is %s',
    async (type, answer, name, requests) => {
      signIn({ feIdentificationType: type, feIdentification: '112340567', feFullName: 'JOHN SMITH' });
      app.shop.on('ConsultaNombreXID', answer);
      const invoice = TestBed.inject(InvoiceData);
      expect([await invoice.require(), invoice.user().feFullName]).toEqual([true, name]);
      expect(app.shop.sent('ConsultaNombreXID')).toHaveLength(requests);
    },
  );

  test('with a passport is not looked up in the register, where the number may be that of somebody else', async () => {
    signIn({ identification: '112340567' });
    TestBed.inject(SessionManagerService).set('userInfoUpdated', false);
    app.shop.on('ConsultaMaestra', [{ identificacion: '112340567', tipo_identificacion: 'P' }]);
    app.shop.on('ConsultaNombreXID', [{ Nombre: 'A STRANGER' }]);
    const invoice = TestBed.inject(InvoiceData);
    expect([await invoice.require(), invoice.isUnknown()]).toEqual([false, false]);
    expect([app.dialogs.toasts, app.shop.sent('ConsultaNombreXID')]).toEqual([
      [textOf('messages.feDataRequired')],
      [],
    ]);
    expect(invoice.user()).toMatchObject({ feIdentificationType: 'P', feIdentification: '112340567' });
  });

  const whole = {
    feIdentificationType: 'F',
    feIdentification: '112340567',
    feFullName: 'ANA MORA',
    feEmail: 'ana@example.com',
  };

  test("that is stored on the phone is enough to pay when the shop's record cannot be read, and is not sent to the shop", async () => {
    signIn(whole);
    app.shop.on('ConsultaMaestra', new Error('down')).on('ConsultaNombreXID', [{ Nombre: 'ANA MORA ROJAS' }]);
    const invoice = TestBed.inject(InvoiceData);
    await invoice.verifyFEInfo();
    // The register's longer name differs from the stored one, so there is a change that `saveUser`
    // would normally send. It must hold it back while the shop's own record is unread, and still
    // let the payment go on.
    expect(invoice.isFEInfoChanged()).toBe(true);

    TestBed.inject(SessionManagerService).set('userInfoUpdated', false);
    expect([await invoice.require(), await invoice.saveUser()]).toEqual([true, true]);
    expect([app.dialogs.toasts, app.shop.sent('ModificarUsuario')]).toEqual([[], []]);
  });

  test.each([
    ['corrected elsewhere gets no name of the former one', { cedula_factura: '207650432' }, 'LUIS SOLÍS'],
    ['the same keeps its name while the register does not answer', {}, 'ANA MORA'],
  ])('that is %s', async (_, corrected, name) => {
    signIn({ identification: '112340567', identificationType: 'F', email: 'ana@example.com' });
    // The first answer serves the first check. Later look-ups know just the corrected number and
    // fail for the old one, so "ANA MORA" can only be a name that was kept.
    app.shop.on('ConsultaNombreXID', [{ Nombre: 'ANA MORA' }], ({ identificacion }) =>
      identificacion === '207650432' ? [{ Nombre: 'LUIS SOLÍS' }] : new Error('down'),
    );
    app.shop
      .on('ModificarUsuario', [{ estado: 0 }])
      .on('ConsultaMaestra', [
        { identificacion: '112340567', tipo_identificacion: 'F', tipo_id_factura: 'F', ...corrected },
      ]);
    const invoice = TestBed.inject(InvoiceData);
    await invoice.verifyFEInfo();
    TestBed.inject(SessionManagerService).set('userInfoUpdated', false);
    expect([await invoice.require(), await invoice.saveUser()]).toEqual([true, true]);
    expect(app.shop.sent('ModificarUsuario')).toMatchObject([{ nombre_factura: name }]);
  });

  test('is soon the one that the shop has when the register hangs', async () => {
    // Only intervals are faked, so `settle` is not held up if it waits for other timers. The jump
    // of 10 seconds ends the wait for a register that never answers.
    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
    signIn({ identification: '1-1234-0567', feIdentification: '112340567', feFullName: 'ANA MORA' });
    app.shop.on('ConsultaNombreXID', () => new Promise(() => undefined));
    const invoice = TestBed.inject(InvoiceData);
    const checked = invoice.verifyFEInfo();
    await settle();
    vi.advanceTimersByTime(10_000);
    vi.useRealTimers();
    await checked;
    expect(invoice.isFEInfoLoaded()).toBe(true);
  });

  test.each(['saved', 'unsaved'])('that is %s follows a number corrected in the profile', async (kept) => {
    const invoice = TestBed.inject(InvoiceData);
    app.shop.on('ModificarUsuario', [{ estado: 0 }]);
    app.shop.on('ConsultaNombreXID', ({ identificacion }) => [
      { Nombre: identificacion === '207650432' ? 'ANA MORA' : 'A STRANGER' },
    ]);
    await invoice.verifyFEInfo();
    if (kept === 'saved') await invoice.saveUser();
    await TestBed.inject(ProfileService).save({ identification: '2-0765-0432' });
    await invoice.verifyFEInfo();
    expect(invoice.user()).toMatchObject({ feIdentification: '2-0765-0432', feFullName: 'ANA MORA' });
  });

  const passport = { identification: 'AB1234567', identificationType: 'P' };
  // The receiver has the profile's number, 123456789, which is why a change of the profile carries
  // over to it. A receiver with a number of its own stays as it is.
  const typed = { feIdentificationType: 'P', feIdentification: '123456789', feFullName: 'JOHN SMITH' };

  test.each([
    [
      'takes over the number of a renewed passport',
      'P',
      typed,
      passport,
      { feIdentification: 'AB1234567', feFullName: 'JOHN SMITH' },
    ],
    [
      'takes over a digit that the passport number lacked',
      'P',
      typed,
      { identification: '0123456789' },
      { feIdentification: '0123456789', feFullName: 'JOHN SMITH' },
    ],
    [
      'loses the name from the register when the number is that of a passport',
      'F',
      { ...typed, feIdentificationType: 'F' },
      { identificationType: 'P' },
      { feFullName: null },
    ],
    [
      'takes over a corrected type and keeps the name',
      'F',
      { ...typed, feIdentificationType: 'F' },
      { identificationType: 'R' },
      { feIdentificationType: 'R', feFullName: 'JOHN SMITH' },
    ],
    [
      'stays when the profile only gets the type that it lacked',
      '',
      typed,
      { identificationType: 'F' },
      typed,
    ],
  ])('after a change of the profile, %s', async (_, identificationType, receiver, changes, expected) => {
    signIn({ identification: '123456789', identificationType, ...receiver });
    app.shop.on('ModificarUsuario', [{ estado: 0 }]);
    await TestBed.inject(ProfileService).save(changes);
    expect(TestBed.inject(InvoiceData).user()).toMatchObject(expected);
  });

  test('that the customer has typed stays when the profile changes', async () => {
    const typed = { feIdentification: '3-101-123456', feFullName: 'FIRMA S.A.', feEmail: 'pagos@firma.cr' };
    signIn({ identification: '1-1234-0567', email: 'ana@example.com', ...typed });
    app.shop.on('ModificarUsuario', [{ estado: 0 }]);
    await TestBed.inject(ProfileService).save({ identification: '2-0765-0432', email: 'ana@example.org' });
    expect(TestBed.inject(InvoiceData).user()).toMatchObject(typed);
  });

  test('does not hold up the save of an order that is paid', async () => {
    const invoice = TestBed.inject(InvoiceData);
    app.shop.on('ConsultaNombreXID', []).on('ModificarUsuario', new Error('down'));
    await invoice.verifyFEInfo();
    // The authorization marks the order as paid. The register knows no name and the save of the
    // receiver would fail, yet both calls must answer true, since the paid order still has to be
    // saved.
    vi.spyOn(TestBed.inject(Ledger), 'read').mockResolvedValue({ authorization: 'A1' } as LedgerEntry);
    await state.review();
    expect({ required: await invoice.require(), saved: await invoice.saveUser() }).toEqual({
      required: true,
      saved: true,
    });
  });

  test('needs the editor when the register knows no name', async () => {
    const invoice = TestBed.inject(InvoiceData);
    app.shop.on('ConsultaNombreXID', []);
    await invoice.verifyFEInfo();
    expect([await invoice.require(), invoice.isUnknown()]).toEqual([false, true]);

    // The editor's result also carries a `name`, which is no field of the receiver. The last
    // expectation checks that it is not copied along.
    app.navigation.openModal.mockResolvedValue({ result: { feFullName: 'Ann Moore', name: 'Ann' } });
    await invoice.showFEInput();
    expect([await invoice.require(), invoice.user().feFullName, invoice.user().name]).toEqual([
      true,
      'Ann Moore',
      undefined,
    ]);
  });
});
