import { readdirSync, statSync } from 'node:fs';
import { join } from 'node:path';

const changeTime = (path: string) => statSync(path, { throwIfNoEntry: false })?.mtimeMs ?? 0;

/** The browser tests open the last build of the app. Warns if the app's code has changed since then. */
export default function checkBuild(): void {
  const built = changeTime('dist/app/browser/index.html');
  const sources = readdirSync('src', { recursive: true, encoding: 'utf8' });
  if (sources.some((file) => !file.endsWith('.test.ts') && changeTime(join('src', file)) > built))
    console.warn(
      'The browser tests open the build in dist/app, which is missing or older than src/. Run "npm run build" first.\n',
    );
}
