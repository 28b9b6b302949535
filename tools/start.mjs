import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { createServer } from 'node:net';
import { setTimeout as wait } from 'node:timers/promises';
import { bin, installPackages } from './machine.mjs';

installPackages();

/** "localhost" is the last two, and a program may listen to one of them or to all addresses. */
const HOSTS = ['::', '0.0.0.0', '127.0.0.1', '::1'];

/** Resolves to nothing where a program listens. Asking it would not tell: it may reset the connection, or never answer. */
async function listen(port, host) {
  const server = createServer().listen(port, host);
  const error = await once(server, 'listening').catch((error) => error);
  return error.code === 'EADDRINUSE' ? undefined : server;
}

async function isFree(port) {
  for (const host of HOSTS) {
    const server = await listen(port, host);
    if (!server) return false;
    server.close();
  }
  return true;
}

/**
 * Resolves to the first free ports for the app and the shop. The app's port looks free until the app is built, and
 * another clone may start meanwhile. So this process also listens to a third port, which serves as a lock.
 */
async function takePorts(pair = 0) {
  const [app, shop, claim] = [4200, 4300, 4400].map((first) => first + pair);
  const isOurs = (await listen(claim, '127.0.0.1')) && (await isFree(app)) && (await isFree(shop));
  return isOurs ? [app, shop] : takePorts(pair + 1);
}

const [port, SHOP_PORT] = await takePorts();
console.log('The app is being built. Its address will stand below.\n');
const env = { ...process.env, SHOP_PORT };
const processes = [
  spawn(bin('tsx'), ['watch', '--clear-screen=false', 'shop/main.ts'], { stdio: 'inherit', env }),
  spawn(bin('ng'), ['serve', `--port=${port}`], { stdio: ['ignore', 'inherit', 'inherit'], env }),
];
const stop = (code) => {
  for (const child of processes) child.kill();
  process.exit(code);
};
for (const child of processes) child.on('exit', (code) => stop(code ?? 1));
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => stop(0));

const app = `http://localhost:${port}`;
while (!(await fetch(app).catch(() => undefined))?.ok) await wait(500);
console.log(`\nOpen the app at ${app} (made for a phone of 390 x 844)\n`);
