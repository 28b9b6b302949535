import { CarruselImage } from '@/modules/products/model/carrusel-image';

/** A picture that has not come by then counts as failed. */
const LATEST = 40_000;

/**
 * Loads the pictures in advance. Nobody waits longer than for the last one of the list; by then, those that
 * have failed are left out.
 */
export async function loadablePictures(images: CarruselImage[]): Promise<CarruselImage[]> {
  const arrivals = new Map<string | null, Promise<void>>();
  for (const image of images) {
    if (!arrivals.has(image.image)) arrivals.set(image.image, load(image));
  }
  await arrivals.get(images.at(-1)?.image ?? null);
  return images.filter(({ verified }) => verified);
}

function load(image: CarruselImage): Promise<void> {
  return new Promise((resolve) => {
    const picture = new Image();
    const report = (verified: boolean) => {
      image.verified = verified;
      resolve();
    };
    picture.onload = () => report(true);
    picture.onerror = () => report(false);
    setTimeout(() => !picture.complete && report(false), LATEST);
    picture.src = image.image ?? '';
  });
}
