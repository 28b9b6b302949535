/*
 * Renders each sample poster with its words blanked and with its icons swapped, and compares pixel
 * columns to check that the words stay left of the drawing.
 */
import sharp from 'sharp';
import { expect, test } from 'vitest';

import type { Poster } from '../catalogue';
import { drawPoster } from './poster';

/** The columns of pixels in which two posters differ. */
async function differences(one: Poster, other: Poster): Promise<number[]> {
  const pixels = (poster: Poster) =>
    sharp(Buffer.from(drawPoster(poster)))
      .greyscale()
      .raw()
      .toBuffer();
  const [a, b] = await Promise.all([pixels(one), pixels(other)]);
  const columns = new Set<number>();
  // Greyscale raw output has one byte per pixel, row by row, so at width 1200 index 1205 is column
  // 5. The fallback must match `drawPoster`'s default width.
  a.forEach((value, at) => value !== b[at] && columns.add(at % (one.width ?? 1200)));
  return [...columns];
}

test.each<Partial<Poster>>([
  { headline: 'Hasta 40 % de descuento', text: 'Frutas y verduras cosechadas esta semana' },
  { headline: 'Electrodomésticos' },
  { headline: 'Feliz cumpleaños', height: 600 },
  { headline: 'Pague como prefiera', width: 600, height: 300 },
  {
    headline: '30 % de descuento',
    text: 'Refrigeradora de dos puertas con dispensador, 18 pies',
    height: 360,
  },
])('"$headline" ends before the drawing begins', async (words) => {
  const poster = { icons: ['television', 'package', 'bell'], colour: '#002856', ...words };
  // The headline is a space because an empty one selects the layout with a centred drawing, which
  // would move the icons too.
  const text = await differences(poster, { ...poster, headline: ' ', text: '' });
  const drawing = await differences(poster, { ...poster, icons: ['sloth'] });
  expect(Math.max(...text)).toBeLessThan(Math.min(...drawing));
});
