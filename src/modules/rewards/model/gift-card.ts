import { giftCardQuery } from '@/modules/orders/model/coupon';
import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { DateUtils } from '@/util/date-utils';
import { asCode, asId, asNumber, mapper } from '@/util/wire';

interface Fields {
  /** The recipient's. */
  email: string;
  /** Of a purchase, the message on the card. */
  description: string;
  amount: number;
  /** Of a purchase, the id of its design. */
  giftCardId: string;
  /** Costa Rica's midnight of the day on which the shop sends it. */
  deliveryDate: number;
  /** The redemption code. It is as good as money: no log may hold it. */
  cardPublicCode: string;
  /** The sender's. The shop saves the card without it; only the shop's log of purchases has it. */
  name: string;

  /** The id of the saved option that has paid, as text and as a number. */
  paymentMethod: string;
  cardId: number;
  paymentAuthorization: string;
  cardAuthorizationNumber: number;
  KountSession: string;
  date: number;

  giftCardTypeId: string;
  imageType: string;
  image: string;
  gif: string;
  status: string;
  message: string;
}

/** A design on offer, a purchase, or a card that the customer has. */
export type GiftCard = { [F in keyof Fields]?: Fields[F] | null };

/** A gift card as it leaves the composer. */
export type ComposedGiftCard = GiftCard & Pick<Fields, 'email' | 'amount' | 'cardPublicCode'>;

/** One of the amounts on offer. */
export interface GiftCardType {
  typeId: number | null;
  description: string | null;
  amount: number | null;
}

export const GiftCardMapper = mapper<GiftCard & SessionModel, GiftCard>(giftCardQuery, {
  description: 'descripcion',
  amount: asNumber('monto'),
  giftCardId: asCode('id_tarjetaregalo'),
  cardPublicCode: 'codCanje',
  status: 'estado',
  message: 'mensaje',
  giftCardTypeId: asCode('id_tipotarjetaregalo'),
  imageType: 'multimedio',
  image: 'imagen',
  gif: 'gif',
});

export const GiftCardTypeMapper = mapper<SessionModel, GiftCardType>(credentials, {
  typeId: asId('id_montotarjeta'),
  description: 'descripcion',
  amount: asNumber('monto'),
});

/** Six hexadecimal digits in upper case. */
export function newRedemptionCode(): string {
  const digits = Array.from(crypto.getRandomValues(new Uint8Array(6)), (byte) => (byte % 16).toString(16));
  return digits.join('').toUpperCase();
}

/** The shop's day is that of UTC: from six in the evening, the first one on offer is tomorrow. */
export const firstDeliveryDay = (): Date => DateUtils.parseISODate(new Date().toISOString());

/** A day that has passed since it was chosen becomes the first one on offer. */
export const upcomingDelivery = ({ deliveryDate }: GiftCard): number =>
  Math.max(deliveryDate ?? 0, DateUtils.costaRicaMidnight(firstDeliveryDay()));

const COMPOSED = ['giftCardId', 'amount', 'email', 'description', 'deliveryDate'] as const;

/** Whether the shop would send the same card to the same person. */
export const isSameGiftCard = (one: GiftCard, other: GiftCard): boolean =>
  COMPOSED.every((field) => one[field] === other[field]);
