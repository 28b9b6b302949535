/*
 * Tests how the cart service loads, creates, empties and rechecks the open order, against a
 * scripted shop instead of a network. Each test sets the replies per resource, runs the service,
 * and then compares the cart with the requests noted in `asked` and the unit counts published as
 * events. The session and the event bus are the real ones from the injector, so signing out takes
 * its normal path. The in-memory IndexedDB is imported first, to be in place before other modules
 * load.
 */
import 'fake-indexeddb/auto';
import { TestBed } from '@angular/core/testing';
import { defer, firstValueFrom, Observable, Subject } from 'rxjs';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { restClient } from '@/testing/rest-client';
import { Events } from '@/util/events';
import { NativeRESTClient } from '@/util/native-rest-client';
import { RESTClient } from '@/util/rest-client';
import { CartManagerService } from './cart-manager-service';

/**
 * Stands before the open order in the reply, so a service that simply took the first one would
 * fail.
 */
const paid = { id_ordencompra: 7, estado: 'PROC' };
const open = { id_ordencompra: 8, estado: 'REC', IA_Activo: 'N', Fondo_IA: 'FF0000' };
/**
 * The entry with a blank article has to be dropped; the other two hold 2 + 1 = 3 units.
 */
const lines = [{ articulo: 'A1', cantidad: 2 }, { articulo: ' ' }, { articulo: 'B2', cantidad: 1 }];

/** What the shop answers, by resource, in turn; the last answer stays. */
let answers: Record<string, unknown[]>;
let asked: string[];
let counts: number[];
let cart: CartManagerService;
let manager: SessionManagerService;

/**
 * `defer` runs the body at each subscription, so a request is noted when it is really made, and a
 * repeated one takes the next reply.
 */
const get = (resource: string, query: string) =>
  defer(async () => {
    asked.push(`${resource}?${query}`);
    const replies = answers[resource];
    const reply = replies.length > 1 ? replies.shift() : replies[0];
    // An Error makes the request fail; an Observable keeps it pending until its first value, which
    // lets a test act in between.
    if (reply instanceof Error) throw reply;
    return reply instanceof Observable ? firstValueFrom(reply) : reply;
  });
const resources = () => asked.map((request) => request.split('?')[0]);

beforeEach(() => {
  // Built anew for each test, because `shift` uses the reply lists up.
  answers = { ConsultaOC: [[paid, open]], ConsultaDetOC: [lines], AgregaOC: [{ estado: 0 }] };
  asked = [];
  counts = [];
  TestBed.configureTestingModule({
    providers: [
      { provide: RESTClient, useValue: restClient({ get }) },
      { provide: NativeRESTClient, useValue: {} },
    ],
  });
  manager = TestBed.inject(SessionManagerService);
  manager.getSession().setPrincipal({ userId: 5, token: 77, currency: 'CRC' });
  cart = TestBed.inject(CartManagerService);
  // Subscribed before any test loads the cart, so the first count is not missed.
  TestBed.inject(Events)
    .on(AppConfig.event.SHOPPING_CART_REFRESHED)
    .subscribe((count) => counts.push(count));
});

describe('loading the cart', () => {
  it('finds the open order and its lines', async () => {
    const order = await firstValueFrom(cart.performInit());
    expect(order).toBe(cart.currentOrder);
    expect(order.orderId).toBe(8);
    expect(order.details?.map(({ productCode }) => productCode)).toEqual(['A1', 'B2']);
    // One event with the units, not the number of lines.
    expect(counts).toEqual([3]);
    expect([cart.referral().active, cart.referral().color]).toEqual([false, 'FF0000']);
    expect(asked[0]).toBe(
      'ConsultaOC?id_usuario=5&token=77&estado=REC&fecinicio=&fecfin=&fechacreacion=&fechaconfirmacion=' +
        '&descuentocompratemprana=&moneda=&subtotal=&impuesto=&porcimpuesto=&descuento=&porcdescuento=' +
        '&costoentrega=&total=&id_direccion=&metodopago=&id_tarjeta=&cupon=&cantarticulos=&fechaentrega=' +
        '&id_ordencompra=&envia=&pagada=&numero_pago=&id_flete=&detalle_direccion=&alias_tc=&marca_tc=' +
        '&rastreoCCR=&NumeroEnvio=&ProvinciaCCR=&CantonCCR=&SucursalCCR=&CodigoCCR=&TiempoVencido=' +
        '&KountSession=&IA_Activo=&Texto_IA_1=&Texto_IA_2=&Fondo_IA=',
    );
    expect(asked[1]).toBe(
      'ConsultaDetOC?id_usuario=5&token=77&id_ordencompra=8&articulo=&secuencia=&cantidad=&precio=' +
        '&subtotal=&impuesto=&descuento=&totallinea=',
    );
  });

  it('makes an order when there is none, and only one', async () => {
    answers['ConsultaOC'] = [[paid]];
    expect(await firstValueFrom(cart.performInit())).toEqual({});
    // The second look still finds just the paid order. The service then ends with an empty cart
    // and does not add another order.
    expect(resources()).toEqual(['ConsultaOC', 'AgregaOC', 'ConsultaOC']);
    expect(asked[1]).toContain('&estado=REC&');
    expect(asked[1]).toContain('&moneda=CRC&subtotal=0&');
  });

  // Finding and adding both fail, yet the stream must still emit an order, one without a number.
  it('ends without a connection', async () => {
    answers = { ConsultaOC: [new Error()], AgregaOC: [new Error()] };
    expect((await firstValueFrom(cart.performInit())).orderId).toBeUndefined();
  });

  it('drops an order that arrives after the customer has signed out', async () => {
    const late = new Subject();
    answers['ConsultaOC'] = [late];
    const loading = firstValueFrom(cart.performInit());
    // A Subject does not replay: the request has to be listening before the reply is sent, and the
    // sign-out has to fall while it is pending.
    await vi.waitFor(() => expect(late.observed).toBe(true));
    await manager.getSession().reset();
    late.next([open]);
    expect(await loading).toEqual({});
    expect(cart.currentOrder).toEqual({});
    // Neither the lines are read nor a new order made for a customer who has left.
    expect(resources()).toEqual(['ConsultaOC']);
  });
});

it('is emptied when the session ends', async () => {
  await firstValueFrom(cart.performInit());
  await manager.getSession().reset();
  expect(cart.currentOrder).toEqual({});
  // 3 from the load, then 0 from the reset, so listeners to the count are told as well.
  expect(counts).toEqual([3, 0]);
  expect([cart.referral().active, cart.referral().color]).toEqual([true, '']);
});

// The callback is due in one case alone: a checkout under way whose order comes back with 'S'.
it.each([
  [true, 'S', ['BTO']],
  [true, 'N', []],
  [false, 'S', []],
])('on resume, with a checkout under way: %s and expired "%s", tells %j', async (started, expired, told) => {
  const actions: string[] = [];
  answers['ConsultaOC'] = [[{ ...open, TiempoVencido: expired }]];
  cart.setExpirationCallback((action) => actions.push(action));
  manager.setCheckoutProcessStarted(started);
  cart.checkForCheckoutProcessOnResume();
  await vi.waitFor(() => expect(asked).toHaveLength(started ? 1 : 0));
  // A request is noted before its reply is handled, so the callback needs another turn. Where no
  // checkout is under way, this also gives an unwanted call time to show.
  await new Promise((resolve) => setTimeout(resolve));
  expect(actions).toEqual(told);
  // Expiry ends the checkout: the flag goes from true to false with 'S' and stays true with 'N'.
  expect(manager.isCheckoutProcessStarted()).toBe(started && told.length === 0);
});
