import type { Locator, Page } from '@playwright/test';
import axe from 'axe-core';
import sharp from 'sharp';
import { awaitedRequests } from './app';
import { RunningApp } from './screens/running-app';
import { tours } from './screens/tours';
import { expect, test } from './shop';

/** The error log shows JSON, in which `"key":null` is right. */
const LEAKED_VALUE = /undefined|(?<!":)\bnull\b|\bNaN\b|\[object /i;

/** How far down the phone's clock and signs reach. */
const CLOCK = 45;

test('every screen of the app is opened by a tour in e2e/screens/tours.ts', async ({ page }) => {
  const app = new RunningApp(page);
  await app.start();
  const visited = Object.values(tours).flatMap(({ screens }) => Object.keys(screens));
  expect(visited.sort()).toEqual((await app.screenNames()).sort());
});

for (const [title, { prepare, screens }] of Object.entries(tours)) {
  test(`every screen shows its content and is accessible: ${title}`, async ({ page, shop }) => {
    test.slow();
    page.setDefaultTimeout(15_000);
    await prepare?.(shop, page);
    const awaited = awaitedRequests(page);
    const app = new RunningApp(page);
    await app.start();
    await page.evaluate(axe.source);

    for (const [name, open] of Object.entries(screens)) {
      await test.step(name, async () => {
        await open({ page, app, name });
        const screen = await app.shown(name);
        // The start-up screen shows only as long as its requests are unanswered.
        if (name !== 'StartupPage')
          await expect
            .poll(async () => [...(await stillMoving(screen)), ...[...awaited].map((one) => one.url())])
            .toEqual([]);

        // What a screen reader is told holds all that is written, and the fields' values and labels too.
        const content = await screen.ariaSnapshot();
        expect.soft(content, name).not.toMatch(LEAKED_VALUE);
        expect.soft(content, name).not.toMatch(/Presiona para reintentar/);
        expect.soft(await isBlank(screen), `${name} is blank`).toBe(false);
        expect
          .soft(await lightestBehindClock(page), `${name} is dark behind the white clock`)
          .toBeLessThan(150);
        await expect.soft.poll(() => seriousFindings(screen), name).toEqual([]);
      });
    }
  });
}

/** Loading indicators, placeholders in view, and whatever is fading or sliding in. */
const stillMoving = (screen: Locator) =>
  screen.evaluate((screen) => {
    const placeholders = [...screen.querySelectorAll('.skeleton')].filter((one) => {
      const { top, left, width } = one.getBoundingClientRect();
      return width > 0 && top < innerHeight && left >= 0 && left < innerWidth;
    });
    const animated = document
      .getAnimations()
      .filter(({ playState, effect }) => playState === 'running' && effect?.getTiming().iterations === 1)
      .flatMap(({ effect }) => (effect as KeyframeEffect).target ?? []);
    return [...document.querySelectorAll('ion-loading'), ...placeholders, ...animated].map(
      ({ localName, className }) => `${localName}.${className}`,
    );
  });

/** Whether the screen has no text, picture or frame besides its header and title. */
const isBlank = (screen: Locator) =>
  screen.evaluate((screen) =>
    [...screen.querySelectorAll('*')]
      .filter((one) => one.checkVisibility() && !one.closest('app-header, .title-bar, [role=tablist]'))
      .every(
        (one) =>
          !one.matches('img, iframe') &&
          [...one.childNodes].every((node) => !(node instanceof Text && node.data.trim())),
      ),
  );

/** 255 where something is white, and less where all has a colour. */
async function lightestBehindClock(page: Page): Promise<number> {
  const clip = { x: 0, y: 0, width: 390, height: CLOCK };
  const { channels } = await sharp(await page.screenshot({ clip })).stats();
  return Math.min(...channels.map(({ max }) => max));
}

const seriousFindings = (screen: Locator) =>
  screen.evaluate(async (screen) => {
    const { violations } = await (window as unknown as { axe: typeof axe }).axe.run(
      screen.closest('ion-modal') ?? document,
      { iframes: false, resultTypes: ['violations'] },
    );
    return violations
      .filter(({ impact }) => impact === 'serious' || impact === 'critical')
      .flatMap(({ id, nodes }) =>
        nodes.map(({ html, failureSummary }) => `${id}: ${html} ${failureSummary}`),
      );
  });
