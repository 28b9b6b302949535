import type { Poster } from '../catalogue';
import { icon } from './icons';
import { escapeText, place, svg } from './svg';

const NAVY = '#002856';
const WHITE = '#ffffff';

export function drawPoster(poster: Poster): string {
  const { headline = '', text = '', icons, colour, width = 1200, height = 500 } = poster;
  const ink = isDark(colour) ? WHITE : NAVY;
  const ground =
    `<path fill="${escapeText(colour)}" d="M0 0h${width}v${height}H0z"/>` +
    `<circle cx="${width * 0.82}" cy="${height * 0.45}" r="${height * 0.62}" fill="#fff" opacity=".16"/>` +
    `<circle cx="${width * 0.95}" cy="${height * 0.95}" r="${height * 0.35}" fill="#fff" opacity=".14"/>`;

  if (headline === '') {
    const size = Math.min(width, height) * 0.62;
    const left = (width - size) / 2;
    return svg(width, height, ground + place(icon(icons[0] ?? ''), left, (height - size) / 2, size));
  }

  if (icons.length === 0) {
    const size = Math.min(height * 0.45, (width * 1.4) / headline.length);
    const middle = `x="${width / 2}" y="${height / 2 + size * 0.35}" text-anchor="middle"`;
    const name = `<text ${middle} font-size="${size}" font-weight="800" fill="${ink}">${escapeText(headline)}</text>`;
    return svg(width, height, ground + name);
  }

  const lines = wrap(headline, 15);
  const size = height * (lines.length > 2 ? 0.13 : 0.16);
  const top = height / 2 - ((lines.length - 1) * size * 1.1 + (text ? size * 0.7 : 0)) / 2 + size / 3;
  const words = lines.map(
    (line, index) =>
      `<text x="${width * 0.05}" y="${top + index * size * 1.1}" font-size="${size}" font-weight="800" fill="${ink}">${escapeText(line)}</text>`,
  );
  const below = `<text x="${width * 0.05}" y="${top + (lines.length - 0.2) * size * 1.1}" font-size="${size * 0.46}" font-weight="500" fill="${ink}">${escapeText(text)}</text>`;
  return svg(width, height, ground + group(icons, width, height) + words.join('') + below);
}

/** The first icon in front, up to two smaller ones behind it. */
function group([first, ...others]: readonly string[], width: number, height: number): string {
  const places = [
    [0.56, 0.1, 0.34],
    [0.84, 0.5, 0.38],
  ] as const;
  const behind = others.slice(0, 2).map((name, index) => {
    const [x, y, size] = places[index] ?? places[0];
    return place(icon(name), width * x, height * y, height * size);
  });
  return behind.join('') + place(icon(first ?? ''), width * 0.65, height * 0.2, height * 0.62);
}

function wrap(text: string, length: number): string[] {
  return text.split(' ').reduce<string[]>((lines, word) => {
    const last = lines.at(-1);
    if (last === undefined || `${last} ${word}`.length > length) return [...lines, word];
    return [...lines.slice(0, -1), `${last} ${word}`];
  }, []);
}

function isDark(colour: string): boolean {
  const [r = 0, g = 0, b = 0] = [1, 3, 5].map((at) => parseInt(colour.slice(at, at + 2), 16));
  return 0.3 * r + 0.59 * g + 0.11 * b < 150;
}
