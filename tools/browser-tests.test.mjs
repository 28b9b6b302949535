import { expect, it, vi } from 'vitest';
import { browserTests } from './browser-tests.mjs';

const SLOW_TEST = 'Test timeout of 90000ms exceeded.';
const SLOW_SCREEN = 'Error: expect(locator).toBeVisible() failed\n\nExpected: visible\nTimeout:  10000ms';
const SLOW_EVENT =
  'TimeoutError: page.waitForEvent: Timeout 15000ms exceeded while waiting for event "popup"';
const BOOKS = 'Error: the books\n\nexpect(received).toEqual(expected)\n\n+ "812: 36162 kept, 18081 due"';

it.each([
  ['passes', [SLOW_TEST]],
  ['passes', [SLOW_SCREEN]],
  ['passes', [SLOW_EVENT]],
  ['fails', [BOOKS]],
  ['fails', [SLOW_TEST, BOOKS]],
])('a browser test %s that has passed only after %j', (verdict, messages) => {
  vi.spyOn(console, 'log').mockReturnValue();
  const results = [{ errors: messages.map((message) => ({ message })) }, { errors: [] }];
  const suite = { specs: [{ title: 'pays', tests: [{ status: 'flaky', results }] }] };
  const report = { suites: [{ suites: [suite] }], stats: { expected: 0, flaky: 1, unexpected: 0 } };
  expect(browserTests(report)).toEqual(verdict === 'passes' ? [1, 0] : [0, 1]);
});
