/** How Playwright says that a time limit has run out: a test's, a request's or that of an expectation. */
const RAN_OUT = /\btimeout(:| of)? +\d+ms/i;

/**
 * How many tests of Playwright's report have passed and how many have failed. One that passes only when it is repeated
 * has passed if time alone was short, as on a busy machine. Books that were wrong once are a race over money.
 */
export function browserTests(report) {
  const failed = testsOf(report).filter(({ status, results }) => {
    const errors = results.flatMap(({ errors }) => errors);
    return status === 'unexpected' || !errors.every(({ message }) => RAN_OUT.test(message));
  });
  for (const { title, status } of failed)
    if (status === 'flaky') console.log(`Failed once, and not for want of time: ${title}`);
  const { expected, flaky, unexpected } = report.stats;
  return [expected + flaky + unexpected - failed.length, failed.length];
}

const testsOf = ({ suites = [], specs = [] }) => [
  ...suites.flatMap(testsOf),
  ...specs.flatMap(({ title, tests }) => tests.map((test) => ({ ...test, title }))),
];
