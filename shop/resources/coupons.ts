import { type Resources, get } from '../resource';
import type { Code } from '../state/codes';
import { type Order, amountsOf } from '../state/orders';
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
    const code = world.codes.find(({ text }) => text === query.codCanje);
    if (!code || code.spent || order.status !== 'REC' || !fits(code, order))
      return [refused('El código no es válido para esta orden')];
    order.code = code;
    order.sentAmounts = undefined;
    if (code.kind === 'freeDelivery') order.details['costoentrega'] = '0';
    return [accepted];
  }),
};

function fits(code: Code, order: Order): boolean {
  if (code.kind === 'amount') return amountsOf(order).goods >= code.minimum;
  if (code.kind !== 'percentOfLines') return true;
  return order.lines.some(({ product }) => product.category.code === code.category);
}
