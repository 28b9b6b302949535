import { spawn, spawnSync } from 'node:child_process';
import { existsSync, lstatSync, readFileSync, unlinkSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = join(dirname(fileURLToPath(import.meta.url)), '..');
process.chdir(root);

const environment = (more) => ({ ...process.env, NG_CLI_ANALYTICS: 'false', ...more });

/** Runs a command of the project and returns whether it succeeded. */
export function run(command, args, options = {}) {
  const { status, error } = spawnSync(command, args, {
    stdio: 'inherit',
    ...options,
    env: environment(options.env),
  });
  if (error) console.error(`${command} could not be started: ${error.message}`);
  return status === 0;
}

/** Runs a command at the same time as others. Collects its output, so that it does not get mixed with theirs. */
export function runCollected(command, args) {
  return new Promise((resolve) => {
    const child = spawn(command, args, { stdio: ['ignore', 'pipe', 'pipe'], env: environment() });
    const chunks = [];
    for (const stream of [child.stdout, child.stderr]) stream.on('data', (chunk) => chunks.push(chunk));
    child.on('error', (error) => resolve({ ok: false, output: `${error}\n` }));
    child.on('close', (status) => resolve({ ok: status === 0, output: Buffer.concat(chunks).toString() }));
  });
}

export const bin = (name) => join(root, 'node_modules', '.bin', name);

/** Installs the packages unless all are there. */
export function installPackages() {
  const packagesIn = (lock) => readJson(lock)?.packages ?? {};
  const installed = packagesIn('node_modules/.package-lock.json');
  // Most optional packages are for other systems, so npm has not installed them here.
  const isMissing = ([path, { version, optional }]) =>
    path && !optional && installed[path]?.version !== version;
  if (!Object.entries(packagesIn('package-lock.json')).some(isMissing)) return;
  // A link leads to the packages of another clone. Without this line, npm would delete them there.
  if (lstatSync('node_modules', { throwIfNoEntry: false })?.isSymbolicLink()) unlinkSync('node_modules');
  if (!run('npm', ['ci', '--no-audit', '--no-fund'])) process.exit(1);
}

/**
 * Resolves to the path of a Chromium for the browser tests. Prefers the headless shell, because a whole browser takes
 * two thirds more of the processor's time. The shell opens no window, so a test that somebody watches needs the whole
 * browser. If nothing is installed, this installs the system's package for root on Debian, and otherwise Playwright's
 * own Chromium.
 */
export async function findChromium({ isWatched = false } = {}) {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  const shell = 'chromium-headless-shell';
  const whole = ['chromium', 'chromium-browser', 'google-chrome'];
  const installed = () =>
    (isWatched ? whole : [shell, ...whole])
      .flatMap((name) => (process.env.PATH ?? '').split(':').map((folder) => join(folder, name)))
      // On Ubuntu, the command may be no browser, and only print how to install one.
      .find((path) => existsSync(path) && spawnSync(path, ['--version']).status === 0);
  if (!installed() && existsSync('/etc/debian_version') && process.getuid?.() === 0) {
    const env = { DEBIAN_FRONTEND: 'noninteractive' };
    const name = isWatched ? 'chromium' : shell;
    run('apt-get', ['update', '-qq'], { env });
    run('apt-get', ['install', '-y', '-qq', '--no-install-recommends', name], { env, stdio: 'ignore' });
  }
  const path = installed() ?? (await playwrightsOwn(isWatched));
  if (!path) {
    console.error(
      'The browser tests need Chromium, and none starts. Name one in CHROMIUM. ' +
        'On a bare Linux, "npx playwright install-deps" installs what Playwright\'s needs.',
    );
    process.exit(1);
  }
  // The commands that this process starts inherit the path, and need not search again.
  return (process.env.CHROMIUM = path);
}

async function playwrightsOwn(isWatched) {
  const { chromium } = await import('@playwright/test');
  const install = (kind) => run(bin('playwright'), ['install', kind, 'chromium']);
  if (isWatched) {
    const path = chromium.executablePath();
    return existsSync(path) || install('--no-shell') ? path : undefined;
  }
  // Playwright tells the path of its headless shell only while the shell is running.
  const start = () => chromium.launchServer().catch(() => undefined);
  let server = await start();
  if (!server && install('--only-shell')) server = await start();
  await server?.close();
  return server?.process().spawnfile;
}

export const readJson = (path) => (existsSync(path) ? JSON.parse(readFileSync(path, 'utf8')) : undefined);
