const NO_STORAGE = '--no-experimental-webstorage';

/** Vitest's own limits are too short for a busy machine. With `--debug`, a test may stop at a breakpoint for any time. */
const timeout = process.argv.includes('--debug') ? 0 : 30_000;

export default {
  test: {
    // Ionic keeps its render queue in module state, which one file's fake timers would leave stuck for the next.
    isolate: true,
    // From version 25 on, Node.js has a localStorage of its own, which hides that of jsdom. Older ones may not know this.
    execArgv: process.allowedNodeEnvironmentFlags.has(NO_STORAGE) ? [NO_STORAGE] : [],
    testTimeout: timeout,
    hookTimeout: timeout,
    expect: { poll: { timeout: 10_000 } },
  },
};
