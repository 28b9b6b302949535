/*
 * Draws a product as a square SVG in one of several layouts, chosen by view number. The product's
 * icon, tinted if its picture has a tint, is prepared once and handed to `place` at the size and
 * position each layout needs. Ground, brand and shadow are strings put before it, because SVG
 * paints in document order and later shapes cover earlier ones.
 */
import type { Product } from '../catalogue';
import { icon, tinted } from './icons';
import { escapeText, place, svg } from './svg';

const SIZE = 600;
const NAVY = '#002856';
/**
 * The pivot (300, 490) is the bottom middle of the icon placed at 120, 130 with width 360, so it
 * rocks on its foot; moving that icon means moving the pivot too.
 */
const SWING =
  '<animateTransform attributeName="transform" type="rotate" values="-7 300 490;7 300 490;-7 300 490" dur="2s" repeatCount="indefinite"/>';

/** The view that moves. */
export const ANIMATED = 9;

/** One of the pictures in a product's gallery; the first is the one that lists show. */
export function drawProduct(product: Product, view: number): string {
  const { picture, brand } = product;
  const thing = picture.tint ? tinted(picture.icon, picture.tint) : icon(picture.icon);
  const ground = `<path fill="${picture.ground}" d="M0 0h600v600H0z"/>`;
  const logo = `<text x="36" y="62" font-size="30" font-weight="700" fill="${NAVY}" opacity=".55">${escapeText(brand)}</text>`;

  switch (view) {
    case 1:
      return svg(SIZE, SIZE, ground + logo + shadow(300, 498, 150) + place(thing, 120, 130, 360));
    case 2:
      return svg(
        SIZE,
        SIZE,
        ground +
          shadow(300, 500, 210) +
          place(thing, 40, 200, 250) +
          place(thing, 310, 200, 250) +
          place(thing, 150, 170, 300),
      );
    case 3:
      // At 800 wide from -100, -40 the icon runs past the 600 canvas on every side, and the view
      // box crops it to a close-up.
      return svg(SIZE, SIZE, ground + place(thing, -100, -40, 800));
    case 4:
      return svg(SIZE, SIZE, facts(product) + place(thing, 340, 300, 240));
    case ANIMATED:
      return svg(
        SIZE,
        SIZE,
        `${ground}${logo}${shadow(300, 498, 150)}<g>${SWING}${place(thing, 120, 130, 360)}</g>`,
      );
    default:
      return svg(
        SIZE,
        SIZE,
        `<path fill="#fff" d="M0 0h600v600H0z"/><circle cx="300" cy="300" r="255" fill="${picture.ground}"/>` +
          shadow(300, 455, 110) +
          place(thing, 165, 175, 270),
      );
  }
}

const shadow = (x: number, y: number, width: number): string =>
  `<ellipse cx="${x}" cy="${y}" rx="${width}" ry="${width / 9}" opacity=".12"/>`;

function facts({ brand, attributes }: Product): string {
  // Skips the first attribute and takes at most four more, with names at y 170, 254, 338 and 422
  // and each value 34 lower; with fewer attributes the lower rows stay empty.
  const lines = attributes.slice(1, 5).map(({ name, value }, index) => {
    const y = 170 + index * 84;
    return (
      `<text x="48" y="${y}" font-size="22" fill="#9fc3e6">${escapeText(name)}</text>` +
      `<text x="48" y="${y + 34}" font-size="30" font-weight="700" fill="#fff">${escapeText(value)}</text>`
    );
  });
  return (
    `<path fill="${NAVY}" d="M0 0h600v600H0z"/>` +
    `<text x="48" y="92" font-size="40" font-weight="700" fill="#ffc845">${escapeText(brand)}</text>` +
    lines.join('')
  );
}
