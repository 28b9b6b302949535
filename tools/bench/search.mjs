import { FRAME_MS, isTrial, median, ms, openPhone, watchFrames } from './phone.mjs';

const WORDS = isTrial ? 500 : 50_000;
/** More than the list takes to be prepared. */
const PREPARE_MS = isTrial ? 500 : 5000;

export async function measureSearch(browser) {
  const { page } = await openPhone(browser);
  let answer;
  const mayAnswer = new Promise((resolve) => (answer = resolve));
  await page.route('**/datos.txt', async (route) => {
    await mayAnswer;
    await route.fulfill({ contentType: 'text/plain; charset=utf-8', body: wordList() });
  });
  await page.getByRole('button', { name: 'Buscar' }).first().tap();
  const field = page.getByRole('searchbox');
  await page.waitForTimeout(PREPARE_MS);

  const stopWatching = await watchFrames(page);
  answer();
  await page.waitForTimeout(PREPARE_MS);
  const frames = await stopWatching();
  // The list serves only what is typed once it is ready.
  for (let tries = 0; !(await page.locator('.suggestions').isVisible()); tries++) {
    if (tries === 50) throw new Error('Typing brings no suggestions');
    await field.fill('');
    await field.fill('ca');
    await page.waitForTimeout(200);
  }

  await page.evaluate(watchKeystrokes);
  // Each word ends in a letter that nothing matches, which is the most work.
  await field.pressSequentially('mesix lotuñax '.repeat(isTrial ? 1 : 5), { delay: 150 });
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
  // A letter such as "ñ" sends no `keydown`.
  screen.addEventListener('beforeinput', ({ timeStamp }) => (key = { timeStamp, before: shown() }), true);
  new MutationObserver(() => {
    if (!key || shown() === key.before) return;
    screen.getBoundingClientRect();
    window.keystrokes.push(performance.now() - key.timeStamp);
    key = undefined;
  }).observe(screen, { childList: true, characterData: true, subtree: true });
}
