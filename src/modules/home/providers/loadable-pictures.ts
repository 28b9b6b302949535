import { CarruselImage } from '@/modules/catalogue/model/carrusel-image';

/** A picture that has not come by then counts as failed. */
const LATEST = 40_000;

/**
 * Loads the pictures of a banner in advance. Yields the first one alone as soon as it is there. The others load after
 * `moreUrgent`; once the last of them is there, it yields the banner, without those that have failed by then.
 */
export async function* loadablePictures(
  images: CarruselImage[],
  moreUrgent: Promise<unknown>,
): AsyncGenerator<CarruselImage[]> {
  const [first, ...others] = images;
  if (first && (first.verified = await hasLoaded(first.image))) yield [first];
  if (others.length > 0) await moreUrgent;
  await others.map(async (image) => (image.verified = await hasLoaded(image.image))).at(-1);
  yield images.filter(({ verified }) => verified);
}

/** Resolves to whether the picture is there, once that is known. The page's own images then need no request. */
export function hasLoaded(address: string | null): Promise<boolean> {
  return new Promise((resolve) => {
    const picture = new Image();
    const timeout = setTimeout(() => resolve(false), LATEST);
    const report = (isThere: boolean) => {
      clearTimeout(timeout);
      resolve(isThere);
    };
    picture.onload = () => report(true);
    picture.onerror = () => report(false);
    picture.src = address ?? '';
  });
}
