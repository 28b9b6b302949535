const NO_STORAGE = '--no-experimental-webstorage';

export default {
  test: {
    // Ionic keeps its render queue in module state, which one file's fake timers would leave stuck for the next.
    isolate: true,
    // From version 25 on, Node.js has a localStorage of its own, which hides that of jsdom. Older ones may not know this.
    execArgv: process.allowedNodeEnvironmentFlags.has(NO_STORAGE) ? [NO_STORAGE] : [],
    // Vitest's own limits are too short for a busy machine.
    testTimeout: 30_000,
    hookTimeout: 30_000,
    expect: { poll: { timeout: 10_000 } },
  },
};
