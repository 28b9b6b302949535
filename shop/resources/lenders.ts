import { type Resources, Refusal, post } from '../resource';

const COLONES = 188;
const VOID = 16;

const REVERSAL_KEYS = [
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

/** The lenders' own payment services. */
export const lenderPayments: Resources = {
  // Credix looks for the charge by card and amount. It takes no charges here yet, so it finds none.
  '/lender/transaction/reversetransaction': post(REVERSAL_KEYS, ({ body }) => {
    checkAmount(body.amount);
    if (body.currencyType !== COLONES || body.movementType !== VOID)
      throw new Refusal(400, 'this is no void in colones');
    return { data: { type: 'error', responseCode: '25', authorizationNumber: '' } };
  }),

  '/corporate/pirel/greenpay/v1/checkoutPlease': post(
    ['orderReference', 'amount', 'quota', 'sources'],
    ({ body, world }) => {
      checkAmount(body.amount);
      return { status: 200, authorization: String(world.nextId()), orderId: body.orderReference };
    },
  ),
};

function checkAmount(amount: unknown): void {
  if (typeof amount !== 'number' || amount <= 0) throw new Refusal(400, '"amount" is a number above 0');
}
