import { mkdirSync, rmSync } from 'node:fs';
import { bin, findChromium, installPackages, readJson, run } from './machine.mjs';
import { firstDownload } from './first-download.mjs';

installPackages();
const CHROMIUM = findChromium();
const results = 'test-results';
rmSync(results, { recursive: true, force: true });
mkdirSync(results);

let passed = 0;
let failed = 0;
const count = (name, good, bad) => {
  passed += good;
  failed += bad;
  console.log(`${name}: ${good} passed, ${bad} failed\n`);
};

/** A check has one outcome; a test run that leaves no report has failed as a whole. */
const check = (name, ok) => count(name, ok ? 1 : 0, ok ? 0 : 1);
const tests = (name, ok, report, read) => {
  const [good, bad] = report ? read(report) : [0, 1];
  count(name, good, ok ? bad : Math.max(bad, 1));
};
const vitest = (report) => [report.numPassedTests, report.numFailedTests];

check(
  'Types',
  ['tsconfig.spec.json', 'shop', 'e2e'].every((project) => run(bin('tsc'), ['--noEmit', '-p', project])),
);
check('Style', run(bin('eslint'), ['.']) && run(bin('prettier'), ['--check', '--log-level', 'warn', '.']));
tests(
  'Unit tests',
  run(bin('ng'), [
    'test',
    '--reporters',
    'default',
    '--reporters',
    'json',
    '--output-file',
    `${results}/unit.json`,
  ]),
  readJson(`${results}/unit.json`),
  vitest,
);
tests(
  'Tests of the local shop',
  run(bin('vitest'), [
    'run',
    '--root',
    'shop',
    '--reporter',
    'default',
    '--reporter',
    'json',
    '--outputFile',
    `../${results}/shop.json`,
  ]),
  readJson(`${results}/shop.json`),
  vitest,
);

const built = run('npm', ['run', 'build']);
check('Release build', built);
if (built) {
  const download = firstDownload();
  console.log(
    `First download: ${Math.round(download.bytes / 1000)} kB compressed, ${download.limit / 1000} kB allowed`,
  );
  check('First download', download.bytes <= download.limit);
  tests(
    'Browser tests',
    run(bin('playwright'), ['test'], { env: { CHROMIUM } }),
    readJson(`${results}/browser.json`),
    ({ stats }) => [stats.expected + stats.flaky, stats.unexpected],
  );
}

console.log(`${passed} passed, ${failed} failed`);
process.exit(failed ? 1 : 0);
