import { from } from 'rxjs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { CarruselImage } from '@/modules/catalogue/model/carrusel-image';
import { loadablePictures } from './loadable-pictures';

class Picture {
  static readonly all = new Map<string, Picture>();
  onload?: () => void;
  onerror?: () => void;
  set src(address: string) {
    Picture.all.set(address, this);
  }
}

const picture = (image: string) => ({ image, verified: true }) as CarruselImage;
const [a, b, c] = [picture('a'), picture('b'), picture('c')];

async function report(address: string, isThere: boolean): Promise<void> {
  const { onload, onerror } = Picture.all.get(address) ?? {};
  (isThere ? onload : onerror)?.();
  await vi.advanceTimersByTimeAsync(0);
}

beforeEach(() => {
  Picture.all.clear();
  vi.useFakeTimers();
  vi.stubGlobal('Image', Picture);
  for (const image of [a, b, c]) image.verified = true;
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/** Collects what the banner shows, one picture list after the other. */
function show(images: CarruselImage[], moreUrgent: Promise<unknown>): CarruselImage[][] {
  const shown: CarruselImage[][] = [];
  from(loadablePictures(images, moreUrgent)).subscribe((pictures) => shown.push(pictures));
  return shown;
}

const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

it('shows the first picture at once, and loads the others after what is more urgent', async () => {
  let end = () => undefined as void;
  const shown = show([a, b, c], new Promise<void>((resolve) => (end = resolve)));
  await report('a', true);
  expect(shown).toEqual([[a]]);
  expect([...Picture.all.keys()]).toEqual(['a']);
  end();
  await pass(0);
  await report('b', false);
  expect(shown).toHaveLength(1);
  await report('c', true);
  expect(shown).toEqual([[a], [a, c]]);
});

it.each([
  ['has failed', [b]],
  ['is still loading', [a, b]],
])('shows the other pictures although the first one %s', async (state, pictures) => {
  const shown = show([a, b], Promise.resolve([true]));
  if (state === 'has failed') await report('a', false);
  await pass(0);
  await report('b', true);
  expect(shown).toEqual([pictures]);
});

it('gives up a single picture that has not come after 40 seconds', async () => {
  const shown = show([a], Promise.resolve());
  await pass(40_000);
  expect(shown).toEqual([[]]);
});

it('waits for nothing when there are no pictures', async () => {
  const shown = show([], new Promise(() => undefined));
  await pass(0);
  expect(shown).toEqual([[]]);
});
