import { firstDownload } from '../first-download.mjs';
import { EMPTY_PAGE, kB, median, ms, openPhone, SLOWDOWN } from './phone.mjs';

const RUNS = 9;

export async function measureStart(browser) {
  const visit = async (address, selector) => {
    const { page, shownAt, traffic } = await openPhone(browser, address, selector);
    await page.context().close();
    return { shownAt, ...traffic };
  };
  // The first visit also has the shop draw its pictures.
  const { requests, bytes } = await visit();
  const times = { app: [], empty: [] };
  for (let turn = 0; turn < RUNS; turn++) {
    times.empty.push((await visit(EMPTY_PAGE, '.first')).shownAt);
    times.app.push((await visit()).shownAt);
  }
  const [app, empty] = [median(times.app), median(times.empty)];
  console.log(`First download: ${kB(firstDownload().bytes)} compressed`);
  console.log(`Up to the first product tile: ${requests} requests, ${kB(bytes)} as sent`);
  console.log(
    `First product tile: ${ms(app)} beside ${ms(empty)} for an empty page, ${(app / empty).toFixed(1)} times ` +
      `(median of ${RUNS}, processor ${SLOWDOWN} times slower)`,
  );
}
