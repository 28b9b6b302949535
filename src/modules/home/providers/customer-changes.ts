import { merge, Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { Events } from '@/util/events';

const { AUTH_SESSSION_STARTED, SESSSION_RESET } = AppConfig.event;

/** Emits at each sign-in and sign-out, after which the prices and hearts that were loaded no longer hold. */
export const customerChanges = (events: Events): Observable<unknown> =>
  merge(events.on(SESSSION_RESET), events.on(AUTH_SESSSION_STARTED));
