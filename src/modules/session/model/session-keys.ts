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

/** Values in the phone's store, in their JSON form. Those whose key begins with "quobi" end with the session. */
export interface StoredValues {
  [AppConfig.rootParams.principal]: User;
  [AppConfig.rootParams.localSearchTermsLog]: string[];
  [AppConfig.app.loginMethodAppleToken]: string;
}

/** The rows of each session data set, by its id. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface SessionLists {}
