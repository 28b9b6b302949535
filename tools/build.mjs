import { copyFileSync } from 'node:fs';
import { bin, installPackages, run } from './machine.mjs';

installPackages();
// It needs the packages.
const { joinScripts } = await import('./join-scripts.mjs');

const args = process.argv.slice(2);
if (!run(bin('ng'), ['build', ...args])) process.exit(1);
const name = ['empty-page', 'real-shop'].find((name) => args.join().includes(name)) ?? 'app';
await joinScripts(`dist/${name}/browser`);
// The licences of the packages ask that their texts go wherever the app does.
copyFileSync(`dist/${name}/3rdpartylicenses.txt`, `dist/${name}/browser/3rdpartylicenses.txt`);
