/*
 * Sends an invitation under the shop's field names, along with the session credentials, and reads
 * the reply's `estado` as a number.
 */
import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { asNumber, mapper } from '@/util/wire';

export interface InviteFriendRequest extends SessionModel {
  name: string;
  mail: string;
}

export interface InviteFriendResponse {
  status: number | null;
  message: string | null;
}

export const InviteFriendMapper = mapper<InviteFriendRequest, InviteFriendResponse>(
  { ...credentials, name: 'nombre', mail: 'correo' },
  { status: asNumber('estado'), message: 'mensaje' },
);
