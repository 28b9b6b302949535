import { type Poster, type Product, productByCode } from '../catalogue';
import { videos } from '../catalogue/data/videos';
import { drawPoster } from './poster';

/** The id of a product's video, as the shop names it: "0100032-1". */
export const videoIds = ({ code }: Product): string[] => videos.map((_, index) => `${code}-${index + 1}`);

/** The product and what is told of it, and each scene as a drawing. Before it plays, a video shows the first one. */
export function videoOf(id: string) {
  const [code = '', number] = id.split('-');
  const product = productByCode(code);
  const video = videos[Number(number) - 1];
  if (!product || !video) return undefined;

  const { title, colour, cover, scenes } = video;
  const thing = product.picture.icon;
  const posters: Pick<Poster, 'headline' | 'icons'>[] = [
    { headline: cover, icons: [thing] },
    ...scenes.map(([headline, icon]) => ({ headline, icons: [thing, icon] })),
  ];
  return {
    product,
    title,
    scenes: posters.map((poster) => drawPoster({ ...poster, colour, width: 480, height: 270 })),
  };
}
