import { once } from 'node:events';
import { createServer } from 'node:net';

/**
 * How much slower than this machine a slow phone is. This holds for the page's own thread alone: what the browser does
 * beside it, such as compiling a script, takes no longer here, but does on a phone.
 */
export const SLOWDOWN = 4;
export const FRAME_MS = 1000 / 60;
/** Whether this is a short run, whose figures mean nothing. "npm test" checks with it that the measures still work. */
export const isTrial = process.argv.includes('--trial');
/** How long the far shop takes for every answer. */
export const FAR_MS = 150;
// Any free ports: another clone may be under test, too.
const servers = Array.from({ length: 4 }, () => createServer().listen());
await Promise.all(servers.map((server) => once(server, 'listening')));
/** The last is another build of the app, to compare with. */
export const [APP, EMPTY_PAGE, FAR_SHOP, OTHER_BUILD] = servers.map((server) => {
  const { port } = server.address();
  server.close();
  return `http://localhost:${port}/`;
});
export const TILE = 'app-product-tile';
const LIMIT_MS = 60_000;

/** Opens the page as a first visit on a slow phone, and waits until an element that matches `selector` shows. */
export async function openPhone(browser, address = APP, selector = TILE) {
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
  });
  // Some steps take a slow phone on a busy machine long.
  context.setDefaultTimeout(LIMIT_MS);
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
    // A message sent in a frame arrives once that is drawn. The next frame may be long in coming.
    const { port1: drawn, port2: frame } = new MessageChannel();
    const look = () => requestAnimationFrame(() => frame.postMessage(null));
    drawn.onmessage = () => {
      if (document.querySelector(wanted)?.checkVisibility()) console.debug('shown at', performance.now());
      else look();
    };
    look();
  }, selector);
  // The page reports by itself: asking it from outside would take its time too.
  const shown = page.waitForEvent('console', {
    predicate: (message) => message.text().startsWith('shown at'),
    timeout: LIMIT_MS,
  });
  await page.goto(address, { waitUntil: 'commit' });
  const shownAt = parseFloat((await shown).text().replace('shown at ', ''));
  return { page, device, shownAt, traffic: { ...traffic } };
}

/** Chromium's own figures for the page, by name. Times are those of the processor, whatever else the machine does. */
export async function figures(device) {
  await device.send('Performance.enable', { timeDomain: 'threadTicks' });
  const { metrics } = await device.send('Performance.getMetrics');
  return Object.fromEntries(metrics.map(({ name, value }) => [name, value]));
}

/** Collects the garbage first, which stops the page for a moment. */
export async function memory(device) {
  await device.send('HeapProfiler.collectGarbage');
  const { JSHeapUsedSize: heap, Nodes: nodes, JSEventListeners: listeners } = await figures(device);
  return { heap, nodes, listeners };
}

/** Notes how long each frame takes from now on; the function that it resolves to ends that and gives the times. */
export async function watchFrames(page) {
  const watch = await page.evaluateHandle(() => {
    const watch = { times: [], request: 0 };
    const note = (now) => {
      watch.times.push(now);
      watch.request = requestAnimationFrame(note);
    };
    watch.request = requestAnimationFrame(note);
    return watch;
  });
  return () =>
    watch.evaluate(({ times, request }) => {
      cancelAnimationFrame(request);
      return times.slice(1).map((time, index) => time - times[index]);
    });
}

export const median = (values) => [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)];
export const kB = (bytes) => `${Math.round(bytes / 1000)} kB`;
export const MB = (bytes) => `${(bytes / 1e6).toFixed(1)} MB`;
export const ms = (value) => `${Math.round(value)} ms`;
