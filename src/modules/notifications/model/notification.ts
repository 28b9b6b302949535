import { asWrappedText, Offer } from '@/modules/catalogue/model/offer';
import { Product } from '@/modules/catalogue/model/product';
import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { asCode, asFlag, asTime, mapper, ReplyTable, toQuery, WireTable } from '@/util/wire';

/** A notice of the shop to the customer. */
export interface Notification {
  type?: string | null;
  /** For a deal, the id of its offer. */
  uniqueId: string | null;
  /** "S" or "N". */
  read: string | null;
  date?: number | null;
  /** HTML, as a rule. */
  message: string | null;
  /** HTML, as a rule. */
  titulo: string | null;
  image: string | null;
  multimedia?: string | null;
  estate?: string | null;
  /** For a deal, the products of its offer. */
  details?: Product[];
}

/** Requests the notices of a time, in milliseconds since the epoch, or marks one as read. */
export interface NotificationRequest extends SessionModel, Pick<Notification, 'type' | 'uniqueId' | 'read'> {
  startDate: number;
  finishDate: number;
  /** The shop takes the notice's id under either name. */
  offerId: Notification['uniqueId'];
}

const request: WireTable<NotificationRequest> = {
  ...credentials,
  startDate: 'fecinicio',
  finishDate: 'fecfin',
  type: 'tipo',
  uniqueId: 'id_notificacion',
  offerId: 'id_oferta',
  read: 'leida',
};

const reply: ReplyTable<Notification> = {
  type: 'tipo',
  uniqueId: asCode('id_notificacion'),
  read: asFlag('leida'),
  date: asTime('fecha'),
  message: asWrappedText('mensaje'),
  titulo: asWrappedText('titulo'),
  image: 'imagen',
  multimedia: 'multimedio',
  estate: 'estado',
};

export const NotificationMapper = {
  ...mapper(request, reply),
  convertModelToRequest: (notice: Partial<NotificationRequest>) =>
    toQuery({ ...notice, offerId: notice.uniqueId }, request),
};

/** A notice that is neither "S" nor "N" counts as neither read nor unread. */
export const isUnread = ({ read }: Notification): boolean => read === 'N';

/** An offer as a notice. */
export const dealOf = ({ offerId, description, image, read, titulo }: Offer): Notification => ({
  uniqueId: offerId,
  message: description,
  image,
  read,
  titulo,
});
