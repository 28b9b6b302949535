/*
 * Puts a discount code on an order: a gift card, a friend's code or free delivery. The text is
 * looked up among the world's codes and those derived from the accounts, then `fits` decides
 * whether it would do anything for this order. A gift card still held by another unfinished order
 * moves over, unless that order has units reserved.
 */
import { type Resources, get } from '../resource';
import { type Code, friendCode } from '../state/codes';
import { type Order, amountsOf, savingOf, setCode } from '../state/orders';
import type { World } from '../world';
import { orderNamed } from './order-rows';
import { accepted, refused } from './rows';

export const GIFT_CARD_KEYS = [
  'id_usuario',
  'token',
  'correo',
  'descripcion',
  'monto',
  'metodopago',
  'id_tarjetaregalo',
  'codtr',
  'fecharegistro',
  'fechaenvio',
  'codCanje',
  'id_ordencompra',
  'numero_pago',
  'id_tarjeta',
  'KountSession',
] as const;

export const coupons: Resources = {
  APLICACUPON: get(GIFT_CARD_KEYS, (context) => {
    const { query, world } = context;
    const order = orderNamed(context, query.id_ordencompra);
    const codes = [...world.codes, ...world.accounts.map(friendCode)];
    const code = codes.find(({ text }) => text === query.codCanje);
    // A gift card is on one order only.
    const holder = world.orders.find(
      (other) => other !== order && other.code?.kind === 'giftCard' && other.code === code,
    );
    // Whoever has reserved units is at the checkout, and may be paying with the gift card right now.
    const isUsed = holder && (holder.status !== 'REC' || holder.reservedUntil);
    // `!code` has to come first, as `fits` reads the code's kind.
    if (!code || isUsed || order.status !== 'REC' || !fits(code, order, world))
      return [refused('El código no es válido para esta orden')];
    // Called without a code, this takes the gift card off the other order before it goes onto this
    // one.
    if (holder) setCode(holder);
    setCode(order, code);
    if (code.kind === 'freeDelivery') order.details['costoentrega'] = '0';
    return [accepted];
  }),
};

function fits(code: Code, order: Order, { orders }: World): boolean {
  if (code.kind === 'freeDelivery') return amountsOf(order).delivery > 0;
  // Counts any other order of the same owner, whatever its status, so a friend's code works on a
  // first order only, and not for the host of the code.
  const isFirstOrder = !orders.some((other) => other !== order && other.owner === order.owner);
  if (code.kind === 'friend' && (code.host === order.owner || !isFirstOrder)) return false;
  // Works out the saving on a copy that carries the code, so an order that ends up refused is left
  // untouched.
  return savingOf({ ...order, code }) > 0;
}
