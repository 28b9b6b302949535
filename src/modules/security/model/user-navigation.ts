import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { mapper } from '@/util/wire';

/** An entry of the shop's navigation log. */
export interface UserNavigation {
  /** The title of a screen. */
  page?: string;
  /** A product's code. */
  article?: string;
  state?: string | null;
  message?: string | null;
}

export const UserNavigationMapper = mapper<UserNavigation & SessionModel, UserNavigation>(
  { ...credentials, page: 'pagina', article: 'articulo' },
  { state: 'estado', message: 'mensaje' },
);
