/** What puts texts and pictures side by side. */
export const columns = 'table, div[style*="float"], div[style*="inline-block"]';

/** Lets what has no room beside its neighbour go below it. */
export function fitColumns(text: HTMLElement): void {
  if (!text.clientWidth) return;
  // Nothing around the text moves meanwhile.
  text.style.height = `${text.offsetHeight}px`;
  const tables = Array.from(text.querySelectorAll('table'));
  for (const table of tables) table.className = '';
  // Tables with a fixed width for wide screens first get the available width. Otherwise a table around them would be
  // measured as too wide, too.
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
 * Leaves tables that fit as they are. In all others, cells without room go below their neighbours, or the table
 * scrolls sideways.
 */
function fitTables(tables: HTMLTableElement[]): void {
  const places = tables.map((table) => ({ table, before: table.className, room: 0 }));
  // Measures the available width: with the class `scrolls`, a table is exactly as wide as its surroundings.
  for (const { table } of places) table.className = 'scrolls';
  for (const place of places) place.room = place.table.offsetWidth;
  for (const { table, before } of places) table.className = before;

  const tooWide = () => places.filter(({ table, room }) => table.offsetWidth > room + 1);
  // A table that is too wide may still fit without its own fixed width.
  for (const { table } of tooWide()) table.className = 'full';
  const wide = tooWide();
  const shares = wide.flatMap(({ table, room }) =>
    Array.from(table.rows, ({ cells }) => [...cells])
      .flat()
      .map((cell) => ({ cell, room, least: 0, most: 0 })),
  );
  // The width of each cell with only its longest word in a line (`least`), and with all its text in one line (`most`).
  for (const state of ['least', 'most'] as const) {
    for (const { table } of wide) table.className = state;
    for (const share of shares) share[state] = share.cell.getBoundingClientRect().width;
  }
  // The cells of a row share the available width by their `most`. A cell without room for its `least` goes below its
  // neighbours. Both widths are the same for all cells of a column, so the columns stay aligned.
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
