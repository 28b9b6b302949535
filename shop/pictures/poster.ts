import type { Poster } from '../catalogue';
import { SOCIAL, WEB } from '../catalogue/data/shapes';
import { icon } from './icons';
import { escapeText, place, svg } from './svg';

const NAVY = '#002856';
const WHITE = '#ffffff';

/** As parts of the poster's width. */
const MARGIN = 0.05;
const DRAWING_LEFT = 0.62;

const LINE_HEIGHT = 1.15;
const WIDTHS: [letters: RegExp, ems: number][] = [
  [/[ iíjl.,:]/, 0.36],
  [/[frt]/, 0.5],
  [/[mwMW%]/, 1.05],
  [/\p{Lu}/u, 0.8],
];

interface Block {
  lines: string[];
  size: number;
}

export function drawPoster(poster: Poster): string {
  const { headline = '', text = '', icons, colour, width = 1200, height = 500 } = poster;
  const ink = isDark(colour) ? WHITE : NAVY;
  // The app continues the edge colours of banners in these two shapes, so circles at the edge would look cut off.
  const isPlain = [SOCIAL, WEB].some((shape) => shape.width === width && shape.height === height);
  const circles =
    `<circle cx="${width * 0.82}" cy="${height * 0.45}" r="${height * 0.62}" fill="#fff" opacity=".16"/>` +
    `<circle cx="${width * 0.95}" cy="${height * 0.95}" r="${height * 0.35}" fill="#fff" opacity=".14"/>`;
  const ground =
    `<path fill="${escapeText(colour)}" d="M0 0h${width}v${height}H0z"/>` + (isPlain ? '' : circles);

  if (headline === '') {
    const size = Math.min(width, height) * 0.62;
    const left = (width - size) / 2;
    return svg(width, height, ground + place(icon(icons[0] ?? ''), left, (height - size) / 2, size));
  }

  if (icons.length === 0) {
    const size = Math.min(height * 0.45, (width * (1 - 4 * MARGIN)) / ems(headline));
    const middle = `x="${width / 2}" y="${height / 2 + size * 0.35}" text-anchor="middle"`;
    const name = `<text ${middle} font-size="${size}" font-weight="800" fill="${ink}">${escapeText(headline)}</text>`;
    return svg(width, height, ground + name);
  }

  const room = width * (DRAWING_LEFT - 2 * MARGIN);
  const title = fit(headline, room, height * 0.16, height * 0.5);
  const below = fit(text, room, Math.min(width * 0.032, title.size * 0.65), height * 0.25);
  const gap = text ? title.size * 0.25 : 0;
  const top = (height - heightOf(title) - gap - heightOf(below)) / 2;
  const write = ({ lines, size }: Block, y: number, weight: number) =>
    lines.map(
      (line, index) =>
        `<text x="${width * MARGIN}" y="${y + (index * LINE_HEIGHT + 0.92) * size}" font-size="${size}" font-weight="${weight}" fill="${ink}">${escapeText(line)}</text>`,
    );
  const words = [...write(title, top, 800), ...write(below, top + heightOf(title) + gap, 500)];
  return svg(width, height, ground + group(icons, width, height) + words.join(''));
}

/** The first icon in front, up to two smaller ones behind it, in a square right of the words. */
function group([first = '', ...others]: readonly string[], width: number, height: number): string {
  const room = width * (1 - DRAWING_LEFT - MARGIN / 2);
  const side = Math.min(room, height * 0.9);
  const [left, top] = [width * DRAWING_LEFT + (room - side) / 2, (height - side) / 2];
  const put = (name: string, x: number, y: number, size: number) =>
    place(icon(name), left + side * x, top + side * y, side * size);
  const behind = others.slice(0, 2).map((name, index) => put(name, index * 0.64, index * 0.64, 0.36));
  return behind.join('') + (others.length > 0 ? put(first, 0.17, 0.17, 0.66) : put(first, 0.1, 0.1, 0.8));
}

/** The text in the largest type, up to `size`, that keeps it within this width and height. */
function fit(text: string, width: number, size: number, height: number): Block {
  const block = { lines: wrap(text, width / size), size };
  const fits = heightOf(block) <= height && block.lines.every((line) => ems(line) * size <= width);
  return fits ? block : fit(text, width, size * 0.96, height);
}

const heightOf = ({ lines, size }: Block): number => lines.length * size * LINE_HEIGHT;

/** The machine decides on the font, so these are the widths of a very wide one. */
const ems = (text: string): number =>
  [...text].reduce((sum, letter) => sum + (WIDTHS.find(([letters]) => letters.test(letter))?.[1] ?? 0.7), 0);

/** A short word stays with the next one, unless that takes another line. */
function wrap(text: string, width: number): string[] {
  const together = fill(text.match(/(?:\p{L}{1,2} )*\S+(?: %)?/gu) ?? [], width);
  const apart = fill(text.match(/\S+(?: %)?/g) ?? [], width);
  return together.length > apart.length ? apart : together;
}

const fill = (words: string[], width: number): string[] =>
  words.reduce<string[]>((lines, word) => {
    const last = lines.at(-1);
    if (last === undefined || ems(`${last} ${word}`) > width) return [...lines, word];
    return [...lines.slice(0, -1), `${last} ${word}`];
  }, []);

function isDark(colour: string): boolean {
  const [r = 0, g = 0, b = 0] = [1, 3, 5].map((at) => parseInt(colour.slice(at, at + 2), 16));
  return 0.3 * r + 0.59 * g + 0.11 * b < 150;
}
