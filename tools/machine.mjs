import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync, statSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = join(dirname(fileURLToPath(import.meta.url)), '..');
process.chdir(root);

/** Runs a command of the project and tells whether it succeeded. */
export function run(command, args, options = {}) {
  const { status } = spawnSync(command, args, {
    stdio: 'inherit',
    ...options,
    env: { ...process.env, NG_CLI_ANALYTICS: 'false', ...options.env },
  });
  return status === 0;
}

export const bin = (name) => join(root, 'node_modules', '.bin', name);

/** Installs the packages when they are missing or older than the list of them. */
export function installPackages() {
  const installed = join(root, 'node_modules', '.package-lock.json');
  if (existsSync(installed) && statSync(installed).mtimeMs >= statSync('package-lock.json').mtimeMs) return;
  if (!run('npm', ['ci', '--no-audit', '--no-fund'])) process.exit(1);
}

/** The Chromium that the browser tests drive; on Debian it is installed when there is none. */
export function findChromium() {
  const found = () =>
    process.env.CHROMIUM ??
    ['chromium', 'chromium-browser', 'google-chrome']
      .flatMap((name) => (process.env.PATH ?? '').split(':').map((folder) => join(folder, name)))
      .find(existsSync);
  if (!found() && existsSync('/etc/debian_version') && process.getuid?.() === 0) {
    const env = { DEBIAN_FRONTEND: 'noninteractive' };
    run('apt-get', ['update', '-qq'], { env });
    run('apt-get', ['install', '-y', '-qq', '--no-install-recommends', 'chromium'], { env, stdio: 'ignore' });
  }
  const path = found();
  if (!path) {
    console.error('The browser tests need Chromium: install it, or name it in CHROMIUM.');
    process.exit(1);
  }
  return path;
}

export const readJson = (path) => (existsSync(path) ? JSON.parse(readFileSync(path, 'utf8')) : undefined);
