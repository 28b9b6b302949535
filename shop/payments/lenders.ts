/*
 * Takes and voids payments at Credix, at BAC and for installments through the gateway, all in the
 * world's one set of books. Credix and the gateway charge within the request. A BAC sale usually
 * just opens a visit to the bank's page, and the charge and the verdict follow when that visit
 * ends, the verdict over the realtime channel. Voids find a kept booking and mark it as returned,
 * so the same money cannot be returned twice.
 */
import { type Resources, Lost, Refusal, post } from '../resource';
import { callOff, challengePage, ticketFor } from './bank-pages';
import { behaviourOf, checkAmount, checkCard, objectOf } from './cards';
import { publish } from './realtime';

const COLONES = 188;
const CHARGE = 14;
const VOID = 16;
const BAC_CHANNEL = 'bac-responses-channel';

const CREDIX_KEYS = [
  'cardNum',
  'expDate',
  'cvv',
  'amount',
  'currencyType',
  'movementType',
  'cashUser',
  'channel',
  'track',
  'source',
  'medio',
] as const;

/**
 * Every code but "00" counts as an error. Replies without a charge leave the authorization number
 * empty.
 */
const credixAnswer = (responseCode: string, authorizationNumber = '') => ({
  data: { type: responseCode === '00' ? 'success' : 'error', responseCode, authorizationNumber },
});

/**
 * Each caller passes the movement it stands for, so a void sent to the charging address is
 * refused, and the other way round.
 */
function credixCard(body: Record<(typeof CREDIX_KEYS)[number], unknown>, movement: number) {
  if (body.currencyType !== COLONES || body.movementType !== movement)
    throw new Refusal(400, 'wrong currency or movement');
  // "04-2027" gives the month "04" and the year "27", and the card is valid until the end of that
  // April. Any other form leaves both undefined, which `checkCard` refuses as a missing expiry
  // date.
  const [, month, year] = /^(\d\d)-20(\d\d)$/.exec(String(body.expDate)) ?? [];
  return { ...checkCard(body.cardNum, body.cvv, month, year), amount: checkAmount(body.amount) };
}

/** The lenders' own payment services. Banco Nacional's installments go through the card gateway. */
export const lenderPayments: Resources = {
  '/corporate/pirel/credix/v1/processOrder': post(
    ['orderIdentifier', ...CREDIX_KEYS, 'quota', 'sources', 'idConfig', 'idDetConfig'],
    ({ body, world }) => {
      const { number, expired, amount } = credixCard(body, CHARGE);
      // "981-6" is order 981 in 6 months, and the quota must then be the number 6. Without the
      // second part the months are NaN, which equals no quota, so the request is refused.
      const [reference = '', months] = String(body.orderIdentifier).split('-');
      if (Number(months) !== body.quota) throw new Refusal(400, 'the identifier names other months');
      const behaviour = behaviourOf(number, world, reference);
      // Credix asks for no code, so a card with the behaviour "challenge" is charged like an
      // approved one.
      if (expired || behaviour === 'refused' || behaviour === 'notAuthenticated') return credixAnswer('51');
      const id = String(world.nextId());
      world.books.charge({ via: 'credix', reference, amount, months: Number(months), id });
      // The charge is already booked in both cases. With "noAnswer" just the reply that holds its
      // authorization is lost.
      return behaviour === 'noAnswer' ? new Lost(credixAnswer('00', id)) : credixAnswer('00', id);
    },
  ),

  '/corporate/pirel/credix/v1/deleteOrder': post(
    [...CREDIX_KEYS, 'authorizationCode', 'orderReference'],
    ({ body, world }) => {
      const { amount } = credixCard(body, VOID);
      const booking = world.books.kept('credix', body.authorizationCode);
      // An unknown authorization and a charge already returned both give "25".
      if (!booking) return credixAnswer('25');
      if (booking.amount !== amount) throw new Refusal(400, 'the void has another amount than its charge');
      booking.returned = true;
      return credixAnswer('00', booking.id);
    },
  ),

  '/lender/transaction/reversetransaction': post(CREDIX_KEYS, ({ body, world }) => {
    const { amount } = credixCard(body, VOID);
    // The request names no authorization, so the newest kept Credix charge of that amount is
    // taken. With two charges of 5000, a first call returns the later one and a second call the
    // earlier one.
    const booking = world.books.bookings.findLast(
      (kept) => kept.via === 'credix' && !kept.returned && kept.amount === amount,
    );
    if (booking) booking.returned = true;
    // Without a booking the id is undefined, and the parameter's default fills in.
    return credixAnswer(booking ? '00' : '25', booking?.id);
  }),

  '/corporate/pirel/payments/bac/v1/sale': post(
    [
      'TransactionIdentifier',
      'OrderIdentifier',
      'Quota',
      'TotalAmount',
      'CurrencyCode',
      'ThreeDSecure',
      'Sources',
      'Medio',
      'IdConfig',
      'IdDetConfig',
      'Source',
      'BillingAddress',
      'ExtendedData',
    ],
    ({ body, world, host }) => {
      const { CardPan, CardCvv, CardExpiration } = objectOf(body.Source);
      // The year comes first here: "2704" is April 2027, so the two halves are swapped for
      // `checkCard`.
      const expiry = String(CardExpiration);
      const { number, expired } = checkCard(CardPan, CardCvv, expiry.slice(2), expiry.slice(0, 2));
      const { TransactionIdentifier, OrderIdentifier } = body;
      const [reference = ''] = String(OrderIdentifier).split('-');
      const amount = checkAmount(body.TotalAmount);
      // The behaviour is settled now, not when the visit ends. `end` uses this value however long
      // the customer takes.
      const behaviour = behaviourOf(number, world, reference);
      const answer = (IsoResponseCode: string) => ({
        TransactionIdentifier,
        OrderIdentifier,
        IsoResponseCode,
        Approved: IsoResponseCode === '00',
      });
      // These cards never reach the bank's page: there is no ticket, no booking and no event.
      if (expired || behaviour === 'notAuthenticated') return answer(expired ? '54' : '3D3');

      // Kept as a function because the moment differs: at once for "noAnswer", otherwise after the
      // customer has been authenticated. The booking takes the sale's own identifier as its id, by
      // which the void looks it up.
      const book = () =>
        world.books.charge({
          via: 'bac',
          reference,
          amount,
          months: Number(body.Quota),
          id: String(TransactionIdentifier),
        });
      if (behaviour === 'noAnswer') return new Lost(book());
      const end = (authenticated: boolean) => {
        // A customer can pass the check and still be refused: that gives "3D0" and then "05",
        // without a booking. A failed check gives "3D3" and "05", an approved sale "3D0" and "00".
        const approved = authenticated && behaviour !== 'refused';
        if (approved) book();
        // This answer travels as a string inside the event, so the receiver has to parse it once
        // more than the payment response.
        const Response = JSON.stringify(answer(authenticated ? '3D0' : '3D3'));
        publish(world, BAC_CHANNEL, 'BacSaleResponse', { response: { Response } });
        // The channel carries the verdicts of all phones.
        publish(world, BAC_CHANNEL, 'BacPaymentResponse', {
          response: { ...answer('00'), TransactionIdentifier: 'of-another-phone' },
        });
        publish(world, BAC_CHANNEL, 'BacPaymentResponse', { response: answer(approved ? '00' : '05') });
      };
      // The identifier doubles as the ticket, which lets the void call off an open visit. The
      // visit must exist before `challengePage` runs, since that reads the amount from it.
      const ticket = ticketFor({ amount, end }, String(TransactionIdentifier));
      return { ...answer('SP4'), RedirectData: challengePage(host, ticket) };
    },
  ),

  '/corporate/pirel/payments/bac/v1/void': post(
    [
      'TransactionIdentifier',
      'Quota',
      'OrderReference',
      'TerminalCode',
      'TerminalSerialNumber',
      'AutoReversal',
    ],
    ({ body, world }) => {
      // A finished sale is found in the books, an open one only among the visits, so the books are
      // asked first.
      const booking = world.books.kept('bac', body.TransactionIdentifier);
      if (booking) booking.returned = true;
      // A sale that the customer has left open at the bank's page is called off: the page then charges nothing.
      const isVoided = !!booking || callOff(String(body.TransactionIdentifier));
      return {
        TransactionIdentifier: body.TransactionIdentifier,
        Approved: isVoided,
        IsoResponseCode: isVoided ? '00' : '25',
      };
    },
  ),

  '/corporate/pirel/greenpay/v1/checkoutPlease': post(
    ['orderReference', 'amount', 'quota', 'sources'],
    ({ body, world }) => {
      const id = String(world.nextId());
      // No card is judged here. A bad amount throws while the booking is being put together, so
      // nothing is charged.
      world.books.charge({
        via: 'gateway',
        reference: String(body.orderReference),
        amount: checkAmount(body.amount),
        months: Number(body.quota),
        id,
      });
      return { status: 200, authorization: id, orderId: body.orderReference };
    },
  ),

  '/corporate/pirel/greenpay/v1/voidPlease': post(
    ['bin', 'last4', 'authorization', 'orderGreenpay', 'orderReference', 'sources'],
    ({ body, world }) => {
      // The books do not tell who made a gateway charge, so this also voids those of the card
      // gateway. A repeated void answers 404 in its body.
      const booking = world.books.kept('gateway', body.authorization);
      if (booking) booking.returned = true;
      return { status: booking ? 200 : 404 };
    },
  ),
};
