/** What puts texts and pictures side by side. */
export const columns = 'table, div[style*="float"], div[style*="inline-block"]';

/** Lets what has no room beside its neighbour go below it. */
export function fitColumns(text: HTMLElement): void {
  if (!text.clientWidth) return;
  // Nothing around the text moves meanwhile.
  text.style.height = `${text.offsetHeight}px`;
  const tables = Array.from(text.querySelectorAll('table'));
  for (const table of tables) table.className = '';
  // One made for a wide screen takes the width there is, or a table around it would not fit either.
  for (const table of tables.filter(({ offsetWidth }) => offsetWidth > text.clientWidth))
    table.className = 'full';
  fitWithin([text]);
  text.style.height = '';
}

/**
 * Outer columns come first, since they give those in them their place. All of one depth are measured together, since the
 * browser lays out the whole text for a size that is read after a change.
 */
function fitWithin(places: HTMLElement[]): void {
  const inner = places.flatMap((place) =>
    Array.from(place.querySelectorAll<HTMLElement>(columns)).filter(
      ({ parentElement }) => parentElement?.closest(`${columns}, app-shop-html`) === place,
    ),
  );
  if (!inner.length) return;
  fitTables(inner.filter((element) => element instanceof HTMLTableElement));
  fitBlocks(inner.filter((element) => !(element instanceof HTMLTableElement)));
  // A table that fits does so with all that is in it.
  fitWithin(inner.filter((element) => !element.matches('table:not(.wide)')));
}

/**
 * A table that fits, with its pictures at their own size, stays as it is. The rows of any other wrap. Its columns stay in
 * line all the same: in each row they are as wide as their longest word at least, and share the rest by what they hold.
 */
function fitTables(tables: HTMLTableElement[]): void {
  const places = tables.map((table) => ({ table, before: table.className, room: 0 }));
  // One that scrolls is as wide as its place.
  for (const { table } of places) table.className = 'scrolls';
  for (const place of places) place.room = place.table.offsetWidth;
  for (const { table, before } of places) table.className = before;

  const tooWide = () => places.filter(({ table, room }) => table.offsetWidth > room + 1);
  for (const { table } of tooWide()) table.className = 'full';
  const wide = tooWide();
  const shares = wide.flatMap(({ table, room }) =>
    Array.from(table.rows, ({ cells }) => [...cells])
      .flat()
      .map((cell) => ({ cell, room, least: 0, most: 0 })),
  );
  for (const state of ['least', 'most'] as const) {
    for (const { table } of wide) table.className = state;
    for (const share of shares) share[state] = share.cell.getBoundingClientRect().width;
  }
  for (const { cell, room, least, most } of shares) {
    cell.style.flex = `${Math.min(most, room)} 1 0`;
    cell.style.setProperty('--least', `${least}px`);
  }
  for (const { table } of wide) table.className = isDataTable(table) ? 'scrolls' : 'wide';
}

/** Figures mean nothing away from their column's heading. They stand in three columns at least, and in as many rows. */
function isDataTable(table: HTMLTableElement): boolean {
  const texts = Array.from(table.rows, ({ cells }) => [...cells].filter((cell) => cell.textContent.trim()));
  return texts.filter(({ length }) => length > 2).length > 2 && !table.querySelector('img, table');
}

/** Blocks wrap by themselves, once none is narrower than its longest word. */
function fitBlocks(blocks: HTMLElement[]): void {
  for (const { style } of blocks) style.minWidth = 'min-content';
  const widths = blocks.map((block) => block.getBoundingClientRect().width);
  for (const [index, { style }] of blocks.entries()) style.minWidth = `min(${widths[index]}px, 100%)`;
}
