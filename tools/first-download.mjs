import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { root } from './machine.mjs';

const built = join(root, 'dist/app/browser');

/** What a phone fetches before the app runs: the start page with the scripts and styles that it names. */
export function firstDownload() {
  const page = readFileSync(join(built, 'index.html'), 'utf8');
  const named = [...page.matchAll(/(?:src|href)="([^":]+\.(?:js|css))"/g)].map(([, file]) => file);
  const files = ['index.html', ...new Set(named)];
  const bytes = files.reduce((sum, file) => sum + gzipSync(readFileSync(join(built, file))).length, 0);
  return { bytes, files, limit: 250_000 };
}
