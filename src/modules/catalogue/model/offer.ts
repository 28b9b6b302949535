import { SessionModel } from '@/modules/session/model/session-model';
import { asCode, asFlag, asNumber, Field, mapper, readText, ReplyTable, WireTable } from '@/util/wire';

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

/** The shop sends some texts plain and others wrapped in JSON. */
export const asWrappedText = (name: string): Field<string> => ({
  name,
  read: (value) => unwrapJson(readText(value)),
});

function unwrapJson(text: string | null): string | null {
  try {
    return text && readText(JSON.parse(text));
  } catch {
    return text;
  }
}

const offerRequest: WireTable<Offer> = {
  token: 'token',
  offerId: 'id_oferta',
  userId: 'id_usuario',
};

const offerReply: ReplyTable<Offer> = {
  offerId: asCode('id_oferta'),
  description: asWrappedText('descripcion'),
  image: 'imagen',
  read: asFlag('leida'),
  titulo: asWrappedText('titulo'),
};

export const OfferMapper = mapper(offerRequest, offerReply);

/** The title over the promotions of one type: 1 end soon, 2 daily, 3 the others. */
export interface OfferTitle {
  type: number | null;
  description: string | null;
}

const titleRequest: WireTable<SessionModel> = { token: 'token', userId: 'id_usuario' };
const titleReply: ReplyTable<OfferTitle> = { type: asNumber('tipo_promo'), description: 'descripcion' };

export const OfferTitleMapper = mapper(titleRequest, titleReply);
