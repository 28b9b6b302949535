import { SessionModel } from '@/modules/session/model/session-model';
import { fromRows, fromWire, toQuery, WireTable } from '@/util/wire';

/** A visited screen or product, for the shop's navigation log. */
export interface UserNavigation extends SessionModel {
  page: string | null;
  article: string | null;
  state: string | null;
  message: string | null;
}

const request: WireTable<UserNavigation> = {
  userId: 'id_usuario',
  token: 'token',
  page: 'pagina',
  article: 'articulo',
};

const reply: WireTable<Pick<UserNavigation, 'state' | 'message'>> = { state: 'estado', message: 'mensaje' };

export const UserNavigationMapper = {
  convertModelToRequest: (navigation: Partial<UserNavigation>) => toQuery(navigation, request),
  convertResponseToModel: (row: unknown) => fromWire(row, reply),
  convertResponseListToModelList: (rows: unknown) =>
    fromRows(rows, UserNavigationMapper.convertResponseToModel),
};
