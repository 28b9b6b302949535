import { joinScripts } from './join-scripts.mjs';
import { bin, run } from './machine.mjs';

const args = process.argv.slice(2);
if (!run(bin('ng'), ['build', ...args])) process.exit(1);
await joinScripts(`dist/${args.join().includes('empty-page') ? 'empty-page' : 'app'}/browser`);
