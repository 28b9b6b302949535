import { APP, figures, isTrial, MB, memory, ms, openPhone, TILE } from './phone.mjs';

const PRODUCTS = isTrial ? 40 : 1000;
/** A page more than is scrolled through, so that no list's end is reached. */
const ROWS = PRODUCTS + 50;
const SECTIONS = 8;
/** A page with all the tiles at once scrolls worse than the app, and would be no measure. */
const PLAIN_PRODUCTS = isTrial ? 20 : 150;
/** Pixels a second: a customer in a hurry, at nearly two screens. */
const SPEED = 1500;
const DISTANCE = 1500;
/** A customer looks at a screen before scrolling on. */
const SETTLE_MS = isTrial ? 0 : 1500;

export async function measureScrolling(browser) {
  const query = `id_usuario=&token=&pagina=1&registros=${ROWS}&categoria=&tipo=&articulo=&id_busqueda=`;
  const rows = await (await fetch(`${APP}API/ConsultaDeTodoUnPoco?${query}`)).json();
  const pictures = rows.map(({ imagen }) => imagen);
  // The shop draws a picture when it is first asked for, which would take the processor from the phone.
  for (const picture of pictures) await fetch(picture);
  const plainPage = await copyTiles(browser, pictures[PLAIN_PRODUCTS + 20]);

  console.log(`Scrolling through ${PRODUCTS} products at ${SPEED} pixels a second:`);
  const plain = await openPlainPage(browser, plainPage);
  const measure = `the first ${PLAIN_PRODUCTS} as a page without script`;
  const plainTime = await scroll(measure, plain, pictures, PLAIN_PRODUCTS);
  await scroll('the suggestions', await openPhone(browser), pictures, PRODUCTS, plainTime);
  await scroll('an aisle', await openAisle(browser, rows), pictures, PRODUCTS, plainTime);
}

/** Resolves to the time that the page itself takes for each gesture. */
async function scroll(what, { page, device }, pictures, goal, plainTime) {
  const pictureInView = () =>
    page.evaluate(
      (tile) =>
        [450, 500]
          .map((y) => document.elementFromPoint(100, y)?.closest(tile))
          .find(Boolean)
          ?.querySelector('img').src,
      TILE,
    );
  await page.waitForTimeout(SETTLE_MS);
  const { TaskDuration: before } = await figures(device);
  const gesture = { x: 195, y: 600, yDistance: -DISTANCE, speed: SPEED, gestureSourceType: 'mouse' };
  /** The place of the product in view after each gesture; -1 where no tile had been rendered. */
  const places = [];
  while (!(places.at(-1) >= goal)) {
    if (places.length > goal / 4) throw new Error(`Scrolling through ${what} gets nowhere`);
    await device.send('Input.synthesizeScrollGesture', gesture);
    places.push(pictures.indexOf(await pictureInView()));
  }
  const time = ((await figures(device)).TaskDuration - before) / places.length;
  const { heap, nodes } = await memory(device);
  console.log(
    `  ${what}: ${ms(time * 1000)} of processor time for each ${DISTANCE} pixels (less is better)` +
      (plainTime ? `, ${(time / plainTime).toFixed(1)} times the page without script; ` : '; ') +
      `still blank at ${places.filter((place) => place < 0).length} of ${places.length} stops; ${MB(heap)}, ${nodes} nodes`,
  );
  await page.context().close();
  return time;
}

/** The suggestions' tiles up to the one with this picture, with their styles, as one page. */
async function copyTiles(browser, lastPicture) {
  const { page, device } = await openPhone(browser);
  await device.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  const html = await page.evaluate(
    async ([tile, lastPicture]) => {
      const scroller = await document.querySelector(tile).closest('ion-content').getScrollElement();
      const tiles = new Map();
      while (!tiles.has(lastPicture)) {
        await new Promise(requestAnimationFrame);
        for (const found of document.querySelectorAll(tile)) {
          const { src } = found.querySelector('img');
          tiles.set(src, found.outerHTML);
        }
        scroller.scrollTop += 150;
      }
      const styles = [...document.querySelectorAll('base, meta, style, link[rel=stylesheet]')];
      return `<!doctype html>${styles.map(({ outerHTML }) => outerHTML).join('')}
        <style>${tile} { content-visibility: visible !important }</style>
        <div style="height: 100%; overflow: auto; will-change: scroll-position">
          <div class="tiles">${[...tiles.values()].join('').replaceAll('loading="lazy"', '')}</div>
        </div>`;
    },
    [TILE, lastPicture],
  );
  await page.context().close();
  return html;
}

async function openPlainPage(browser, html) {
  const phone = await openPhone(browser);
  // Any other page of the shop first: the new content alone would leave the app's scripts running.
  await phone.page.goto(`${APP}assets/i18n/es.json`);
  await phone.page.setContent(html);
  const display = await phone.page.locator('.tiles').evaluate((tiles) => getComputedStyle(tiles).display);
  if (display !== 'grid') throw new Error('The page without script has not got the styles of the app');
  return phone;
}

/** No aisle of the shop is that long, so its suggestions are served as one, in sections of equal length. */
async function openAisle(browser, rows) {
  const phone = await openPhone(browser);
  const { page } = phone;
  const products = rows.map((row, index) => ({
    ...row,
    seccion: String(Math.floor((index * SECTIONS) / ROWS)),
  }));
  const sections = Array.from({ length: SECTIONS }, (_, code) => ({
    id_seccion: code,
    nombre: `Sección ${code + 1}`,
    visible: 'S',
  }));
  await page.route(/ConsultaSecXPasillo/, (route) => route.fulfill({ json: sections }));
  await page.route(/ConsultaArtsX(Seccion|Pasillo)Pag/, (route) => {
    const { seccion, pagina, registros } = Object.fromEntries(new URL(route.request().url()).searchParams);
    const found = products.filter((row) => seccion.split(',').includes(row.seccion));
    return route.fulfill({ json: found.slice((pagina - 1) * registros, pagina * registros) });
  });
  await page.getByRole('tab', { name: 'Re Zivor' }).tap();
  await page.getByRole('button', { name: 'Despensa' }).tap();
  await page.locator('page-aisle-listing app-product-tile').first().waitFor();
  return phone;
}
