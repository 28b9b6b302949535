import { spawn } from 'node:child_process';
import { chromium } from '@playwright/test';
import { firstDownload } from '../first-download.mjs';
import { bin, findChromium, installPackages, run } from '../machine.mjs';

const RUNS = 5;
const PRODUCTS = 1000;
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
  await measureScrolling();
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

async function measureScrolling() {
  const { page, device } = await openPhone(APP, 'app-product-tile');
  console.log(`Scrolling through ${PRODUCTS} products at ${SPEED} pixels a second:`);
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
