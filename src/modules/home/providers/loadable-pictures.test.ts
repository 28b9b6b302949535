import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { CarruselImage } from '@/modules/catalogue/model/carrusel-image';
import { loadablePictures } from './loadable-pictures';

class Picture {
  static readonly all = new Map<string, Picture>();
  complete = false;
  onload?: () => void;
  onerror?: () => void;
  set src(address: string) {
    Picture.all.set(address, this);
  }
}

const picture = (image: string) => ({ image, verified: true }) as CarruselImage;
const [a, b, c] = [picture('a'), picture('b'), picture('c')];

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('Image', Picture);
  for (const image of [a, b, c]) image.verified = true;
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('leaves out what has failed by the time the last picture is there', async () => {
  const pictures = loadablePictures([a, b, c]);
  Picture.all.get('a')?.onerror?.();
  Picture.all.get('c')?.onload?.();
  expect(await pictures).toEqual([b, c]);
});

it('gives up a picture that has not come after 40 seconds', async () => {
  const arrived = vi.fn();
  void loadablePictures([a, b]).then(arrived);
  Picture.all.get('a')?.onload?.();
  await vi.advanceTimersByTimeAsync(39_999);
  expect(arrived).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect(arrived).toHaveBeenCalledWith([a]);
});

it('waits for nothing when there are none', async () => {
  expect(await loadablePictures([])).toEqual([]);
});
