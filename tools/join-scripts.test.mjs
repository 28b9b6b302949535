import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { joinScripts } from './join-scripts.mjs';

let folder;
const write = (file, text) => writeFileSync(join(folder, file), text);

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'join-'));
  write('main-1.js', 'import{a}from"./a.js";console.log(a)');
  write('a.js', 'export const a=1');
});
afterEach(() => rmSync(folder, { recursive: true }));

it('leaves a page that starts the joined scripts', async () => {
  write('index.html', '<body><script src="main-1.js" type="module"></script></body>');
  await joinScripts(folder);
  const [, main] = readFileSync(join(folder, 'index.html'), 'utf8').match(/<script src="([^"]+)"/);
  expect(readFileSync(join(folder, main), 'utf8')).toContain('console.log');
});

it('fails when it does not find the script in the page, which would stay blank', async () => {
  write('index.html', '<body><script type="module" src="main-1.js"></script></body>');
  await expect(joinScripts(folder)).rejects.toThrow('Angular now writes it in another way');
});
