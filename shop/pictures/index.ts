import sharp from 'sharp';

import { type Poster, type Product, productByCode } from '../catalogue';
import type { Reply } from '../reply';
import { drawBadge } from './badge';
import { drawPoster } from './poster';
import { drawProduct } from './product';
import { videoOf } from './video';

export { ANIMATED } from './product';

const A_DAY = 24 * 3600;
const PRODUCT = /^\/pictures\/(?:rararuzararodururari|gallery|thumbnails)\/(\d+)_(\d)_\d+\.jpg$/;
/** A face from a social network, and the still of a video. */
const FACE = /^\/pictures\/facebook\/[^/]+\/picture$/;
const STILL = /^\/pictures\/videos\/vi\/(.+)\/hqdefault\.jpg$/;
const POSTER = /^\/pictures\/posters\/(.+)\.jpg$/;

/** The badge beside the price of some products. */
export const badgePicture = '/pictures/rararuzararodururari/Rot-zoom-35x35.gif';

const kept = new Map<string, Promise<Reply | undefined>>();

/** Where a picture of a product's gallery is; the first is the one that lists show. */
export const productPicture = ({ code }: Product, view = 1): string =>
  `/pictures/rararuzararodururari/${code}_${view}_600.jpg`;

export const productPictures = (product: Product): string[] =>
  Array.from({ length: product.picture.views }, (_, index) => productPicture(product, index + 1));

/** Where a poster is: its address says all that is on it. */
export const posterPicture = (poster: Poster): string =>
  `/pictures/posters/${Buffer.from(JSON.stringify(poster)).toString('base64url')}.jpg`;

export function picture(path: string): Promise<Reply | undefined> {
  const made = kept.get(path) ?? make(path);
  kept.set(path, made);
  return made;
}

/** JPEG, as a real shop's photos are, since vectors cost a browser more to draw; only animated ones stay vectors. */
async function make(path: string): Promise<Reply | undefined> {
  if (path === badgePicture) return { type: 'image/gif', body: await drawBadge(), keep: A_DAY };
  const drawing = draw(path);
  if (!drawing) return undefined;
  if (drawing.includes('<animate')) return { type: 'image/svg+xml', body: drawing, keep: A_DAY };
  return { type: 'image/jpeg', body: await sharp(Buffer.from(drawing)).jpeg().toBuffer(), keep: A_DAY };
}

function draw(path: string): string | undefined {
  if (FACE.test(path)) return drawPoster({ icons: ['sloth'], colour: '#cfe4f7', width: 512, height: 512 });
  const [, video] = STILL.exec(path) ?? [];
  if (video) return videoOf(video)?.scenes[0];

  const [, code = '', view] = PRODUCT.exec(path) ?? [];
  const product = productByCode(code);
  if (product) return drawProduct(product, Number(view));

  const [, poster] = POSTER.exec(path) ?? [];
  return poster && drawPoster(JSON.parse(Buffer.from(poster, 'base64url').toString()) as Poster);
}
