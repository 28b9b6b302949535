import { isTrial, MB, memory, openPhone, TILE } from './phone.mjs';

const ROUNDS = isTrial ? 1 : 20;
/** The first rounds load code and fill the engine's caches. */
const WARM_UP = isTrial ? 1 : 5;

/** What stays in memory when a customer opens one product after the other, and the cart from each. */
export async function measureRounds(browser) {
  const { page, device } = await openPhone(browser);
  await device.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  const front = page.locator('ion-nav > .ion-page:not(.ion-page-hidden)');
  /** Two screens show while one slides over the other. */
  const arrive = async (screen) => {
    await page.locator(screen).first().waitFor();
    await front.nth(1).waitFor({ state: 'detached' });
  };
  const round = async (number) => {
    await front
      .locator(`${TILE} .face`)
      .nth(number % 4)
      .click();
    await arrive('page-product-detail h1');
    // Scrolls to the end, so that the pictures of the related products load, too.
    await front.locator('.reference').scrollIntoViewIfNeeded();
    await front.getByRole('button', { name: 'Accesos rápidos' }).click();
    await front.getByRole('button', { name: 'Carrito', exact: true }).click();
    await arrive('page-cart output');
    await front.getByRole('button', { name: 'Atrás' }).click();
    await arrive('page-home-flex');
  };

  await page.evaluate(() => (location.hash = '#/login'));
  await page.getByLabel(/correo/i).fill('cliente@quobi.test');
  await page.locator('input[type=password]').fill('Cliente1');
  await page.keyboard.press('Enter');
  await page.locator('page-home-flex').getByRole('button', { name: 'Notificaciones' }).waitFor();
  // A new home opens no product for a moment.
  await page.waitForTimeout(2000);

  console.log(`Memory over ${ROUNDS} rounds of product, cart and back, after ${WARM_UP} to warm up:`);
  for (let done = 1; done <= WARM_UP + ROUNDS; done++) {
    await round(done);
    if (done % WARM_UP > 0) continue;
    const { heap, nodes, listeners } = await memory(device);
    console.log(`  round ${done - WARM_UP}: ${MB(heap)}, ${nodes} nodes, ${listeners} listeners`);
  }
  await page.context().close();
}
