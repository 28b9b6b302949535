import { productPage } from '@/modules/catalogue/model/product';
import { SessionModel } from '@/modules/session/model/session-model';
import {
  asFlag,
  asNumber,
  fromWire,
  mapper,
  readCode,
  readNumber,
  ReplyTable,
  toQuery,
  WireTable,
} from '@/util/wire';

/** The code of the aisle that stands for all promotions; as a number it is 0. */
export const ALL_OFFERS = '0000';

/** An aisle of promotions. */
export interface OfferGroup {
  code: string;
  name: string;
  /** "S" for an aisle that is shown. */
  visible: string;
  order: number;
  /** Null until they have been read. */
  images: OfferGroupImage[] | null;
}

export interface OfferGroupImage {
  id: string;
  url: string;
}

interface OfferRequest extends SessionModel {
  code: string;
  pageId: number;
  pageRows: number;
}

const credentials: WireTable<OfferRequest> = { token: 'token', userId: 'id_usuario' };

const reply: ReplyTable<OfferGroup> = {
  code: {
    name: 'id_pasillopromo',
    read: (code) => (readNumber(code) === 0 ? ALL_OFFERS : readCode(code)),
  },
  name: 'nombre',
  visible: asFlag('visible'),
  order: asNumber('orden'),
};

export const OfferGroupMapper = mapper(credentials, (row): OfferGroup => {
  const group = fromWire(row, reply);
  return { ...group, order: group.order || 1, images: null };
});

export const OfferGroupImageMapper = mapper<OfferRequest, OfferGroupImage>(
  { ...credentials, code: 'id_pasillo' },
  { id: 'id_imagen', url: 'url' },
);

const productsRequest: WireTable<OfferRequest> = {
  ...credentials,
  code: 'id_pasillopromo',
  pageId: 'pagina',
  pageRows: 'registros',
};

export const OfferGroupProductsMapper = productPage((page: Partial<OfferRequest>) =>
  toQuery(page, productsRequest),
);
