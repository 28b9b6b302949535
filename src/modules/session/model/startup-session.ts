import { User } from './user';

declare module '@/util/events' {
  interface EventPayloads {
    'global-data-initialized': StartupSession;
  }
}

/** Who the customer is, once the session has been restored and the shop has confirmed it. */
export interface StartupSession {
  user: User | null;
  authenticated: boolean;
}
