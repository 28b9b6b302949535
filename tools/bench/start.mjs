import { firstDownload } from '../first-download.mjs';
import {
  APP,
  EMPTY_PAGE,
  FAR_MS,
  FAR_SHOP,
  isTrial,
  kB,
  median,
  ms,
  openPhone,
  OTHER_BUILD,
  SLOWDOWN,
} from './phone.mjs';

const RUNS = isTrial ? 1 : 9;

export async function measureStart(browser, otherBuild) {
  const starts = [
    { name: 'an empty page', address: EMPTY_PAGE, selector: '.first' },
    { name: 'the app', address: APP },
    { name: `the app with ${FAR_MS} ms for every answer`, address: FAR_SHOP },
    ...(otherBuild ? [{ name: otherBuild, address: OTHER_BUILD }] : []),
  ];
  const visit = async ({ address, selector }) => {
    const { page, shownAt, traffic } = await openPhone(browser, address, selector);
    const paintedAt = await page.evaluate(firstPaint);
    await page.context().close();
    return { shownAt, paintedAt, ...traffic };
  };
  // The first visit also has the shop draw its pictures.
  const [, { requests, bytes }] = await inTurn(starts, visit);
  const rounds = [];
  for (let round = 0; round < RUNS; round++) rounds.push(await inTurn(starts, visit));

  console.log(`First download: ${kB(firstDownload().bytes)} compressed`);
  console.log(`Up to the first product tile: ${requests} requests, ${kB(bytes)} as sent`);
  console.log(
    `First picture or text, then first product tile (median of ${RUNS} in turn, processor ${SLOWDOWN} times slower):`,
  );
  const medianOf = (index, value) => median(rounds.map((round) => round[index][value]));
  starts.forEach(({ name }, index) => {
    const shown = medianOf(index, 'shownAt');
    const times = (shown / medianOf(0, 'shownAt')).toFixed(1);
    console.log(
      `  ${name}: ${ms(medianOf(index, 'paintedAt'))}, ${ms(shown)}, ${times} times the empty page`,
    );
  });
}

/** One after the other, so that what else the machine does meets all of them. */
async function inTurn(starts, visit) {
  const results = [];
  for (const start of starts) results.push(await visit(start));
  return results;
}

/** Runs in the page: when it first showed more than a background. */
const firstPaint = () =>
  new Promise((resolve) => {
    new PerformanceObserver((list) => {
      const [paint] = list.getEntriesByName('first-contentful-paint');
      if (paint) resolve(paint.startTime);
    }).observe({ type: 'paint', buffered: true });
  });
