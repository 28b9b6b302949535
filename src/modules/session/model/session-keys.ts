import { AppConfig } from '@/config/config';
import { User } from './user';

/*
 * What lies under each key. The area that owns a key declares it:
 *
 *   declare module '@/modules/session/model/session-keys' {
 *     interface SessionAttributes {
 *       'the-key': Value;
 *     }
 *   }
 */

/** Values in memory that end with the session. */
export interface SessionAttributes {
  /** Whether the principal holds the customer's whole record. */
  userInfoUpdated: boolean;
}

/** The prefix of the stored keys that are deleted when the session ends. */
export const SESSION_PREFIX = 'quobi';
type SessionKey = `${typeof SESSION_PREFIX}${string}`;

/** Values in the phone's store, in their JSON form, that end with the session. Their keys begin with "quobi". */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface StoredSessionValues {}

/** Those that stay until they are removed by name. Their keys do not begin with "quobi". */
export interface StoredLastingValues {
  [AppConfig.rootParams.principal]: User;
  [AppConfig.rootParams.localSearchTermsLog]: string[];
  [AppConfig.app.loginMethodAppleToken]: string;
}

/** A key that is declared in the wrong one of the two is missing here, so that its use does not compile. */
export type StoredValues = Pick<StoredSessionValues, Extract<keyof StoredSessionValues, SessionKey>> &
  Omit<StoredLastingValues, SessionKey>;

/** The rows of each session data set, by its id. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface SessionLists {}
