import { spawn } from 'node:child_process';
import { chromium } from '@playwright/test';
import { firstDownload } from '../first-download.mjs';
import { bin, findChromium, installPackages, run } from '../machine.mjs';

const RUNS = 5;
const PRODUCTS = 1000;
const WORDS = 50_000;
const SECTIONS = 8;
/** Pixels a second: a customer in a hurry, at nearly two screens. */
const SPEED = 1500;
/** How much slower than this machine a slow phone is. */
const SLOWDOWN = 4;
const FRAME_MS = 1000 / 60;
const LONG_FRAME_MS = 50;
const [APP, EMPTY] = [4321, 4322];

installPackages();
const executablePath = findChromium();
const build = (configuration) => run('npm', ['run', 'build', '--', '--configuration', configuration]);
if (!build('production') || !build('production,empty-page')) {
  process.exit(1);
}

const serve = (port, folder) =>
  spawn(bin('tsx'), ['shop/main.ts'], {
    stdio: ['ignore', 'ignore', 'inherit'],
    env: { ...process.env, SHOP_PORT: port, SHOP_APP: `dist/${folder}/browser` },
  });
const servers = [serve(APP, 'app'), serve(EMPTY, 'empty-page')];
const browser = await chromium.launch({ executablePath });
try {
  await Promise.all([APP, EMPTY].map(answers));
  const download = firstDownload();
  console.log(`\nFirst download: ${kB(download.bytes)} compressed`);
  await measureStart();
  await measureSuggestions();
  await measureScrolling('suggestions', await openPhone(APP, 'app-product-tile'));
  await measureScrolling('products of an aisle', await openAisle());
} finally {
  await browser.close();
  servers.forEach((server) => server.kill());
}

async function measureStart() {
  const times = { app: [], empty: [] };
  for (let turn = 0; turn < RUNS; turn++) {
    times.empty.push((await firstShown(EMPTY, '.first')).ms);
    times.app.push((await firstShown(APP, 'app-product-tile')).ms);
  }
  const [app, empty] = [median(times.app), median(times.empty)];
  const { requests, bytes } = await firstShown(APP, 'app-product-tile');
  console.log(`Up to the first product tile: ${requests} requests, ${kB(bytes)} as sent`);
  console.log(
    `First product tile: ${ms(app)} beside ${ms(empty)} for an empty page, ${(app / empty).toFixed(1)} times ` +
      `(median of ${RUNS}, processor ${SLOWDOWN} times slower)`,
  );
}

/** No aisle of the shop is that long, so its suggestions are served as one, in sections of equal length. */
async function openAisle() {
  const phone = await openPhone(APP, 'app-product-tile');
  const { page } = phone;
  // A page more than is scrolled through, so that the list's end is never reached.
  const rows = PRODUCTS + 50;
  const suggestions = `http://localhost:${APP}/API/ConsultaDeTodoUnPoco?id_usuario=&token=&pagina=1&registros=${rows}&categoria=&tipo=&articulo=&id_busqueda=`;
  const products = (await (await fetch(suggestions)).json()).map((row, index) => ({
    ...row,
    seccion: String(Math.floor((index * SECTIONS) / rows)),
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
  await page.getByRole('tab', { name: 'Re Zivor' }).click();
  await page.getByRole('button', { name: 'Despensa' }).click();
  await page.locator('page-aisle-listing app-product-tile').first().waitFor();
  return phone;
}

async function measureScrolling(what, { page, device }) {
  console.log(`Scrolling through ${PRODUCTS} ${what} at ${SPEED} pixels a second:`);
  await page.evaluate(watchFrames);
  let seen = 0;
  for (let goal = 250; goal <= PRODUCTS; goal += 250) {
    while (seen < goal) {
      await device.send('Input.synthesizeScrollGesture', {
        x: 195,
        y: 600,
        yDistance: -3000,
        speed: SPEED,
        gestureSourceType: 'mouse',
      });
      const now = await page.evaluate(() => window.bench.products.size);
      if (now === seen) await page.waitForTimeout(300);
      seen = now;
    }
    const frames = await page.evaluate(() => window.bench.frames.splice(0));
    const { heap, nodes } = await memory(device);
    const dropped = frames.reduce((sum, frame) => sum + Math.max(0, Math.round(frame / FRAME_MS) - 1), 0);
    const long = frames.filter((frame) => frame > LONG_FRAME_MS);
    console.log(
      `  ${seen} products: ${((100 * dropped) / (frames.length + dropped)).toFixed(1)} % of frames dropped, ` +
        `${long.length} over ${LONG_FRAME_MS} ms, the longest ${ms(Math.max(...frames))}; ` +
        `memory ${(heap / 1e6).toFixed(1)} MB, ${nodes} nodes`,
    );
  }
  await page.context().close();
}

async function measureSuggestions() {
  const { page } = await openPhone(APP, 'app-product-tile');
  let answer;
  const mayAnswer = new Promise((resolve) => (answer = resolve));
  await page.route('**/datos.txt', async (route) => {
    await mayAnswer;
    await route.fulfill({ contentType: 'text/plain; charset=utf-8', body: wordList() });
  });
  await page.getByRole('button', { name: 'Buscar' }).first().click();
  const field = page.getByRole('searchbox');
  await field.fill('ca');
  await page.waitForTimeout(2000);

  await page.evaluate(watchFrames);
  answer();
  await page.locator('.suggestions').waitFor();
  const frames = await page.evaluate(() => window.bench.frames);

  await page.evaluate(watchKeystrokes);
  // Each word ends in a letter that nothing matches, which is the most work.
  await field.pressSequentially('mesix lotuñax '.repeat(RUNS), { delay: 150 });
  const times = await page.evaluate(() => window.keystrokes);
  console.log(
    `Suggestions from ${WORDS} words: ${ms(median(times))} from a key to the new layout, the slowest of ` +
      `${times.length} ${ms(Math.max(...times))}; the longest frame while the list is prepared ` +
      `${ms(Math.max(...frames))} (a frame has ${ms(FRAME_MS)})`,
  );
  await page.context().close();
}

/** Words of syllables, every one different. */
function wordList() {
  const syllables = 'ca me si lo tú ña ré po di Ba gu fe vi so na chi'.split(' ');
  const word = (number) =>
    [...number.toString(syllables.length)]
      .map((digit) => syllables[parseInt(digit, syllables.length)])
      .reverse()
      .join('');
  return Array.from({ length: WORDS }, (_, index) => word(index)).join('\n');
}

/** Runs in the page: notes how long after each key the changed suggestions are laid out. */
function watchKeystrokes() {
  window.keystrokes = [];
  const screen = document.querySelector('page-live-search');
  const shown = () => screen.querySelector('.suggestions')?.textContent;
  let key;
  screen.addEventListener('keydown', ({ timeStamp }) => (key = { timeStamp, before: shown() }), true);
  new MutationObserver(() => {
    if (!key || shown() === key.before) return;
    screen.getBoundingClientRect();
    window.keystrokes.push(performance.now() - key.timeStamp);
    key = undefined;
  }).observe(screen, { childList: true, characterData: true, subtree: true });
}

/** Runs in the page: notes how long each frame takes, and which products have been in the list. */
function watchFrames() {
  window.bench = { frames: [], products: new Set() };
  let last = performance.now();
  const note = (now) => {
    window.bench.frames.push(now - last);
    last = now;
    requestAnimationFrame(note);
  };
  requestAnimationFrame(note);
  const noteTiles = () =>
    document.querySelectorAll('app-product-tile .photo').forEach(({ src }) => window.bench.products.add(src));
  noteTiles();
  new MutationObserver(noteTiles).observe(document.body, { childList: true, subtree: true });
}

async function firstShown(port, selector) {
  const { page, shownAt, traffic } = await openPhone(port, selector);
  await page.context().close();
  return { ms: shownAt, ...traffic };
}

/** A first visit on a slow phone, up to the moment when something of the kind stands on the screen. */
async function openPhone(port, selector) {
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
  });
  const page = await context.newPage();
  const device = await context.newCDPSession(page);
  await device.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  await device.send('Network.enable');
  const traffic = { requests: 0, bytes: 0 };
  device.on('Network.loadingFinished', ({ encodedDataLength }) => {
    traffic.requests++;
    traffic.bytes += encodedDataLength;
  });
  await page.addInitScript((wanted) => {
    const look = () => {
      if (document.querySelector(wanted)?.checkVisibility()) console.debug('shown at', performance.now());
      else requestAnimationFrame(look);
    };
    requestAnimationFrame(look);
  }, selector);
  // The page reports by itself: asking it from outside would take its time too.
  const shown = page.waitForEvent('console', {
    predicate: (message) => message.text().startsWith('shown at'),
    timeout: 60_000,
  });
  await page.goto(`http://localhost:${port}/`, { waitUntil: 'commit' });
  const shownAt = parseFloat((await shown).text().replace('shown at ', ''));
  return { page, device, shownAt, traffic: { ...traffic } };
}

async function memory(device) {
  await device.send('HeapProfiler.collectGarbage');
  await device.send('Performance.enable');
  const { metrics } = await device.send('Performance.getMetrics');
  const value = (name) => metrics.find((metric) => metric.name === name).value;
  return { heap: value('JSHeapUsedSize'), nodes: value('Nodes') };
}

async function answers(port) {
  for (let tries = 0; tries < 100; tries++) {
    if (await fetch(`http://localhost:${port}/steer`).catch(() => undefined)) return;
    await new Promise((resolve) => setTimeout(resolve, 100));
  }
  throw new Error(`Nothing answers on port ${port}`);
}

function median(values) {
  return [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)];
}

function kB(bytes) {
  return `${Math.round(bytes / 1000)} kB`;
}

function ms(value) {
  return `${Math.round(value)} ms`;
}
