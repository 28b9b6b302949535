import { AppConfig } from '@/config/config';
import { asNumber, ReplyTable } from '@/util/wire';

/** The credentials that nearly every request to the shop carries; both null for a guest. */
export interface SessionModel {
  userId: number | null;
  token: number | null;
}

/** Their names on the wire, in requests and responses alike. */
export const credentials: ReplyTable<SessionModel> = {
  userId: asNumber('id_usuario'),
  token: asNumber('token'),
};

declare module '@/util/events' {
  interface EventPayloads {
    /** The time in milliseconds. */
    [AppConfig.event.SESSSION_RESET]: number;
    [AppConfig.event.SESSSION_RESTORE]: number;
    /** A customer's session has ended, however it did. A start without a customer publishes only the reset. */
    [AppConfig.event.CUSTOMER_LEFT]: void;
  }
}
