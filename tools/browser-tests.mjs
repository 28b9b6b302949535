/** How Playwright says that a time limit has run out: a test's, a request's or that of an expectation. */
const RAN_OUT = /\btimeout(:| of)? +\d+ms/i;

/**
 * How many browser tests have passed, and how many have failed or not run. `play` runs all of them, or a few one by one,
 * and returns Playwright's report.
 *
 * Where a time limit has run out, the machine was too busy, or the app was wrong for as long as the test waited. Such a
 * test has to pass three times with the machine to itself. Any other failure stands: books that were wrong once are a
 * race over money.
 */
export function browserTests(play) {
  const report = play('browser');
  if (!report) return [0, 1];
  let late = testsOf(report).filter(
    ({ status, errors }) => status === 'unexpected' && errors.every(({ message }) => RAN_OUT.test(message)),
  );
  for (const time of [2, 3, 4])
    if (late.length > 0)
      late = testsOf(play(`browser-${time}`, late)).filter(({ status }) => status === 'expected');

  const { expected, unexpected, skipped } = report.stats;
  return [expected + late.length, unexpected - late.length + skipped + report.errors.length];
}

/** Each with its path, by which Playwright finds it. */
const testsOf = ({ suites = [], specs = [] } = {}, path = []) => [
  ...suites.flatMap((suite) => testsOf(suite, [...path, suite.title])),
  ...specs.flatMap(({ title, tests }) =>
    tests.map(({ status, results }) => ({
      path: [...path, title].join(' › '),
      status,
      errors: results.flatMap(({ errors }) => errors),
    })),
  ),
];
