import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { asCode, asNumber, asTime, mapper, readCode, readText, Row, rowOf, toWire } from '@/util/wire';

/** A subject of the refund policies, or one paragraph of its text. */
export interface RefundSubject {
  subjectId: string | null;
  description: string | null;
}

export interface RefundReason {
  reasonId: string | null;
  description: string | null;
}

interface Refund extends SessionModel {
  orderId: number;
  productCode: string;
  reasonId: string;
  comments: string;
  date: number;
  quantity: number;
  startDate: number;
  finishDate: number;
  /** Above 0 once the shop has created the refund. */
  refundId: number;
  /** A photo as a data URL. */
  image: string;
  status: string;
  message: string;
  /** Of the product. */
  description: string;
}

/** A request to return units of one order line. */
export type RefundOrder = { readonly [F in keyof Refund]?: Refund[F] | null };

export const RefundMapper = mapper<SessionModel & RefundSubject, RefundSubject>(
  { ...credentials, subjectId: 'id_tema' },
  (reply) => {
    const row = rowOf(reply);
    return {
      subjectId: readCode(row['id_tema']),
      description: readCode(row['descripcion']) ?? readText(row['detalle']),
    };
  },
);

export const RefundReasonMapper = mapper<SessionModel, RefundReason>(credentials, {
  reasonId: 'id_motivo',
  description: 'descripcion',
});

const sentAndRead = {
  orderId: asNumber('id_ordencompra'),
  productCode: asCode('articulo'),
  reasonId: 'id_motivo',
  comments: 'comentario',
  date: asTime('fecha'),
  quantity: asNumber('cantidad'),
};
const refundId = asNumber('id_devolucion');

export const RefundOrderMapper = {
  ...mapper<RefundOrder, RefundOrder>(
    { ...credentials, ...sentAndRead, startDate: 'fecini', finishDate: 'fecfin', refundId, image: 'imagen' },
    {
      ...sentAndRead,
      refundId,
      status: 'estado',
      message: 'mensaje',
      description: 'descripcion',
    },
  ),
  convertModelToPostRequest: (refund: RefundOrder): Row =>
    toWire<RefundOrder>(refund, { ...credentials, refundId, image: 'imagen' }),
};

/** The paragraphs of a policy as one HTML text; empty when none has any. */
export const joinParagraphs = (paragraphs: readonly RefundSubject[]): string =>
  paragraphs.reduce((text, { description }) => (text && `${text}<br>`) + (description ?? ''), '');
