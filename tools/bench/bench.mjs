import { spawn } from 'node:child_process';
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { bin, findChromium, installPackages, run } from '../machine.mjs';
import { APP, EMPTY_PAGE, FAR_MS, FAR_SHOP, isTrial, OTHER_BUILD } from './phone.mjs';
import { measureRest } from './rest.mjs';
import { measureRounds } from './rounds.mjs';
import { measureScrolling } from './scrolling.mjs';
import { measureSearch } from './search.mjs';
import { measureStart } from './start.mjs';

const measures = {
  start: measureStart,
  search: measureSearch,
  scrolling: measureScrolling,
  rest: measureRest,
  rounds: measureRounds,
};
const names = Object.keys(measures);
const chosen = names.filter((name) => process.argv.includes(name));
const [otherBuild] = process.argv.slice(2).filter((argument) => ![...names, '--trial'].includes(argument));
if (otherBuild && !existsSync(join(otherBuild, 'index.html'))) {
  console.error(
    `Usage: npm run bench [${names.join(' | ')}] [folder of another build, to start in turn with]`,
  );
  process.exit(1);
}

installPackages();
const { chromium } = await import('@playwright/test');
const executablePath = await findChromium();
const build = (configuration) => run('npm', ['run', 'build', '--', '--configuration', configuration]);
// A trial takes the build that is there.
if ((!isTrial && !build('production')) || !build('production,empty-page')) {
  process.exit(1);
}

const serve = (address, SHOP_APP, SHOP_DELAY_MS = 0) =>
  spawn(bin('tsx'), ['shop/main.ts'], {
    stdio: ['ignore', 'ignore', 'inherit'],
    env: { ...process.env, SHOP_PORT: new URL(address).port, SHOP_APP, SHOP_DELAY_MS },
  });
const app = 'dist/app/browser';
const servers = [
  serve(APP, app),
  serve(EMPTY_PAGE, 'dist/empty-page/browser'),
  serve(FAR_SHOP, app, FAR_MS),
  serve(OTHER_BUILD, otherBuild ?? app),
];
const browser = await chromium.launch({ executablePath });
try {
  await Promise.all([APP, EMPTY_PAGE, FAR_SHOP, OTHER_BUILD].map(answers));
  for (const name of chosen.length ? chosen : names) await measures[name](browser, otherBuild);
} finally {
  await browser.close();
  servers.forEach((server) => server.kill());
}

async function answers(address) {
  for (let tries = 0; tries < 600; tries++) {
    if (await fetch(`${address}steer`).catch(() => undefined)) return;
    await new Promise((resolve) => setTimeout(resolve, 100));
  }
  throw new Error(`Nothing answers at ${address}`);
}
