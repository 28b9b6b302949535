import { readFile } from 'node:fs/promises';
import type { IncomingMessage } from 'node:http';
import { extname, join, normalize } from 'node:path';
import { fileURLToPath } from 'node:url';

import type { Reply } from './reply';

const BUILT_APP = process.env['SHOP_APP'] ?? fileURLToPath(new URL('../dist/app/browser', import.meta.url));
const A_YEAR = 365 * 24 * 3600;

const TYPES: Record<string, string> = {
  '.css': 'text/css',
  '.gif': 'image/gif',
  '.html': 'text/html',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.txt': 'text/plain',
  '.webp': 'image/webp',
  '.woff2': 'font/woff2',
};

/** A file of the built app; any other address that the browser navigates to opens the app itself. */
export async function appFile(request: IncomingMessage, path: string): Promise<Reply | undefined> {
  const name = normalize(decodeURI(path));
  const body = await readFile(join(BUILT_APP, name)).catch(() => undefined);
  if (body) {
    const hashed = /-[A-Z0-9]{8}\.\w+$/.test(name);
    return {
      type: TYPES[extname(name)] ?? 'application/octet-stream',
      body,
      ...(hashed && { keep: A_YEAR }),
    };
  }
  if (!request.headers.accept?.includes('text/html')) return undefined;
  const start = await readFile(join(BUILT_APP, 'index.html')).catch(() => undefined);
  return start && { type: 'text/html', body: start };
}
