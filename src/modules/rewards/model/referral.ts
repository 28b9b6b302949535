import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { asCode, asNumber, asTime, mapper } from '@/util/wire';

/** The code that a customer passes on to friends, and the shop's two texts about it, in HTML. */
export interface ReferralCode {
  codigo: string | null;
  texto1: string | null;
  texto2: string | null;
}

/** A discount that the customer has earned. */
export interface ReferralCoupon {
  code: string | null;
  /** Milliseconds since the epoch. */
  expiry: number | null;
}

export interface ReferralTerms {
  title: string | null;
  text: string | null;
}

export const ReferralCodeMapper = mapper<SessionModel, ReferralCode>(credentials, {
  codigo: asCode('CodRA'),
  texto1: 'Texto1',
  texto2: 'Texto2',
});

export const ReferralAmountMapper = mapper<SessionModel, { amount: string | null }>(credentials, {
  amount: 'MonRA',
});

export const ReferralTermsMapper = mapper<SessionModel, ReferralTerms>(credentials, {
  title: 'descripcion',
  text: 'tyc',
});

export const ReferralCouponMapper = mapper<SessionModel, ReferralCoupon>(credentials, {
  code: asCode('Cupon'),
  expiry: asTime('Vence'),
});

export const ReferralUpdateMapper = mapper<SessionModel & { code: string }, { status: number | null }>(
  { userId: 'id_usuario', code: 'cupon', token: 'token' },
  { status: asNumber('estado') },
);
