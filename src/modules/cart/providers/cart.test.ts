/*
 * Runs the cart's services together against a shop whose answers each test prepares, and checks
 * what the cart then holds and what was sent. Before each test a customer is signed in and the
 * shop gets an open order, but the cart reads it only when a test loads it or calls an operation
 * that needs it. Answers to one resource are used in turn, so tests with two states load the cart
 * first and change the answers afterwards. A usual unit costs 1130 with tax, so 2 A and 1 B come
 * to 3390.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it } from 'vitest';
import { AppConfig } from '@/config/config';
import { ProductMapper } from '@/modules/catalogue/model/product';
import { FreightMapper } from '@/modules/orders/model/freight';
import { ProductHelperService } from '@/modules/product/providers/product-helper-service';
import { SessionService } from '@/modules/session/providers/session-service';
import { settle, setUpApp, signIn, TestApp } from '@/testing/app';
import { at } from '@/testing/at';
import { answerCart, lineRow, loadCart, OPEN_ORDER, productRow } from '@/testing/cart';
import { lateResponse } from '@/testing/shop';
import { Events } from '@/util/events';
import { CartCodes } from './cart-codes';
import { CartLines } from './cart-lines';
import { LineProducts } from './line-products';
import { OpenOrder } from './open-order';
import { OrderDraft } from './order-draft';

const { RESULT_ALL_ADDED, RESULT_ERROR, RESULT_NOT_AVAILABLE } = AppConfig.cart;
/**
 * An order in this state is no longer open, so the cart has to pass over it even when it comes
 * first in the list.
 */
const paid = { id_ordencompra: 7, estado: 'PROC' };
const failure = new Error('offline');

let shop: TestApp['shop'];
let store: TestApp['store'];
let cart: OpenOrder;

const product = (code: string, rest = {}) => ProductMapper.convertResponseToModel(productRow(code, rest));
const quantities = () => cart.lines().map(({ productCode, quantity }) => `${quantity} ${productCode}`);
/**
 * The requests in the order they were sent. Comparing the whole list also proves that nothing else
 * was sent, such as a new order.
 */
const resources = () => shop.requests.map(({ resource }) => resource);

beforeEach(() => {
  ({ shop, store } = setUpApp());
  signIn({ currency: 'CRC' });
  // The middle row has a blank code and must not become a line. What remains is 2 A and 1 B, so 3
  // units.
  answerCart(shop, [lineRow('A', 2), { articulo: ' ' }, lineRow('B', 1)]);
  cart = TestBed.inject(OpenOrder);
});

describe('the open order', () => {
  it('is found with its lines, and ends with the session', async () => {
    shop.on('ConsultaOC', [paid, { ...OPEN_ORDER, IA_Activo: 'N', Fondo_IA: 'FF0000' }]);
    const { referral } = TestBed.inject(OpenOrder);
    await loadCart();
    expect(quantities()).toEqual(['2 A', '1 B']);
    expect([TestBed.inject(OpenOrder).units(), referral().active, referral().color]).toEqual([
      3,
      false,
      'FF0000',
    ]);
    expect(shop.sent('ConsultaDetOC')).toMatchObject([{ token: '77', id_ordencompra: '8', articulo: '' }]);

    // The end of the session has to empty the order and everything derived from it, or the next
    // customer would see these units and this referral.
    await TestBed.inject(SessionService).reset();
    expect(cart.order()).toEqual({});
    expect([TestBed.inject(OpenOrder).units(), referral().active, referral().color]).toEqual([0, true, '']);
  });

  it('is opened once, however many loads and presses overlap', async () => {
    // The first list holds only a paid order, which is enough to open a new one. The second list,
    // read after that, brings the new order 8.
    shop.on('ConsultaOC', [paid], [OPEN_ORDER]).on('ConsultaDetOC', []);
    const add = () => TestBed.inject(CartLines).addOrUpdateDetail(product('A'), 1);
    // Two loads and two presses start before any answer has arrived. They have to share one
    // opening, and the second press has to see the line of the first: one `AgregaDetOC`, then 1 +
    // 1 = 2 units.
    await Promise.all([cart.fetchActiveOrder(), add(), cart.fetchActiveOrder(), add()]);
    expect(shop.sent('AgregaOC')).toMatchObject([{ estado: 'REC', moneda: 'CRC', subtotal: '0' }]);
    expect(shop.sent('AgregaDetOC')).toMatchObject([{ id_ordencompra: '8' }]);
    expect(quantities()).toEqual(['2 A']);
  });

  it('gets no line as long as the shop does not list it', async () => {
    // The list stays empty even after `AgregaOC`, so there is no order number under which a line
    // could be saved. The press ends in an error, and opening is tried just once.
    shop.on('ConsultaOC', []);
    expect(await TestBed.inject(CartLines).addOrUpdateDetail(product('A'), 1)).toMatchObject({
      result: RESULT_ERROR,
    });
    expect(shop.sent('AgregaOC')).toHaveLength(1);
  });

  it.each([
    ['an empty list', []],
    ['a blank row', [{ id_ordencompra: '', estado: '' }]],
  ])('is looked up a second time after %s, before a new one is opened', async (_, blank) => {
    // An empty or blank answer is no proof that there is no order. The second look-up finds order
    // 8, and opening one without it would leave the customer with two.
    shop.on('ConsultaOC', blank, [OPEN_ORDER]).on('ConsultaDetOC', []);
    expect([await cart.fetchActiveOrder(), cart.order().orderId]).toEqual([true, 8]);
    expect(shop.sent('AgregaOC')).toEqual([]);
  });

  it('is not opened a second time because the look-up has failed', async () => {
    // A failed look-up tells nothing about existing orders, so the load resolves to false and
    // sends no `AgregaOC`.
    shop.on('ConsultaOC', failure);
    expect([await cart.fetchActiveOrder(), resources()]).toEqual([false, ['ConsultaOC']]);
  });

  it('does not change while it is paid but not placed, also after a restart', async () => {
    // A charge stored on the phone for order 8 is all that is left of the payment after a restart.
    // The shop still lists the order as open, so its answers alone would allow changes.
    await store.set('charges-8', { orderId: '8', userId: 5, authorization: 'A1' });
    // Nothing uses the instance; it is created for its side effects. As long as no payments have
    // registered with `CartPayments`, `isFrozen` answers false and the order would count as free
    // to change.
    TestBed.inject(ProductHelperService);
    expect(await TestBed.inject(CartLines).addOrUpdateDetail(product('C'), 1)).toMatchObject({
      result: RESULT_ERROR,
    });
    expect([
      await TestBed.inject(CartLines).removeOrderDetail({ key: 'A' }),
      await TestBed.inject(OrderDraft).saveDraft(),
    ]).toEqual([false, null]);
    // Only the two look-ups went out: adding, removing and saving were all turned down before a
    // change was sent.
    expect(resources()).toEqual(['ConsultaOC', 'ConsultaDetOC']);
  });

  it('stays the same when another phone has opened a second one', async () => {
    await loadCart();
    // Order 9 comes first in the list, but the cart already holds 8. As long as 8 is still listed
    // it is kept, or the lines on the screen would be swapped for those of another order.
    shop.on('ConsultaOC', [{ ...OPEN_ORDER, id_ordencompra: 9 }, OPEN_ORDER]);
    expect([await cart.fetchActiveOrder(), cart.order().orderId]).toEqual([true, 8]);
  });

  it('stays as it was when its lines cannot be read', async () => {
    await loadCart();
    // The order itself can be read and only its lines fail. The load resolves to false and the 3
    // units stay, as a failure must not look like an emptied cart.
    shop.on('ConsultaDetOC', failure);
    expect([await cart.fetchActiveOrder(), TestBed.inject(OpenOrder).units()]).toEqual([false, 3]);
  });

  it('is dropped when it arrives after the customer has signed out', async () => {
    const late = lateResponse();
    shop.on('ConsultaOC', late.response);
    const loading = cart.fetchActiveOrder();
    // Lets the request go out before the session ends, so that the answer belongs to a customer
    // who has left.
    await settle();
    await TestBed.inject(SessionService).reset();
    late.give([OPEN_ORDER]);
    // The late order is neither kept nor followed up: no request for its lines goes out after the
    // sign-out.
    expect([await loading, cart.order(), resources()]).toEqual([false, {}, ['ConsultaOC']]);
  });
});

describe('the lines of the open order', () => {
  it('are sent with whole sums and an exact tax', async () => {
    const outcome = await TestBed.inject(CartLines).addOrUpdateDetail(
      product('C', { precio_siv: 1000.6, impuesto: 130.1 }),
      2,
    );
    expect(outcome).toMatchObject({ result: RESULT_ALL_ADDED, action: 'inserted' });
    expect(shop.sent('AgregaDetOC')).toMatchObject([
      {
        secuencia: '3',
        precio: '1000.6',
        subtotal: '2001',
        impuesto: '260.2',
        descuento: '0',
        totallinea: '2261',
      },
    ]);
  });

  it('are raised within stock, and only once the shop has agreed', async () => {
    // The first change is refused; the second answer has no `estado` at all and counts as
    // agreement.
    shop.on('ModificaDetOC', [{ estado: 1 }], [{}]);
    const add = (units: number) =>
      TestBed.inject(CartLines).addOrUpdateDetail(product('A', { udsdisponibles: 3 }), units);
    // The line has 2 units and the stock is 3, so 2 more would make 4. Nothing is sent, which is
    // why only two requests are expected below.
    expect(await add(2)).toMatchObject({
      result: RESULT_NOT_AVAILABLE,
      action: 'updated',
      unitsAvailable: 3,
    });
    expect(await add(1)).toMatchObject({ result: RESULT_ERROR });
    expect(await add(1)).toMatchObject({ result: RESULT_ALL_ADDED, itemAlreadyInCar: 3 });
    // Both requests ask for 3. The refused one has not raised the line in the cart, or the second
    // would have asked for 4.
    expect(shop.sent('ModificaDetOC')).toMatchObject([{ cantidad: '3' }, { cantidad: '3' }]);
  });

  it.each([
    ['after a minute away', [lineRow('A', 5)], 8],
    ['after a refusal, when the order was bought elsewhere', [], 9],
  ])('are read again %s, before a product is added', async (when, lines, orderId) => {
    await loadCart();
    const add = () => TestBed.inject(CartLines).addOrUpdateDetail(product('A'), 1);
    // Set after the first load, so the cart still holds 2 A and 1 B of order 8 until something
    // makes it read again.
    shop.on('ConsultaOC', [{ ...OPEN_ORDER, id_ordencompra: orderId }]).on('ConsultaDetOC', lines);
    if (when === 'after a minute away')
      TestBed.inject(Events).publish(AppConfig.event.APP_PLATFORM_RESUME, 61_000);
    else {
      // The refused press itself fails, but it makes the next one read the cart again. Order 8 is
      // then gone from the list, so order 9 takes its place.
      shop.on('ModificaDetOC', [{ estado: 1 }]);
      expect(await add()).toMatchObject({ result: RESULT_ERROR });
    }
    shop.on('ModificaDetOC', [{ estado: 0 }]);
    expect(await add()).toMatchObject({ result: RESULT_ALL_ADDED });
    // After the minute away the shop has 5 A, and one more makes 6; the old lines would have given
    // 3. In the other case order 9 has no lines, so the product starts at 1.
    expect([cart.order().orderId, quantities()]).toEqual([orderId, [`${lines.length ? 6 : 1} A`]]);
  });

  it('keep their own quantities when two hold the same product, and are saved under their own "secuencia"', async () => {
    // Two lines of product A, which only `secuencia` tells apart. The product code alone would
    // change or save the wrong one.
    const both = [lineRow('A', 2, { secuencia: 7 }), lineRow('A', 3, { secuencia: 4 })];
    shop.on('ConsultaDetOC', both);
    await loadCart();
    const lines = TestBed.inject(CartLines);
    lines.saveQuantityForDetailInSession(at(cart.lines(), 0), 4);
    await lines.saveDetailState();
    expect(quantities()).toEqual(['4 A', '3 A']);
    // Only the changed line is sent; the one with 3 units needs no request.
    expect(shop.sent('ModificaDetOC')).toMatchObject([{ secuencia: '7', cantidad: '4' }]);
    // The same lines in the opposite order. Each has to keep its key, so a key may not depend on
    // the position in the list.
    shop.on('ConsultaDetOC', both.toReversed());
    const keys = cart.lines().map(({ key }) => key);
    await loadCart();
    expect(cart.lines().map(({ key }) => key)).toEqual(keys.toReversed());
  });

  it('can be deleted, or left without units, also when the shop has removed them already', async () => {
    await loadCart();
    shop.on('ConsultaDetOC', []);
    // Both changes are refused, but the shop's list no longer has the lines. That is what was
    // wanted, so each counts as done.
    for (const resource of ['EliminaDetOC', 'ModificaDetOC']) shop.on(resource, [{ estado: 1 }]);
    const lines = TestBed.inject(CartLines);
    expect(await lines.removeOrderDetail({ key: 'A' })).toBe(true);
    expect(quantities()).toEqual(['1 B']);
    expect(await lines.save([{ ...cart.lines()[0], quantity: 0 }])).toBe(true);
  });

  it('are found by their products also when the shop sends the codes as numbers', async () => {
    // The line arrives as the number 123 while the catalogue has 00123. They have to match, or the
    // press would add a second line instead of raising 2 to 3. Requests for the line keep the
    // shop's form, 123.
    shop.on('ConsultaDetOC', [{ ...lineRow('00123', 2), articulo: 123 }]);
    const lines = TestBed.inject(CartLines);
    expect(await lines.addOrUpdateDetail(product('00123'), 1)).toMatchObject({ itemAlreadyInCar: 3 });
    expect(quantities()).toEqual(['3 123']);
    expect(shop.sent('ModificaDetOC')).toMatchObject([{ articulo: '123', cantidad: '3' }]);
    await lines.removeOrderDetail(product('00123'));
    expect([shop.sent('EliminaDetOC'), quantities()]).toMatchObject([[{ articulo: '123' }], []]);
  });

  it('follow the shop when it has done a change whose response was lost', async () => {
    await loadCart();
    for (const change of ['AgregaDetOC', 'ModificaDetOC', 'EliminaDetOC']) shop.on(change, failure);
    // The list decides after each lost response: A was raised and C added, D never arrived, and B
    // is gone.
    shop.on('ConsultaDetOC', [lineRow('A', 3), lineRow('C', 1)]);
    for (const code of ['A', 'C', 'D']) await TestBed.inject(CartLines).addOrUpdateDetail(product(code), 1);
    await TestBed.inject(CartLines).removeOrderDetail({ key: 'B' });
    expect(quantities()).toEqual(['3 A', '1 C']);
  });

  it('leave only when the shop has removed them', async () => {
    // The first answer is null and proves no removal, so A stays. Z is not in the cart, so its
    // removal succeeds without a request.
    shop.on('EliminaDetOC', null, [{ estado: '0' }]);
    const remove = (key: string) => TestBed.inject(CartLines).removeOrderDetail({ key });
    expect([await remove('A'), await remove('B'), await remove('Z')]).toEqual([false, true, true]);
    expect(quantities()).toEqual(['2 A']);
    expect(shop.sent('EliminaDetOC')).toHaveLength(2);
  });

  it('reduce the discount that is saved with the order when they are removed', async () => {
    shop.on('ConsultaOC', [{ ...OPEN_ORDER, descuento: 350 }]);
    shop.on('ConsultaDetOC', [lineRow('A', 1, { descuento: 300 }), lineRow('B', 1, { descuento: 50 })]);
    await TestBed.inject(CartLines).removeOrderDetail({ key: 'A' });
    // The order is saved after the removal has resolved, so the request has to be waited for. Of
    // the 350, 300 leave with line A: 1130 - 50 = 1080.
    await settle();
    expect(shop.sent('ModificarOC')).toMatchObject([{ descuento: '50', total: '1080' }]);
  });
});

it('saves a draft with the choices and without a code, the same every time', async () => {
  shop.on('ConsultaOC', [{ ...OPEN_ORDER, cupon: 'X', descuento: 100 }]);
  shop.on('ConsultaDetOC', [lineRow('A', 2, { descuento: 50 })]);
  shop
    .on('assets/geozone/provinces.json', [{ provinceCode: '01', provinceName: 'P' }])
    .on('assets/geozone/cantons.json', [{ provinceCode: '01', cantonCode: '02', cantonName: 'C' }])
    .on('assets/geozone/districts.json', [{ cantonKey: '01.02', districtCode: '03', districtName: 'D' }]);
  await loadCart();
  const freight = FreightMapper.convertResponseToModel({
    id_flete: 4,
    monto: 2500,
    impuesto: 288,
    envia: 'CCR',
  });
  await TestBed.inject(OrderDraft).setDeliveryAddress({
    province: '01',
    canton: '02',
    district: '03',
    ward: '99',
    direction: 'Casa',
  });
  await TestBed.inject(OrderDraft).saveDraft({ freight, card: { issuer: 'cash' } });
  await TestBed.inject(OrderDraft).saveDraft({ freight, card: { issuer: 'cash' } });

  const [first, second] = shop.sent('ModificarOC');
  // The code is dropped but its discount of 100 stays and joins the 50 of the line. So 2260 - 150
  // + 2500 for delivery makes 4610, and the delivery tax is not added on top.
  expect(first).toMatchObject({ cupon: '', metodopago: 'efectivo', descuento: '150', total: '4610' });
  expect(first).toMatchObject({ costoentrega: '2500', id_flete: '4', detalle_direccion: 'P C D Casa' });
  // A second save must start from the same parts. If it took the saved 150 as the order's own
  // discount, the line's 50 would be counted twice.
  expect(second).toEqual(first);
});

// Without a code, `descuento` includes the discounts of the lines: 150 - 50 = 100. With a code it
// may or may not, so the total decides. 2000 + 260 - 2210 leaves 50, which is the line's alone;
// 2000 + 260 - 2110 leaves 150, so 100 comes on top.
it.each([
  [{ descuento: 50 }, 0],
  [{ descuento: 150 }, 100],
  [{ descuento: 50, cupon: 'X', subtotal: 2000, impuesto: 260, total: 2210 }, 0],
  [{ descuento: 100, cupon: 'X', subtotal: 2000, impuesto: 260, total: 2110 }, 100],
])(
  'an order that another phone has saved with %j has a discount of %i besides the 50 of its line',
  async (order, own) => {
    shop.on('ConsultaOC', [{ ...OPEN_ORDER, ...order }]);
    shop.on('ConsultaDetOC', [lineRow('A', 2, { descuento: 50 })]);
    await loadCart();
    expect(TestBed.inject(CartLines).totals()).toMatchObject({ discount: 50 + own, total: 2210 - own });
  },
);

describe('a code', () => {
  const withCode = [{ ...OPEN_ORDER, cupon: 'DIEZ', descuento: 339 }];
  beforeEach(() => loadCart());

  it.each([
    ['applied', 'the shop accepts it', [{ estado: '0' }], withCode, 3051],
    ['refused', 'the shop refuses it', [{ estado: 'ERROR' }], withCode, 3390],
    ['applied', 'the response is lost and the order has it', failure, withCode, 3051],
    ['failed', 'the response is lost and the order lacks it', failure, [OPEN_ORDER], 3390],
    ['failed', 'the order cannot be read afterwards', [{ estado: 0 }], failure, 3390],
  ])('counts as %s when %s', async (outcome, _, response, order, total) => {
    await TestBed.inject(LineProducts).refreshReserved();
    shop.on('APLICACUPON', response).on('ConsultaOC', order);
    expect([
      await TestBed.inject(CartCodes).applyCoupon('DIEZ'),
      TestBed.inject(CartLines).totals().total,
    ]).toEqual([outcome, total]);
    // Applying a code reads the order again, and the lines must not lose the products that were
    // loaded for them before.
    expect(cart.lines().map((line) => line.relatedProduct?.productCode)).toEqual(['A', 'B']);
  });

  it.each([
    ['when the shop accepts it', [{ estado: 0 }]],
    ['when the response is lost', failure],
  ])('keeps its leading zeros %s, although the order holds it as a number', async (_, response) => {
    // As a number the code has lost its zeros. It still has to be recognised as the one entered,
    // which also decides whether a lost response counts as applied.
    shop.on('APLICACUPON', response).on('ConsultaOC', [{ ...OPEN_ORDER, cupon: 1234 }]);
    expect([await TestBed.inject(CartCodes).applyCoupon('001234'), cart.order().coupon]).toEqual([
      'applied',
      '001234',
    ]);
  });

  it('is undone once by the backup, which is kept until that has worked', async () => {
    const codes = TestBed.inject(CartCodes);
    TestBed.inject(CartCodes).performBackup();
    // The backup is written to the phone's storage, where the session's token must not end up. The
    // restore below sends token 77 all the same, so it is added when the request is made.
    expect(store.values.get(AppConfig.session.BACKUP_CART_ORDER)).not.toContain('token');
    // The first attempt to save the order fails, so the discount stays and the backup has to
    // survive for the next attempt.
    shop.on('ConsultaOC', withCode).on('ModificarOC', failure, [{ estado: 0 }]);
    await loadCart();
    expect([await codes.undoAbandonedCode(), TestBed.inject(CartLines).totals().total]).toEqual([
      false,
      3051,
    ]);

    expect(
      await Promise.all([
        TestBed.inject(CartCodes).restoreToBackup(),
        TestBed.inject(CartCodes).restoreToBackup(),
      ]),
    ).toEqual([true, true]);
    // One failed request and one that worked: the two overlapping restores share a single attempt,
    // and both resolve to true.
    expect(shop.sent('ModificarOC')).toMatchObject(Array(2).fill({ token: '77', cupon: '', total: '3390' }));
    expect(shop.sent('ModificaDetOC')).toHaveLength(2);
    expect([
      TestBed.inject(CartLines).totals().total,
      await TestBed.inject(CartCodes).restoreToBackup(),
    ]).toEqual([3390, false]);
  });

  it('is undone without undoing what the customer has shopped since', async () => {
    TestBed.inject(CartCodes).performBackup();
    // Since the backup of 2 A and 1 B, the cart has become 3 A and 1 C. Undoing takes away the
    // code and its discount but keeps these lines: 4 x 1130 = 4520.
    shop.on('ConsultaOC', withCode).on('ConsultaDetOC', [lineRow('A', 3), lineRow('C', 1)]);
    await loadCart();
    expect([
      await TestBed.inject(CartCodes).restoreToBackup(),
      quantities(),
      TestBed.inject(CartLines).totals().total,
    ]).toEqual([true, ['3 A', '1 C'], 4520]);
  });

  it('is not undone, nor the order saved as open, once another phone has bought it', async () => {
    TestBed.inject(CartCodes).performBackup();
    shop.on('ConsultaOC', withCode);
    await loadCart();
    // The cart still holds the order, but the shop no longer lists it. Both operations have to ask
    // the shop first, as saving would open a bought order again.
    shop.on('ConsultaOC', []);
    expect([
      await TestBed.inject(CartCodes).restoreToBackup(),
      await TestBed.inject(OrderDraft).saveDraft(),
      shop.sent('ModificarOC'),
    ]).toEqual([false, null, []]);
  });

  it("is not undone by another order's backup", async () => {
    TestBed.inject(CartCodes).performBackup();
    // Order 8, to which the backup belongs, is no longer listed, so the cart moves to order 9. Its
    // code must stay, as the backup describes a different order.
    shop.on('ConsultaOC', [{ ...withCode[0], id_ordencompra: 9 }]);
    await loadCart();
    expect([await TestBed.inject(CartCodes).restoreToBackup(), shop.sent('ModificarOC')]).toEqual([
      false,
      [],
    ]);
  });
});
