import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { connect } from 'node:net';
import { bin, installPackages } from './machine.mjs';

installPackages();

async function answers(port, host) {
  const socket = connect(port, host);
  const isConnected = await once(socket, 'connect').catch(() => false);
  // Whoever listens there may also reset the connection.
  socket.destroy();
  return !!isConnected;
}

/** The first port from this one on that nobody listens to. */
async function freePort(port) {
  // "localhost" is both of these, and a program may listen to only one.
  const isTaken = (await answers(port, '127.0.0.1')) || (await answers(port, '::1'));
  return isTaken ? freePort(port + 1) : port;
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
const waiting = setInterval(async () => {
  if (!(await fetch(app).catch(() => undefined))?.ok) return;
  clearInterval(waiting);
  console.log(`\nThe shop is open: ${app} (made for a phone of 390 x 844)\n`);
}, 500);
