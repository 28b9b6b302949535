import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { asCode, mapper, ReplyTable, toQuery, WireTable } from '@/util/wire';
import { productPage } from './product';

/** A seasonal campaign of the shop. */
export interface Season {
  seasonId: string | null;
  name: string | null;
  description: string | null;
  image: string | null;
  imageType: string | null;
}

const request: WireTable<SessionModel> = { token: 'token' };

const reply: ReplyTable<Season> = {
  seasonId: asCode('id_temporada'),
  name: 'nombre',
  description: 'descripcion',
  image: 'imagen',
  imageType: 'multimedio',
};

export const SeasonMapper = mapper(request, reply);

/** Requests one page of a season's products. */
export interface SeasonDetail extends SessionModel {
  seasonId: string | null;
  pageId: number | null;
  pageRows: number | null;
}

const productsRequest: WireTable<SeasonDetail> = {
  ...credentials,
  seasonId: 'temporada',
  pageId: 'pagina',
  pageRows: 'registros',
};

export const SeasonProductMapper = productPage((season: Partial<SeasonDetail>) =>
  toQuery(season, productsRequest),
);
