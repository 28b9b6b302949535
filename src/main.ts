import { requestHome } from './app/start/head-start';
import { wait } from './util/wait';

/** How long the app's own code waits for the first requests. Running it keeps the phone busy for longer than that. */
const HEAD_START_MS = 100;

async function start(): Promise<void> {
  // What fails here, the app asks for again.
  await Promise.race([requestHome().catch(() => undefined), wait(HEAD_START_MS)]);
  await import('./app/bootstrap');
}

// Not at this script's top level: Chromium would read the whole script again, to note where a request comes from.
queueMicrotask(() => void start());
