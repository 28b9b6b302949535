import { svg } from './svg';

/** A seal with a "%", which turns and swells. */
export function drawBadge(): string {
  const edge = Array.from({ length: 24 }, (_, index) => {
    const angle = (index * Math.PI) / 12;
    const radius = index % 2 ? 13.5 : 16.5;
    return `${17.5 + radius * Math.cos(angle)},${17.5 + radius * Math.sin(angle)}`;
  });
  const turn = `<animateTransform attributeName="transform" type="rotate" values="-12 17.5 17.5;12 17.5 17.5;-12 17.5 17.5" dur="1.6s" repeatCount="indefinite"/>`;
  return svg(
    35,
    35,
    `<g>${turn}<polygon points="${edge.join(' ')}" fill="#ed2f51"/><text x="17.5" y="23" text-anchor="middle" font-size="16" font-weight="800" fill="#fff">%</text></g>`,
  );
}
