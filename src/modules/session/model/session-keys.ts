/*
 * What lies under each key. The area that owns a key declares it:
 * `declare module '@/modules/session/model/session-keys' { interface SessionAttributes { 'the-key': Value } }`.
 */

/** Values in memory that end with the session. */
export interface SessionAttributes {
  /** Whether the principal holds the customer's whole record. */
  userInfoUpdated: boolean;
}

/** The rows of each session data set, by its id. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface SessionLists {}
