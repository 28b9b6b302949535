import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import sharp from 'sharp';

export const BACKGROUND = '#002856';
const logo = readFileSync(new URL('logo.svg', import.meta.url));

/**
 * Draws over the template's pictures whose path matches, each in the size that it has. `share` is the logo's part
 * of the longer side. The background fills the picture unless `radius` rounds it, or null leaves it out.
 */
export async function redraw(folder, pattern, { share, radius = 0 }) {
  const files = readdirSync(folder, { recursive: true }).filter((path) => pattern.test(path));
  if (files.length === 0) throw new Error(`${folder} has no ${pattern}`);

  for (const file of files.map((path) => join(folder, path))) {
    const { width, height } = await sharp(readFileSync(file)).metadata();
    const side = Math.round(Math.max(width, height) * share);
    const background = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">
      ${radius === null ? '' : `<rect width="100%" height="100%" rx="${radius * width}" fill="${BACKGROUND}"/>`}
    </svg>`;
    const picture = sharp(Buffer.from(background)).composite([
      { input: await sharp(logo).resize(side).toBuffer() },
    ]);
    // The App Store refuses an icon with an alpha channel.
    await (radius === 0 ? picture.removeAlpha() : picture).png().toFile(file);
  }
}
