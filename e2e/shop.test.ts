import { expect, test } from './shop';

test('an error in a timer of the test clock counts as uncaught', async ({ page, uncaughtErrors }) => {
  await page.clock.install();
  await page.goto('/assets/i18n/es.json');
  await page.evaluate(() =>
    setTimeout(() => {
      throw new Error('Thrown in a timer');
    }),
  );
  await expect.poll(() => uncaughtErrors).toEqual([expect.stringContaining('Thrown in a timer')]);
  uncaughtErrors.length = 0;
});

test('a lost response fails in the browser, which does not repeat the request', async ({ page, shop }) => {
  await page.goto('/assets/i18n/es.json');
  await shop.steer({ resource: 'ConsultaVersion', fail: 'lost' });
  const read = page.evaluate(async () => (await fetch('/API/ConsultaVersion?version=1.0')).text());
  await expect(read).rejects.toThrow('TypeError');
  expect(await shop.sent('ConsultaVersion')).toEqual([{ version: '1.0' }]);
});
