import { SessionModel } from '@/modules/session/model/session-model';
import { asId, mapper, ReplyTable, toQuery, WireTable } from '@/util/wire';
import { productPage } from './product';

/** A seasonal campaign of the shop. */
export interface Season {
  seasonId: number | null;
  name: string | null;
  description: string | null;
  image: string | null;
  imageType: string | null;
}

const request: WireTable<SessionModel> = { token: 'token' };

const reply: ReplyTable<Season> = {
  seasonId: asId('id_temporada'),
  name: 'nombre',
  description: 'descripcion',
  image: 'imagen',
  imageType: 'multimedio',
};

export const SeasonMapper = mapper(request, reply);

/** Requests one page of a season's products. */
export interface SeasonDetail extends SessionModel {
  seasonId: number | null;
  pageId: number | null;
  pageRows: number | null;
}

const productsRequest: WireTable<SeasonDetail> = {
  userId: 'id_usuario',
  token: 'token',
  seasonId: 'temporada',
  pageId: 'pagina',
  pageRows: 'registros',
};

export const SeasonProductMapper = productPage((season: Partial<SeasonDetail>) =>
  toQuery(season, productsRequest),
);
