/** What puts texts and pictures side by side. */
export const columns = 'table, div[style*="float"], div[style*="inline-block"]';

/**
 * Lets what has no room beside its neighbour go below it. Outer columns come first, since they give those in them their
 * place.
 */
export function fitColumns(text: HTMLElement): void {
  if (!text.clientWidth) return;
  // Nothing around the text moves meanwhile.
  text.style.height = `${text.offsetHeight}px`;
  text.querySelectorAll('table').forEach((table) => (table.className = ''));
  for (const element of text.querySelectorAll<HTMLElement>(columns)) {
    // A table that fits does so with all that is in it.
    if (element.parentElement?.closest('table:not(.wide)')) continue;
    if (element instanceof HTMLTableElement) fitTable(element);
    else fitBlock(element);
  }
  text.style.height = '';
}

/**
 * A table that fits, with its pictures at their own size, stays as it is. The rows of any other wrap. Its columns stay in
 * line all the same: in each row they are as wide as their longest word at least, and share the rest by what they hold.
 */
function fitTable(table: HTMLTableElement): void {
  const room = roomFor(table);
  if (table.offsetWidth <= room + 1) return;
  // Figures mean nothing away from their column's heading.
  if (table.rows.length > 2 && !table.querySelector('img, table')) {
    table.className = 'scrolls';
    return;
  }
  const cells = Array.from(table.rows, (row) => [...row.cells]).flat();
  const shares = cells.map((cell) => ({ cell, least: 0, most: 0 }));
  for (const state of ['least', 'most'] as const) {
    table.className = state;
    for (const share of shares) share[state] = share.cell.getBoundingClientRect().width;
  }
  for (const { cell, least, most } of shares) {
    cell.style.flex = `${Math.min(most, room)} 1 0`;
    cell.style.setProperty('--least', `${least}px`);
  }
  table.className = 'wide';
}

function roomFor(table: HTMLTableElement): number {
  const place = document.createElement('div');
  table.before(place);
  const room = place.offsetWidth;
  place.remove();
  return room;
}

/** Blocks wrap by themselves, once none is narrower than its longest word. */
function fitBlock(block: HTMLElement): void {
  block.style.minWidth = 'min-content';
  block.style.minWidth = `min(${block.getBoundingClientRect().width}px, 100%)`;
}
