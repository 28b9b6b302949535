import { Offer } from '@/modules/catalogue/model/offer';
import { productRows } from '@/modules/catalogue/model/product';
import { toQuery, WireTable } from '@/util/wire';

/** Requests the products of an offer, one page of them or all. */
export type OfferProducts = Pick<Offer, 'token' | 'userId' | 'offerId'> & { pageId?: number };

const request: WireTable<OfferProducts> = {
  token: 'token',
  offerId: 'id_oferta',
  userId: 'id_usuario',
  pageId: 'pagina',
};

export const OfferProductsMapper = productRows((offer: OfferProducts) => toQuery(offer, request));
