import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { createServer } from 'node:net';
import { setTimeout as wait } from 'node:timers/promises';
import { bin, installPackages } from './machine.mjs';

installPackages();

/** "localhost" is the last two, and a program may listen to one of them or to all addresses. */
const HOSTS = ['::', '0.0.0.0', '127.0.0.1', '::1'];

/** Whether a program listens there. Asking it would not tell: it may reset the connection, or never answer. */
async function isTaken(port, host) {
  const server = createServer().listen(port, host);
  const error = await once(server, 'listening').catch((error) => error);
  server.close();
  return error.code === 'EADDRINUSE';
}

/** The first port from this one on that nobody listens to. */
async function freePort(port) {
  for (const host of HOSTS) if (await isTaken(port, host)) return freePort(port + 1);
  return port;
}

const port = await freePort(4200);
const env = { ...process.env, SHOP_PORT: await freePort(4300) };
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
console.log(`\nThe shop is open: ${app} (made for a phone of 390 x 844)\n`);
