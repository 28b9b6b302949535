import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { bin, run } from './machine.mjs';

const args = process.argv.slice(2);
if (!run(bin('ng'), ['build', ...args], { env: { NG_BUILD_OPTIMIZE_CHUNKS: '1' } })) process.exit(1);

// With this first line, Chromium compiles the script in the background while it loads, and not function by
// function on the main thread.
const built = `dist/${args.join().includes('empty-page') ? 'empty-page' : 'app'}/browser`;
const main = join(
  built,
  readdirSync(built).find((file) => /^main\b.*\.js$/.test(file)),
);
writeFileSync(main, `//# allFunctionsCalledOnLoad\n${readFileSync(main, 'utf8')}`);
