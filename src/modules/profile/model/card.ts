import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { StringUtils } from '@/util/string-utils';
import { asBoolean, asNumber, fromRows, fromWire, toWire, ReplyTable, WireTable } from '@/util/wire';

interface PaymentOption {
  cardId: number;
  /** The last four digits; "0000" on an entry that is no card. */
  cardNumber: string;
  /** "MM-YY" or "MM-YYYY"; "00-0000" on an entry that is no card. */
  expirationDate: string;
  cardName: string;
  ccvCode: string;
  /** "cash", "sinpe", "installment" or the brand of a card. */
  issuer: string;
  /** "S" for the customer's default entry, else "N". */
  default: string;
  cardToken: string;
  bin: string;
  status: string;
  message: string;
  saveFlag: boolean;

  cardNumberMask: string;
  description: string;
  logo: string;
}

/** A saved way to pay. Its field names are those of the list that is stored on the phone. */
export type Card = { [F in keyof PaymentOption]?: PaymentOption[F] | null };

const entry = {
  cardId: asNumber('id_tarjeta'),
  cardNumber: 'numerotarjeta',
  expirationDate: 'fechaexpira',
  cardName: 'nombretarjeta',
  ccvCode: 'codigocvv',
  issuer: 'emisortarjeta',
  default: 'tarjetapredeterminada',
};

/** The shop reads the token under another name than it writes it. */
const request: WireTable<Card> = { ...entry, cardToken: 'tokenTarjeta', bin: 'BIN' };

const reply: ReplyTable<Card> = {
  ...entry,
  cardToken: 'tokentarjeta',
  status: 'estado',
  message: 'mensaje',
  saveFlag: asBoolean('saveFlag'),
};

const WITHOUT_CARD = ['cash', 'sinpe', 'installment'];

/**
 * What may stand in an address: of a card no more than its last four digits, although screens also keep
 * whole numbers, security codes and first digits in their records.
 */
function disclosed(card: Card): Card {
  return {
    ...card,
    cardNumber: String(card.cardNumber ?? '')
      .replace(/\D/g, '')
      .slice(-4),
    ccvCode: WITHOUT_CARD.includes(card.issuer ?? '') ? card.ccvCode : null,
    bin: null,
  };
}

export const CardMapper = {
  convertModelToRequest: (session: SessionModel, card?: Card) =>
    StringUtils.objectToQueryString({
      ...toWire(session, credentials),
      ...toWire(card && disclosed(card), request),
    }),
  convertResponseToModel: (row: unknown) => fromWire(row, reply),
  convertResponseListToModelList: (rows: unknown) => fromRows(rows, CardMapper.convertResponseToModel),
};
