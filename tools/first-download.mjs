import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { root } from './machine.mjs';

const built = join(root, 'dist/app/browser');

/** What a phone fetches before the app runs: the start page with its styles, and the scripts that it cannot do without. */
export function firstDownload() {
  const page = readFileSync(join(built, 'index.html'), 'utf8');
  const files = new Set(['index.html', ...named(page, /(?:src|href)="([^":]+\.(?:js|css))"/g)]);
  for (const file of files) {
    if (!file.endsWith('.js')) continue;
    const script = readFileSync(join(built, file), 'utf8');
    for (const other of named(script, /(?:from|import)"\.\/([^"]+\.js)"/g)) files.add(other);
  }
  const bytes = [...files].reduce((sum, file) => sum + gzipSync(readFileSync(join(built, file))).length, 0);
  return { bytes, limit: 205_000 };
}

const named = (text, pattern) => [...text.matchAll(pattern)].map(([, file]) => file);
