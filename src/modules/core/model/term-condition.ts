/*
 * Takes the terms from the shop's `detalle` field; the request carries the session's credentials.
 */
import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { mapper } from '@/util/wire';

export interface TermCondition {
  /** HTML. */
  information: string | null;
}

export const TermConditionMapper = mapper<SessionModel, TermCondition>(credentials, {
  information: 'detalle',
});
