import { spawn } from 'node:child_process';
import { chromium } from '@playwright/test';
import { bin, findChromium, installPackages, run } from '../machine.mjs';
import { APP, EMPTY_PAGE } from './phone.mjs';
import { measureRounds } from './rounds.mjs';
import { measureScrolling } from './scrolling.mjs';
import { measureSearch } from './search.mjs';
import { measureStart } from './start.mjs';

const measures = {
  start: measureStart,
  search: measureSearch,
  scrolling: measureScrolling,
  rounds: measureRounds,
};
const chosen = process.argv.length > 2 ? process.argv.slice(2) : Object.keys(measures);
if (!chosen.every((name) => name in measures)) {
  console.error(`Usage: npm run bench [${Object.keys(measures).join(' | ')}]`);
  process.exit(1);
}

installPackages();
const executablePath = findChromium();
const build = (configuration) => run('npm', ['run', 'build', '--', '--configuration', configuration]);
if (!build('production') || !build('production,empty-page')) {
  process.exit(1);
}

const serve = (address, folder) =>
  spawn(bin('tsx'), ['shop/main.ts'], {
    stdio: ['ignore', 'ignore', 'inherit'],
    env: { ...process.env, SHOP_PORT: new URL(address).port, SHOP_APP: `dist/${folder}/browser` },
  });
const servers = [serve(APP, 'app'), serve(EMPTY_PAGE, 'empty-page')];
const browser = await chromium.launch({ executablePath });
try {
  await Promise.all([APP, EMPTY_PAGE].map(answers));
  for (const name of chosen) await measures[name](browser);
} finally {
  await browser.close();
  servers.forEach((server) => server.kill());
}

async function answers(address) {
  for (let tries = 0; tries < 100; tries++) {
    if (await fetch(`${address}steer`).catch(() => undefined)) return;
    await new Promise((resolve) => setTimeout(resolve, 100));
  }
  throw new Error(`Nothing answers at ${address}`);
}
