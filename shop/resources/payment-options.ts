import { type Resource, type Resources, Refusal, get } from '../resource';
import type { Account, Card } from '../state/accounts';
import { accepted, accountNamed, only, orBlank } from './rows';

const CARD_FIELDS = [
  'numerotarjeta',
  'fechaexpira',
  'nombretarjeta',
  'codigocvv',
  'emisortarjeta',
  'tarjetapredeterminada',
] as const;

const KEYS = ['id_usuario', 'token', 'id_tarjeta', ...CARD_FIELDS, 'tokenTarjeta', 'BIN'] as const;

type Key = (typeof KEYS)[number];

/** Entries of the list that are no cards: cash, a transfer by phone, a lender's installments. */
const WITHOUT_CARD = ['cash', 'sinpe', 'installment'];

/** URLs end up in logs: card secrets in one are refused, whatever the resource. */
const withoutSecrets = (answer: Parameters<typeof get<Key>>[1]): Resource =>
  get(KEYS, (context) => {
    const { numerotarjeta, codigocvv, emisortarjeta } = context.query;
    if (!/^\d{0,4}$/.test(numerotarjeta))
      throw new Refusal(400, 'numerotarjeta is more than the last four digits');
    if (codigocvv !== '' && !WITHOUT_CARD.includes(emisortarjeta))
      throw new Refusal(400, 'the codigocvv of a card is never sent');
    if (!/^\d{0,8}$/.test(context.query.BIN))
      throw new Refusal(400, 'BIN is more than the first eight digits');
    return answer(context);
  });

export const paymentOptions: Resources = {
  ConsultaTarjeta: withoutSecrets(({ customer }) =>
    orBlank(customer.cards, ['id_tarjeta', ...CARD_FIELDS, 'tokentarjeta']),
  ),

  AgregarTarjetaV2: withoutSecrets(({ customer, query, world }) => {
    if (query.id_tarjeta !== '') throw new Refusal(400, 'a new entry has no id_tarjeta yet');
    const card = { id_tarjeta: world.nextId(), ...sentCard(query) };
    customer.cards.push(card);
    return [{ ...accepted, ...card }];
  }),

  ModificarTarjeta: withoutSecrets(({ customer, query, world }) => {
    // The one-screen checkout sends its new entries here, without an id. Cash and other entries without a card are
    // stored at once. A card is ignored: `AgregarTarjetaV2` stores it later, with its token.
    if (query.id_tarjeta === '') {
      if (!WITHOUT_CARD.includes(query.emisortarjeta)) return [accepted];
      const entry = { id_tarjeta: world.nextId(), ...sentCard(query) };
      customer.cards.push(entry);
      return [{ ...accepted, ...entry }];
    }
    const card = cardNamed(customer, query.id_tarjeta);
    return [{ ...accepted, ...Object.assign(card, sentCard(query)) }];
  }),

  EliminarTarjeta: withoutSecrets(({ customer, query }) => {
    const card = cardNamed(customer, query.id_tarjeta);
    customer.cards.splice(customer.cards.indexOf(card), 1);
    return [{ ...accepted, ...card }];
  }),

  ValidaTarjeta: withoutSecrets(({ customer, query }) => [
    { ...accepted, ...cardNamed(customer, query.id_tarjeta) },
  ]),

  // The second API base takes no token here.
  '/velmora/API/cambiaPagoPredet_quobi': get(['id_usuario', 'id_tarjeta'], ({ query, world }) => {
    const owner = accountNamed(world, query.id_usuario);
    const chosen = cardNamed(owner, query.id_tarjeta);
    for (const card of owner.cards) card.tarjetapredeterminada = card === chosen ? 'S' : 'N';
    return [accepted];
  }),
};

const sentCard = (query: Record<Key, string>): Omit<Card, 'id_tarjeta'> => ({
  ...only(CARD_FIELDS, query),
  tokentarjeta: query.tokenTarjeta,
});

function cardNamed({ cards }: Account, id: string): Card {
  const card = cards.find(({ id_tarjeta }) => id_tarjeta === Number(id));
  if (!card) throw new Refusal(404, `the customer has no payment option "${id}"`);
  return card;
}
