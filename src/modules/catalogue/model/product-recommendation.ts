import { SessionModel } from '@/modules/session/model/session-model';
import { asCode, asNumber, asTime, mapper, ReplyTable, WireTable } from '@/util/wire';

/** A customer's review of a product. */
export interface ProductRecommendation extends Partial<SessionModel> {
  article: string | null;
  /** Milliseconds since the epoch. */
  date: number | null;
  /** 1 to 5. */
  stars: number | null;
  detail: string | null;
  /** The reviewer's picture and name. */
  avatar: string | null;
  name: string | null;
  /** What the shop said to a new review. */
  state: string | null;
  message: string | null;
}

const request: WireTable<ProductRecommendation> = {
  token: 'token',
  userId: 'id_usuario',
  article: 'articulo',
  date: 'fecha',
  stars: 'estrellas',
  detail: 'detalle',
};

const reply: ReplyTable<ProductRecommendation> = {
  article: asCode('articulo'),
  date: asTime('fecha'),
  stars: asNumber('estrellas'),
  detail: 'detalle',
  avatar: 'imagen',
  name: 'nombre',
  state: 'estado',
  message: 'mensaje',
};

export const RecommendationMapper = mapper(request, reply);
