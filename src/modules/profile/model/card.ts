import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { asBoolean, asFlag, asNumber, Field, mapper, readText, ReplyTable, WireTable } from '@/util/wire';
import { wayToPay } from './way-to-pay';

interface PaymentOption {
  cardId: number;
  /** The last four digits; "0000" on an entry that is no card. */
  cardNumber: string;
  /** "MM-YY" or "MM-YYYY"; "00-0000" on an entry that is no card. */
  expirationDate: string;
  cardName: string;
  ccvCode: string;
  /** "cash", "sinpe", "installment", the brand of a card, or `TYPED_CARD`. */
  issuer: string;
  /** "S" for the customer's default entry, else "N". */
  default: string;
  cardToken: string;
  /** The first digits as the gateway reported them; never cut from a typed number. */
  bin: string;
  status: string;
  message: string;
  saveFlag: boolean;

  cardNumberMask: string;
  description: string;
  logo: string;
}

/** The issuer of a card that was typed at the one-screen checkout, which does not know its brand. */
export const TYPED_CARD = 'customer';

/** A saved way to pay. */
export type Card = { [F in keyof PaymentOption]?: PaymentOption[F] | null };

/** The shop may hold the last four digits as a number, without the zeros in front. */
export const asLastDigits = (name: string): Field<string> => ({
  name,
  read: (value) => readText(value)?.replace(/^\d+$/, (digits) => digits.padStart(4, '0')) ?? null,
});

const entry = {
  cardId: asNumber('id_tarjeta'),
  cardNumber: asLastDigits('numerotarjeta'),
  expirationDate: 'fechaexpira',
  cardName: 'nombretarjeta',
  ccvCode: 'codigocvv',
  issuer: 'emisortarjeta',
  default: asFlag('tarjetapredeterminada'),
};

/** The shop reads the token under another name than it writes it. */
const request: WireTable<Card & SessionModel> = {
  ...credentials,
  ...entry,
  cardToken: 'tokenTarjeta',
  bin: 'BIN',
};

const reply: ReplyTable<Card> = {
  ...entry,
  cardToken: 'tokentarjeta',
  status: 'estado',
  message: 'mensaje',
  saveFlag: asBoolean('saveFlag'),
};

/** What tells a way to pay from the others, without its secrets: all that the logs and a stored order hold of it. */
export const summaryOf = ({ cardId, issuer, cardNumberMask, default: isDefault }: Card): Card => ({
  cardId,
  issuer,
  cardNumberMask,
  default: isDefault,
});

export const isBankCard = (option: Card): boolean => wayToPay(option) === 'card';

/**
 * Leaves only the last four digits of a card's number, and removes its security code. The requests are GETs: what they
 * send stands in their address, which gets logged.
 */
function withoutSecrets(card: Card): Card {
  return {
    ...card,
    cardNumber: card.cardNumber?.replace(/\D/g, '').slice(-4),
    ccvCode: isBankCard(card) ? null : card.ccvCode,
    bin: card.bin?.match(/^\d{1,8}/)?.[0],
  };
}

const tables = mapper(request, reply);

export const CardMapper: typeof tables = {
  ...tables,
  convertModelToRequest: (card) => tables.convertModelToRequest(withoutSecrets(card)),
};
