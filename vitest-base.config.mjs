const NO_STORAGE = '--no-experimental-webstorage';

/** Vitest's own limits are too short for a busy machine. With `--debug`, a test may stop at a breakpoint for any time. */
const timeout = process.argv.includes('--debug') ? 0 : 30_000;

export default {
  test: {
    // Each test file gets its own copy of all modules. Ionic keeps its render queue in one of them, and the fake timers
    // of one file would leave this queue stuck for the next file.
    isolate: true,
    // From version 25 on, Node.js has its own `localStorage`, which would hide that of jsdom. Older versions may not
    // know the option that turns it off.
    execArgv: process.allowedNodeEnvironmentFlags.has(NO_STORAGE) ? [NO_STORAGE] : [],
    testTimeout: timeout,
    hookTimeout: timeout,
    expect: { poll: { timeout: 10_000 } },
  },
};
