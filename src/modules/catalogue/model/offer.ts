import { SessionModel } from '@/modules/session/model/session-model';
import { asNumber, fromRows, fromWire, readText, toQuery, ReplyTable, WireTable } from '@/util/wire';

/** An offer that the shop sends to the customer. */
export interface Offer extends Partial<SessionModel> {
  offerId: string | null;
  /** HTML, as a rule. */
  description: string | null;
  image: string | null;
  /** "S" or "N". */
  read: string | null;
  /** HTML, as a rule. */
  titulo: string | null;
}

const offerRequest: WireTable<Offer> = {
  token: 'token',
  offerId: 'id_oferta',
  userId: 'id_usuario',
};

const offerReply: ReplyTable<Offer> = {
  offerId: 'id_oferta',
  description: 'descripcion',
  image: 'imagen',
  read: 'leida',
  titulo: 'titulo',
};

function isJson(text: string): boolean {
  try {
    JSON.parse(text);
    return true;
  } catch {
    return false;
  }
}

/** The shop sends some texts plain and others wrapped in JSON. */
export function unwrapJson(text: string | null): string | null {
  return text !== null && isJson(text) ? readText(JSON.parse(text)) : text;
}

export const OfferMapper = {
  isJson,
  convertModelToRequest: (offer: Partial<Offer>) => toQuery(offer, offerRequest),
  convertResponseToModel: (row: unknown): Offer => {
    const offer = fromWire(row, offerReply);
    return { ...offer, description: unwrapJson(offer.description), titulo: unwrapJson(offer.titulo) };
  },
  convertResponseListToModelList: (rows: unknown) => fromRows(rows, OfferMapper.convertResponseToModel),
};

/** The title over the promotions of one type: 1 end soon, 2 daily, 3 the others. */
export interface OfferTitle {
  type: number | null;
  description: string | null;
}

const titleRequest: WireTable<SessionModel> = { token: 'token', userId: 'id_usuario' };
const titleReply: ReplyTable<OfferTitle> = { type: asNumber('tipo_promo'), description: 'descripcion' };

export const OfferTitleMapper = {
  convertModelToRequest: (session: Partial<SessionModel>) => toQuery(session, titleRequest),
  convertResponseToModel: (row: unknown) => fromWire(row, titleReply),
  convertResponseListToModelList: (rows: unknown) => fromRows(rows, OfferTitleMapper.convertResponseToModel),
};
