import { merge, Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { Events } from '@/util/events';

const { AUTH_SESSSION_STARTED, SESSSION_RESET, SESSSION_RESTORE } = AppConfig.event;

/** Emits at each sign-in and sign-out and when the app starts anew: loaded prices and hearts no longer hold. */
export const customerChanges = (events: Events): Observable<unknown> =>
  merge(events.on(SESSSION_RESET), events.on(SESSSION_RESTORE), events.on(AUTH_SESSSION_STARTED));
