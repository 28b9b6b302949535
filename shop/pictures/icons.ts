/*
 * Finds icon markup by name, trying the own icons before the installed set, and can recolour it. A
 * name with a slash recurses for its label, whose main colour then decides the pack's colour. Both
 * packing and tinting judge colours in HSL and read only hex codes, so colours written otherwise
 * stay as they are.
 */
import { createRequire } from 'node:module';

import { ownIcons } from './own-icons';
import { packs } from './packs';
import { place } from './svg';

interface IconSet {
  icons: Record<string, { body: string }>;
}

const set = createRequire(import.meta.url)('@iconify-json/fluent-emoji-flat/icons.json') as IconSet;

/** The SVG of an icon on a 32 × 32 grid, without its `svg` element. "jar/pear" is a jar with a pear on its label. */
export function icon(name: string): string {
  // The greedy first group splits at the last slash; without a slash, pack stays empty and the
  // name is looked up directly.
  const [, pack = '', label = ''] = /^(.+)\/(.+)$/.exec(name) ?? [];
  const body = pack ? packed(pack, icon(label)) : (ownIcons[name] ?? set.icons[name]?.body);
  if (body === undefined) throw new Error(`No icon ${name}`);
  return body;
}

function packed(name: string, label: string): string | undefined {
  const pack = packs[name];
  if (!pack) return undefined;
  const main = mainColour(label);
  const [hue, saturation, lightness] = isGrey(main) ? PACK : main;
  const colour = toCss(hue, Math.min(saturation, 0.7), Math.min(0.6, Math.max(0.4, lightness)));
  // The label comes last because SVG paints later elements on top.
  return pack.body.replace('COLOUR', colour) + place(label, ...pack.label);
}

/** Hue, saturation and lightness that a thing of this colour has. */
const TINTS: Record<string, [hue: number, saturation: number, lightness: number]> = {
  amarillo: [46, 0.95, 0.6],
  azul: [217, 0.7, 0.45],
  beige: [35, 0.4, 0.75],
  blanco: [210, 0.15, 0.93],
  café: [20, 0.45, 0.35],
  celeste: [200, 0.75, 0.68],
  gris: [215, 0.08, 0.58],
  negro: [230, 0.08, 0.2],
  rojo: [356, 0.8, 0.5],
  rosado: [340, 0.8, 0.74],
  verde: [140, 0.45, 0.42],
};

/** The icon with its main colour, in all its shades, turned into another. */
export function tinted(name: string, tint: string): string {
  const body = icon(name);
  const target = TINTS[tint];
  if (!target) throw new Error(`No tint ${tint}`);

  const main = mainColour(body);
  return body.replace(HEX, (hex) => {
    const colour = toHsl(hex);
    if (!alike(colour, main)) return hex;
    const [hue, saturation, lightness] = target;
    // Keeps 70% of a shade's distance from the main colour: lightness 0.4 beside a main 0.6,
    // tinted to 0.5, gives 0.36.
    const shade = Math.min(0.97, Math.max(0.08, lightness + (colour[2] - main[2]) * 0.7));
    return toCss(hue, saturation, shade);
  });
}

const HEX = /#[0-9a-f]{6}|#[0-9a-f]{3}\b/gi;

/**
 * Three greys weigh 1.5 and lose to two reds at 2; a tie keeps the earlier colour. The body must
 * hold a hex colour, since reduce throws on an empty list.
 */
function mainColour(body: string): Hsl {
  const colours = [...body.matchAll(HEX)].map(([hex]) => toHsl(hex));
  // Greys are often only metal or shade, and greens only leaves.
  const weight = (hsl: Hsl) =>
    colours.filter((other) => alike(hsl, other)).length * (isGrey(hsl) ? 0.5 : isGreen(hsl) ? 0.4 : 1);
  return colours.reduce((best, colour) => (weight(colour) > weight(best) ? colour : best));
}

type Hsl = [hue: number, saturation: number, lightness: number];

/** Of what has a grey label. */
const PACK: Hsl = [205, 0.6, 0.5];

const toCss = (hue: number, saturation: number, lightness: number): string =>
  `hsl(${Math.round(hue)} ${Math.round(saturation * 100)}% ${Math.round(lightness * 100)}%)`;

const isGrey = ([, saturation]: Hsl): boolean => saturation < 0.2;

const isGreen = ([hue]: Hsl): boolean => hue > 90 && hue < 170;

/**
 * Hues are compared around the circle: 350 and 10 differ by 20, not 340. Greys match one another
 * whatever their hue.
 */
const alike = (a: Hsl, b: Hsl): boolean =>
  isGrey(a) === isGrey(b) && (isGrey(a) || Math.abs(((a[0] - b[0] + 540) % 360) - 180) < 35);

function toHsl(hex: string): Hsl {
  const long = hex.length === 4 ? hex.replace(/[^#]/g, '$&$&') : hex;
  const [r = 0, g = 0, b = 0] = [1, 3, 5].map((at) => parseInt(long.slice(at, at + 2), 16) / 255);
  const high = Math.max(r, g, b);
  const low = Math.min(r, g, b);
  const spread = high - low;
  const lightness = (high + low) / 2;
  // Must precede the divisions by spread, which would give NaN for a pure grey.
  if (spread === 0) return [0, 0, lightness];
  const sector = high === r ? (g - b) / spread : high === g ? (b - r) / spread + 2 : (r - g) / spread + 4;
  // Adding 360 keeps reds that lean to blue positive: sector -0.5 becomes 330.
  return [(sector * 60 + 360) % 360, spread / (1 - Math.abs(2 * lightness - 1)), lightness];
}
