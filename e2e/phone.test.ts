import { devices } from '@playwright/test';
import { signIn } from './account';
import { front, openAddress, press, stack } from './app';
import { chooseNewCard, expectPlaced, openPaymentStep, passBankPage, pay } from './checkout';
import { putOnPhone } from './native';
import { expect, test } from './shop';

for (const [system, device] of [
  ['android', 'Pixel 7'],
  ['ios', 'iPhone 15'],
] as const) {
  test.describe(system, () => {
    test.use({ userAgent: devices[device].userAgent });

    test('a card pays, each request is native with a time limit, and push and social networks stay off without settings', async ({
      page,
      shop,
    }) => {
      test.slow();
      const calls = await putOnPhone(page, system);
      await page.goto('/');
      await openAddress(page, 'login');
      await signIn(page, 'cliente@quobi.test', 'Cliente1');
      await expect(stack(page)).toHaveCount(1, { timeout: 30_000 });

      // The app starts again, with the customer from the phone's keystore.
      await openPaymentStep(page);
      await chooseNewCard(page, '4000000000001091');
      await pay(page);
      await passBankPage(page);
      await expectPlaced(page);
      expect((await shop.books()).bookings).toHaveLength(1);
      await press(page, 'Cerrar');
      await expect(front(page).getByRole('button', { name: 'Carrito' })).toBeVisible();

      // The app adds no history entries for a browser's Back button, as a phone has a button of its own.
      expect(await page.evaluate(() => history.state)).toBeNull();

      // The app darkens the buttons of Android's navigation bar. On an iPhone, the same call would darken the clock.
      const bars = calls.filter(({ pluginId }) => pluginId === 'SystemBars').map(({ options }) => options);
      const dark = { style: 'LIGHT', bar: 'NavigationBar' };
      expect(bars.at(-1)).toEqual(system === 'android' ? dark : undefined);

      const requests = calls.filter(({ pluginId }) => pluginId === 'CapacitorHttp');
      for (const { options } of requests) {
        expect(options).toMatchObject({
          headers: { 'Cache-Control': 'no-cache' },
          connectTimeout: options['readTimeout'],
          readTimeout: expect.any(Number),
        });
      }
      expect(requests.map(({ options }) => options['readTimeout'])).toContain(90_000);

      const used = calls.map(({ pluginId }) => pluginId);
      // Notifications are set up together with the screen's orientation.
      expect(used).toContain('ScreenOrientation');
      expect(used.filter((name) => /Push|Social|Facebook/.test(name))).toEqual([]);
    });
  });
}
