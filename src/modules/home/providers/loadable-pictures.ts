import { CarruselImage } from '@/modules/catalogue/model/carrusel-image';

/** A picture that has not come by then counts as failed. */
const LATEST = 40_000;

/**
 * Loads the pictures in advance. Resolves as soon as the last one of the list is there, without those that have
 * failed by then.
 */
export async function loadablePictures(images: CarruselImage[]): Promise<CarruselImage[]> {
  await images.map(load).at(-1);
  return images.filter(({ verified }) => verified);
}

function load(image: CarruselImage): Promise<void> {
  return new Promise((resolve) => {
    const picture = new Image();
    const report = (verified: boolean) => {
      clearTimeout(timeout);
      image.verified = verified;
      resolve();
    };
    const timeout = setTimeout(() => report(false), LATEST);
    picture.onload = () => report(true);
    picture.onerror = () => report(false);
    picture.src = image.image ?? '';
  });
}
