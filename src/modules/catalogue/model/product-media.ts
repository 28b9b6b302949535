import { SessionModel } from '@/modules/session/model/session-model';
import { asCode, asNumber, mapper, ReplyTable, WireTable } from '@/util/wire';

export interface ProductMedia {
  productCode: string;
  /** Addresses joined by ";", or the first address of a numbered series. */
  image: string | null;
  imageQty: number | null;
  /** YouTube ids joined by ",". */
  video: string | null;
  videoQty: number | null;
  /** Written like `image`. */
  gif: string | null;
  gifQty: number | null;
}

const request: WireTable<SessionModel & ProductMedia> = { token: 'token', productCode: 'articulo' };

const reply: ReplyTable<ProductMedia> = {
  productCode: asCode('articulo'),
  image: 'imagen',
  imageQty: asNumber('imagenes'),
  video: 'video',
  videoQty: asNumber('videos'),
  gif: 'gif',
  gifQty: asNumber('gifs'),
};

export const ProductMediaMapper = mapper(request, reply);
