import { mkdirSync, rmSync, writeFileSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { browserTests } from './browser-tests.mjs';
import { firstDownload } from './first-download.mjs';
import { bin, findChromium, installPackages, readJson, run, runCollected } from './machine.mjs';

installPackages();
await findChromium();
const results = 'test-results';
// The folder also holds ESLint's cache, which misses faults in files that have not changed but import a changed file.
rmSync(results, { recursive: true, force: true });
mkdirSync(results);

let passed = 0;
let failed = 0;
const failedGroups = [];
const count = (name, good, bad) => {
  passed += good;
  failed += bad;
  if (bad > 0) failedGroups.push(name);
  console.log(`${name}: ${good} passed, ${bad} failed\n`);
};

/** A check has one outcome; a test run that leaves no report has failed as a whole. */
const check = (name, ok) => count(name, ok ? 1 : 0, ok ? 0 : 1);
const tests = (name, ok, report, read) => {
  const [good, bad] = report ? read(report) : [0, 1];
  count(name, good, ok ? bad : Math.max(bad, 1));
};
const vitest = (report) => [report.numPassedTests, report.numFailedTests];

/** Each command uses about two cores; more at once would only make the tests time out. */
let free = Math.max(1, Math.floor(availableParallelism() / 2));
const waiting = [];

async function start(command, ...args) {
  if (free > 0) free -= 1;
  else await new Promise((resolve) => waiting.push(resolve));
  const result = await runCollected(command, args);
  const next = waiting.shift();
  if (next) next();
  else free += 1;
  return result;
}

/** Prints the output of the command, and resolves to whether it succeeded. */
async function finish(command) {
  const { ok, output } = await command;
  process.stdout.write(output);
  return ok;
}

/** Runs all browser tests, or only those listed, one after the other, and returns the report. */
function playwright(name, list) {
  const output = `${results}/${name}`;
  const options = [`--output=${output}`, '--add-reporter=json'];
  if (list) {
    console.log(
      `Tests that ran out of time: ${list.length}. After three passes alone, they count as passed.\n`,
    );
    writeFileSync(`${output}.txt`, list.map(({ path }) => path).join('\n'));
    // Where more fail than this, nobody waits for the rest, which then counts as failed.
    options.push(`--test-list=${output}.txt`, '--workers=1', '--max-failures=10');
  }
  run(bin('playwright'), ['test', ...options], { env: { PLAYWRIGHT_JSON_OUTPUT_FILE: `${output}.json` } });
  return readJson(`${output}.json`);
}

// The slowest start first; the results are printed in a fixed order.
const lint = start('npm', 'run', '--silent', 'lint');
const unit = start(
  bin('ng'),
  'test',
  '--reporters=default',
  '--reporters=json',
  `--output-file=${results}/unit.json`,
);
const build = start('npm', 'run', 'build');
const types = start('npm', 'run', '--silent', 'types');
const startTests = (name, ...args) =>
  start(
    bin('vitest'),
    'run',
    ...args,
    '--reporter=default',
    '--reporter=json',
    `--outputFile=../${results}/${name}.json`,
  );
const shop = startTests('shop', '--root=shop');
const tools = startTests('tools', '--root=tools', '--exclude=phone/**');
const phones = build.then(({ ok }) => ok && startTests('phones', '--root=tools', 'phone/'));
const bench = build.then(({ ok }) => ok && start('node', 'tools/bench/bench.mjs', '--trial'));

check('Types', await finish(types));
check('Style', await finish(lint));
tests('Unit tests', await finish(unit), readJson(`${results}/unit.json`), vitest);
tests('Tests of the local shop', await finish(shop), readJson(`${results}/shop.json`), vitest);
tests('Tests of the tools', await finish(tools), readJson(`${results}/tools.json`), vitest);

const built = await finish(build);
check('Release build', built);
if (built) {
  const { bytes, limit } = firstDownload();
  console.log(`First download: ${bytes} bytes compressed, ${limit} allowed`);
  check('First download', bytes <= limit);
  tests('Phone projects', await finish(phones), readJson(`${results}/phones.json`), vitest);
  check('Trial run of "npm run bench"', await finish(bench));
  count('Browser tests', ...browserTests(playwright));
}

if (failed) console.log(`Failed, with the reason above: ${failedGroups.join(', ')}`);
console.log(`${passed} passed, ${failed} failed`);
process.exitCode = failed ? 1 : 0;
