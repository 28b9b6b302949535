import type { Poster } from '../catalogue';
import { posterPicture } from '../pictures';
import { type Resources, Refusal, get } from '../resource';
import { GIFT_CARD_KEYS } from './coupons';
import { SESSION_KEYS, accepted, orBlank } from './rows';

const AMOUNTS = [5000, 10_000, 25_000, 50_000];

const DESIGNS: Poster[] = [
  { headline: 'Para vos', icons: ['wrapped-gift', 'sparkles'], colour: '#2471a3' },
  { headline: 'Feliz cumpleaños', icons: ['birthday-cake', 'balloon'], colour: '#ffc845' },
  { headline: 'Gracias', icons: ['bouquet', 'sparkles'], colour: '#f8cdd6' },
  { headline: 'Navidad', icons: ['christmas-tree', 'bell'], colour: '#b3202f' },
  { headline: 'Pura vida', icons: ['sloth', 'palm-tree'], colour: '#1e8e5a' },
];

export const giftCards: Resources = {
  ConsultaMontoTR: get(SESSION_KEYS, () =>
    AMOUNTS.map((monto, index) => ({
      id_montotarjeta: index + 1,
      descripcion: `₡${monto.toLocaleString('en')}`,
      monto,
    })),
  ),

  ConsultaTipoTR: get(GIFT_CARD_KEYS, () =>
    DESIGNS.map((design, index) => ({
      id_tipotarjetaregalo: index + 1,
      descripcion: design.headline,
      multimedio: 'imagen',
      imagen: posterPicture({ ...design, height: 600 }),
      gif: '',
    })),
  ),

  /** Saving a card once more changes nothing. */
  AgregaTR: get(GIFT_CARD_KEYS, ({ customer, query, world }) => {
    const { codCanje: text, codtr: authorization } = query;
    const amount = Number(query.monto);
    if (!/^[0-9A-F]{6}$/.test(text)) throw new Refusal(400, 'a code has six hexadecimal digits');
    if (!DESIGNS[Number(query.id_tarjetaregalo) - 1] || !query.correo || !query.fechaenvio || !(amount > 0))
      throw new Refusal(400, 'a gift card has a design, a recipient, a day and an amount');
    if (!customer.cards.some(({ id_tarjeta }) => String(id_tarjeta) === query.id_tarjeta))
      throw new Refusal(400, 'the customer has no such payment option');
    if (world.codes.some((code) => code.text === text)) return [accepted];

    // Transfers are recorded under the code, and a card's charge under a reference of its own.
    const reference = authorization ? world.books.kept('gateway', authorization)?.reference : text;
    if (!reference) throw new Refusal(400, 'the gateway has given no such authorization');
    world.books.sales.push({ reference, prepaid: amount });
    world.codes.push({ text, kind: 'giftCard', amount, buyer: customer.id });
    return [accepted];
  }),

  ConsultaTarjetasRegalo: get(GIFT_CARD_KEYS, ({ customer, world }) =>
    orBlank(
      world.codes.flatMap((code, index) =>
        code.kind === 'giftCard' && code.buyer === customer.id
          ? [{ id_tarjetaregalo: index + 1, monto: code.amount, codCanje: code.text }]
          : [],
      ),
      ['id_tarjetaregalo', 'monto', 'codCanje'],
    ),
  ),

  EnviarTarjetaRegalo: get(GIFT_CARD_KEYS, () => [accepted]),
};
