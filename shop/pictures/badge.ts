/*
 * Draws a star-edged SVG seal once, turns it to each listed angle, and has sharp join the turned
 * copies into one animated GIF.
 */
import sharp from 'sharp';

import { svg } from './svg';

/**
 * Ends at -8 because the loop's jump back to -12 supplies the last step.
 */
const ANGLES = [-12, -8, 0, 8, 12, 8, 0, -8];

/** A seal with a "%" that turns to and fro, as a GIF. */
export function drawBadge(): Promise<Buffer> {
  const edge = Array.from({ length: 24 }, (_, index) => {
    const angle = (index * Math.PI) / 12;
    const radius = index % 2 ? 40 : 50;
    return `${52 + radius * Math.cos(angle)},${52 + radius * Math.sin(angle)}`;
  });
  const seal = `<polygon points="${edge.join(' ')}" fill="#ed2f51"/><text x="52" y="69" text-anchor="middle" font-size="48" font-weight="800" fill="#fff">%</text>`;
  const frames = ANGLES.map((angle) =>
    Buffer.from(svg(104, 104, `<g transform="rotate(${angle} 52 52)">${seal}</g>`)),
  );
  return sharp(frames, { join: { animated: true } })
    .gif({ delay: ANGLES.map(() => 200) })
    .toBuffer();
}
