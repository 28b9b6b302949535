import { CarruselImage } from '@/modules/catalogue/model/carrusel-image';

/** A picture that has not come by then counts as failed. */
const TIME_LIMIT_MS = 40_000;

/**
 * Loads the pictures of a banner in advance. Yields the first one alone as soon as it is there. The others load after
 * `moreUrgent`; once the last of them is there, it yields the banner, without those that have failed by then.
 */
export async function* loadablePictures(
  images: CarruselImage[],
  moreUrgent: Promise<unknown>,
): AsyncGenerator<CarruselImage[]> {
  const load = async (image: CarruselImage) => (image.verified = await hasLoaded(image.image));
  const [first, ...others] = images;
  const loading = first && load(first);
  // If the first picture is still loading when `moreUrgent` resolves, the others start without it.
  const isLate = moreUrgent.then(() => false);
  if (await (others.length > 0 ? Promise.race([loading, isLate]) : loading)) yield images.slice(0, 1);
  if (others.length > 0) await moreUrgent;
  await others.map(load).at(-1);
  yield images.filter(({ verified }) => verified);
}

/** Resolves to whether the picture is there, once that is known. The page's own images then need no request. */
export function hasLoaded(address: string | null): Promise<boolean> {
  return new Promise((resolve) => {
    const picture = new Image();
    const timeout = setTimeout(() => resolve(false), TIME_LIMIT_MS);
    const report = (isThere: boolean) => {
      clearTimeout(timeout);
      resolve(isThere);
    };
    picture.onload = () => report(true);
    picture.onerror = () => report(false);
    picture.src = address ?? '';
  });
}
