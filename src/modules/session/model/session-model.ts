import { WireTable } from '@/util/wire';

/** The credentials that nearly every request to the shop carries; both null for a guest. */
export interface SessionModel {
  userId: number | null;
  token: number | null;
}

export const credentials: WireTable<SessionModel> = { userId: 'id_usuario', token: 'token' };

declare module '@/util/events' {
  interface EventPayloads {
    /** The time in milliseconds. */
    'security-session-reset': number;
    'security-session-restore': number;
  }
}
