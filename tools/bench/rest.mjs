import { figures, isTrial, median, openPhone } from './phone.mjs';

const TAB = 'Promociones';
const SAMPLES = isTrial ? 1 : 5;
const SAMPLE_MS = isTrial ? 500 : 4000;
/** Pictures, the sliders' code and the pages fetched ahead are there by then. */
const SETTLE_MS = isTrial ? 0 : 6000;

/** What a screen that nobody touches takes of the processor, which is not slowed down for it. */
export async function measureRest(browser) {
  const { page, device } = await openPhone(browser);
  await device.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  await page.getByRole('tab', { name: TAB }).tap();
  await page.waitForTimeout(SETTLE_MS);
  const used = async () => (await figures(device)).ProcessTime * 1000;
  const shares = [];
  for (let sample = 0; sample < SAMPLES; sample++) {
    const before = await used();
    await page.waitForTimeout(SAMPLE_MS);
    shares.push((100 * ((await used()) - before)) / SAMPLE_MS);
  }
  console.log(`The tab "${TAB}" at rest: ${median(shares).toFixed(1)} % of a core`);
  await page.context().close();
}
