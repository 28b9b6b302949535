import { spawn } from 'node:child_process';
import { bin, installPackages } from './machine.mjs';

installPackages();

const processes = [
  spawn(bin('tsx'), ['watch', '--clear-screen=false', 'shop/main.ts'], { stdio: 'inherit' }),
  spawn(bin('ng'), ['serve', '--port', '4200'], { stdio: ['ignore', 'inherit', 'inherit'] }),
];
const stop = (code) => {
  for (const child of processes) child.kill();
  process.exit(code);
};
for (const child of processes) child.on('exit', (code) => stop(code ?? 1));
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => stop(0));

const app = 'http://localhost:4200';
const waiting = setInterval(async () => {
  if (!(await fetch(app).catch(() => undefined))?.ok) return;
  clearInterval(waiting);
  console.log(`\nThe shop is open: ${app} (made for a phone of 390 x 844)\n`);
}, 500);
