/*
 * Opens card orders, takes them through 3-D Secure or a card token to a charge, and reverses
 * charges. `open` stores an order under a new session, and `orderOf` later admits a request only
 * if it brings the matching token while the order is in an accepted step. The 3-D Secure steps run
 * from opened to collected and then to paid, with a stay at the bank's page in between for cards
 * that are challenged. Both kinds of payment end in `book`, whose id becomes the authorization
 * that a reversal must name.
 */
import { randomUUID } from 'node:crypto';

import { type RequestContext, type Resources, Lost, Refusal, get, post } from '../resource';
import type { World } from '../world';
import { pageAddress, ticketFor } from './bank-pages';
import type { GatewayOrder } from './books';
import { behaviourOf, checkAmount, checkCard, objectOf } from './cards';
import { publicKey, unpack } from './cipher';

/**
 * `InfoGP` hands these values out, and `checkAccount` expects the secret and the merchant back, so
 * the two sides must keep using the same object.
 */
const ACCOUNT = {
  merchantid: 'quobi-local',
  terminalid: 'quobi-local-CRC',
  secretid: 'local-gateway-secret',
};
const PROXY = '/web/api/gp/3ds';

/**
 * A refusal by the bank is an ordinary reply with its own status in the body. Malformed requests
 * throw `Refusal` instead.
 */
const refusal = (message: string) => ({
  statusCode: 400,
  result: { status: 'fail', error: { message, code: '05' } },
});

/** The card gateway, and the shop's 3-D Secure proxy in front of it. */
export const gateway: Resources = {
  InfoGP: get([], () => [{ ...ACCOUNT, publickey: publicKey() }]),

  '/corporate/pirel/greenpay/v2/createOrder': post(
    ['amount', 'orderReference', 'quota', 'medio', 'sources', 'customer', 'products'],
    ({ body, world }) => open(world, body.orderReference, checkAmount(body.amount), body.quota),
  ),

  [`${PROXY}/setup`]: post(['cardData', 'token', 'session'], ({ body, world, host }) => {
    // The step is not changed here, so setup may be repeated, with another card too, until the
    // first ticket has been used.
    const order = orderOf(world, body.session, body.token);
    if (behaviourOf(cardIn(body.cardData).number, world, order.reference) === 'notAuthenticated') {
      return {
        statusCode: 400,
        result: { status: 'FAILED', error: { message: 'Tarjeta no inscrita', code: '476' } },
      };
    }
    // Only the end of the visit moves the order on. An enrollment that arrives before the frame
    // has posted this ticket is refused with "the order is opened".
    const jwt = ticketFor({ amount: order.amount, end: () => (order.step = 'collected') });
    const deviceDataCollectionUrl = pageAddress(host, 'secure', 'collect');
    return {
      statusCode: 200,
      result: {
        status: 'COMPLETED',
        jwt,
        deviceDataCollectionUrl,
        referenceId: randomUUID(),
        code: order.reference,
      },
    };
  }),

  [`${PROXY}/enrollment`]: post(
    ['referenceId', 'code', 'token', 'session', 'cardData', 'origin', 'transaction'],
    ({ body, world, host }) => {
      // An order in step "collected" stays there when the card is refused below, so the same
      // session can enroll again with another card.
      const order = orderOf(world, body.session, body.token, ['collected']);
      const { number, expired } = cardIn(body.cardData);
      const behaviour = behaviourOf(number, world, order.reference);
      if (expired || behaviour === 'refused')
        return refusal(expired ? 'Tarjeta vencida' : 'Fondos insuficientes');
      // `pay3DS` runs before its reply is wrapped in `Lost`, so for "noAnswer" the money is in the
      // books although the reply is marked as lost. This is the case in which the app has to find
      // out about or undo a charge.
      if (behaviour !== 'challenge')
        return behaviour === 'noAnswer' ? new Lost(pay3DS(world, order)) : pay3DS(world, order);

      order.step = 'challenged';
      // Nothing is booked yet. The bank's page calls `end` once, which leaves the verdict in the
      // step for the validation to read.
      const jwt = ticketFor({
        amount: order.amount,
        end: (passed) => (order.step = passed ? 'authenticated' : 'failed'),
      });
      const stepUpUrl = pageAddress(host, 'secure', 'challenge');
      const ids = { authenticationTransactionId: randomUUID(), code: order.reference };
      return { statusCode: 200, result: { status: 'PENDING_AUTHENTICATION', jwt, stepUpUrl, ...ids } };
    },
  ),

  [`${PROXY}/validate`]: post(
    ['authenticationTransactionId', 'transactionId', 'cardData', 'token', 'session', 'transaction'],
    ({ body, world }) => {
      // While the customer is still at the bank's page the step is "challenged", which is refused
      // here. The card is not judged again, because enrollment has already done so.
      const order = orderOf(world, body.session, body.token, ['authenticated', 'failed']);
      return order.step === 'failed' ? refusal('Autenticación fallida') : pay3DS(world, order);
    },
  ),

  [`${PROXY}/tokenize`]: post(['session', 'card', 'token'], ({ body, world }) => {
    // A card can be saved only after its order has been paid, the one request that accepts this
    // step.
    orderOf(world, body.session, body.token, ['paid']);
    const { token, last4, brand, bin } = tokenize(world, cardIn(body.card).number);
    return { result: { token, last4, brand, bin } };
  }),

  [`${PROXY}/tokenPayment`]: post(['order'], ({ body, world }) => {
    const { amount, orderReference, token, quota } = objectOf(body.order);
    // No session is involved: the reference, amount and months come from the request itself, and
    // `payByToken` needs no more than these three.
    const order = { reference: String(orderReference), amount: checkAmount(amount), months: Number(quota) };
    return payByToken(world, order, token, {
      refused: { status: 400, error: { message: 'Fondos insuficientes', code: '51' }, authorization: '' },
      // The transaction id is the authorization with a "T" in front, as in `pay3DS`: booking "17"
      // gives "T17". The reversal checks this relation, so all three places must agree.
      paid: (authorization) => ({
        status: 200,
        authorization,
        orderId: orderReference,
        transactionId: `T${authorization}`,
        errors: [],
      }),
    });
  }),

  [`${PROXY}/revert`]: post(
    ['authorization', 'transactionId', 'orderReference', 'quota'],
    ({ body, world }) => {
      // `kept` skips returned charges, so a second reversal of the same authorization gets the
      // refusal below.
      const booking = world.books.kept('gateway', body.authorization);
      if (!booking) return refusal('No existe la transacción');
      // The comparison is strict: for a charge of 3 months a quota of 3 passes, but the text "3"
      // does not.
      if (body.transactionId !== `T${booking.id}` || body.quota !== booking.months)
        throw new Refusal(400, 'the reversal does not describe its charge');
      // The booking stays in the list. The mark takes it out of the audit's sums and lets an
      // "onlyOnce" card be charged again for that reference.
      booking.returned = true;
      return { statusCode: 200, result: { status: 'REVERSED' } };
    },
  ),

  '/gateway/order': post(
    ['secret', 'merchantId', 'terminal', 'amount', 'currency', 'description', 'orderReference', 'additional'],
    ({ body, world }) => {
      checkAccount(body);
      return open(world, body.orderReference, checkAmount(body.amount), -1);
    },
  ),

  '/gateway/checkout/kount': post(['session', 'ld', 'lk'], (context) => {
    const { order, data } = unpacked(context);
    if (!data['kountSession']) throw new Refusal(400, 'the device data is missing');
    return payByToken(context.world, order, data['token'], {
      refused: {
        orderId: order.reference,
        result: { resp_code: '51', reserved_private4: 'Fondos insuficientes' },
      },
      paid: (authorization) => ({ orderId: order.reference, authorization, result: { resp_code: '00' } }),
    });
  }),

  '/gateway/order/tokenize': post(['secret', 'merchantId', 'requestId'], ({ body, world }) => {
    checkAccount(body);
    // Saving a card costs nothing, so the amount is 0. `checkAmount` would refuse that and is left
    // out.
    return open(world, body.requestId, 0, -1);
  }),

  '/gateway/checkout/tokenize': post(['session', 'ld', 'lk'], (context) => {
    const { order, data } = unpacked(context);
    const { number, expired } = cardOf(data);
    // Only the refusal and the expiry count here, since no money moves. The other behaviours show
    // when the token is used to pay.
    if (expired || behaviourOf(number, context.world, order.reference) === 'refused')
      return { status: 400, errors: ['Invalid card'] };
    const { token, last4, brand, bin } = tokenize(context.world, number);
    return {
      status: 201,
      result: { token, last_digits: last4, bin },
      brand,
      nickname: objectOf(data['card'])['nickname'],
    };
  }),
};

function open(world: World, reference: unknown, amount: number, months: unknown) {
  const [session, token] = [randomUUID(), randomUUID()];
  // The session is the key and the token its counterpart. References become strings because the
  // books compare them strictly: 981 and "981" must be the same purchase.
  world.gatewayOrders.set(session, {
    token,
    reference: String(reference),
    amount,
    months: Number(months),
    step: 'opened',
  });
  return { session, token };
}

function orderOf(
  world: World,
  session: unknown,
  token: unknown,
  steps: GatewayOrder['step'][] = ['opened'],
): GatewayOrder {
  // An unknown session and a wrong token get the same answer. The step is looked at only after
  // both have matched.
  const order = world.gatewayOrders.get(String(session));
  if (!order || order.token !== token)
    throw new Refusal(401, 'the session and its token do not belong together');
  if (!steps.includes(order.step)) throw new Refusal(400, `the order is ${order.step}`);
  return order;
}

function checkAccount({ secret, merchantId }: { secret: unknown; merchantId: unknown }): void {
  if (secret !== ACCOUNT.secretid || merchantId !== ACCOUNT.merchantid)
    throw new Refusal(401, 'unknown merchant');
}

function unpacked({
  body,
  world,
  headers,
}: RequestContext & { body: Record<'session' | 'ld' | 'lk', unknown> }) {
  // The session is checked before the pack is decrypted, so a request with both wrong is refused
  // for its session.
  return {
    order: orderOf(world, body.session, headers['liszt-token']),
    data: objectOf(unpack(body.ld, body.lk)),
  };
}

/**
 * The 3-D Secure requests carry the card as Base64 of JSON, the checkout requests in a cipher
 * pack. Both forms meet in `cardOf`.
 */
const cardIn = (blob: unknown) => cardOf(JSON.parse(Buffer.from(String(blob), 'base64').toString('latin1')));

function cardOf(data: unknown) {
  // `objectOf` turns a missing level into an empty object, so incomplete data reaches `checkCard`
  // as undefined and is refused with 400 instead of failing on a property access.
  const { cardNumber, cvc, expirationDate } = objectOf(objectOf(data)['card']);
  const { month, year } = objectOf(expirationDate);
  return checkCard(cardNumber, cvc, month, year);
}

function tokenize(world: World, number: string) {
  const token = `tok-${randomUUID()}`;
  // Four digits are enough to keep, because `behaviourOf` looks at no others: the token then
  // behaves like its card. A number from 400012 to 1091 gives the bin "400012", the last four
  // "1091" and the brand "Visa".
  world.cardTokens.set(token, number.slice(-4));
  const brand = number.startsWith('4') ? 'Visa' : number.startsWith('3') ? 'Amex' : 'Mastercard';
  return { token, last4: number.slice(-4), bin: number.slice(0, 6), brand };
}

type Charged = Pick<GatewayOrder, 'reference' | 'amount' | 'months'>;

function book(world: World, { reference, amount, months }: Charged): string {
  const id = String(world.nextId());
  world.books.charge({ via: 'gateway', reference, amount, months, id });
  return id;
}

function pay3DS(world: World, order: GatewayOrder) {
  // Enrollment and validation do not accept "paid", so neither can charge this order again.
  order.step = 'paid';
  const authorization = book(world, order);
  const transaction = {
    status: 'SUCCESSFUL',
    authorization,
    orderReference: order.reference,
    id: `T${authorization}`,
  };
  return { statusCode: 200, result: { status: 'AUTHORIZED', transaction } };
}

function payByToken(
  world: World,
  order: Charged,
  token: unknown,
  replies: { refused: object; paid: (authorization: string) => object },
) {
  // Without the test of `token`, a request that has none would match a saved card whose
  // `tokentarjeta` is undefined.
  const saved = world.accounts
    .flatMap(({ cards }) => cards)
    .find(({ tokentarjeta }) => token && tokentarjeta === token);
  // Tokens made by `tokenize` come first, then the cards stored in the accounts. Either source
  // ends in the digits that decide the behaviour.
  const digits = world.cardTokens.get(String(token)) ?? saved?.numerotarjeta;
  if (!digits) throw new Refusal(400, 'unknown card token');
  // Only "refused" and "noAnswer" matter from here on. A card that 3-D Secure would challenge or
  // not authenticate is charged like an approved one.
  const behaviour = behaviourOf(digits, world, order.reference);
  if (behaviour === 'refused') return replies.refused;
  // The charge must come after the refusal and before `Lost`: a refused card leaves no booking, a
  // lost answer does.
  const reply = replies.paid(book(world, order));
  return behaviour === 'noAnswer' ? new Lost(reply) : reply;
}
