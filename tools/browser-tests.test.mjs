import { expect, it, vi } from 'vitest';
import { browserTests } from './browser-tests.mjs';

const SLOW_TEST = 'Test timeout of 90000ms exceeded.';
const WRONG_AMOUNT =
  'Error: expect(locator).toHaveText(expected) failed\n\nExpected: "₡5"\nReceived: "₡6"\nTimeout:  10000ms';
const SLOW_EVENT =
  'TimeoutError: page.waitForEvent: Timeout 15000ms exceeded while waiting for event "popup"';
const BOOKS =
  'Error: the books\n\nexpect(received).toEqual(expected)\n\n+ "purchase 812: 36162 charged and not returned, but its price is 18081"';

/** Of a run in which one test has passed, and the other had these errors. */
const report = (...messages) => {
  const failed = messages.length > 0;
  const result = { errors: messages.map((message) => ({ message })) };
  const spec = { title: 'pays', tests: [{ status: failed ? 'unexpected' : 'expected', results: [result] }] };
  return {
    suites: [{ title: 'money.test.ts', suites: [{ title: 'a card', specs: [spec] }] }],
    errors: [],
    stats: { expected: failed ? 1 : 2, unexpected: failed ? 1 : 0, skipped: 0 },
  };
};

it.each([
  ['passes', 'its time limit runs out and three repeats pass', [SLOW_TEST], [[], [], []]],
  ['passes', 'the time limit of an event runs out and three repeats pass', [SLOW_EVENT], [[], [], []]],
  [
    'fails',
    'an expectation runs out of time, also in the third repeat',
    [WRONG_AMOUNT],
    [[], [], [WRONG_AMOUNT]],
  ],
  ['fails', 'its time limit runs out, also in the first repeat', [SLOW_TEST], [[SLOW_TEST]]],
  ['fails', 'the books are wrong, and is not repeated', [BOOKS], []],
  ['fails', 'its time limit runs out and the books are wrong, and is not repeated', [SLOW_TEST, BOOKS], []],
])('a browser test %s when %s', (verdict, _, first, repeats) => {
  const play = vi.fn().mockReturnValueOnce(report(...first));
  for (const messages of repeats) play.mockReturnValueOnce(report(...messages));
  expect(browserTests(play)).toEqual(verdict === 'passes' ? [2, 0] : [1, 1]);
  expect(play).toHaveBeenCalledTimes(1 + repeats.length);
  for (const [, list] of play.mock.calls.slice(1))
    expect(list).toMatchObject([{ path: 'money.test.ts › a card › pays' }]);
});

it.each([
  ['there is no report', undefined, [0, 1]],
  ['the shop does not start', { ...report(), errors: [{ message: 'No shop' }] }, [2, 1]],
  ['the run is broken off', { ...report(), stats: { expected: 1, unexpected: 0, skipped: 7 } }, [1, 7]],
])('fails when %s', (_, given, counts) => {
  expect(browserTests(() => given)).toEqual(counts);
});
