export default {
  test: {
    // Ionic keeps its render queue in module state, which one file's fake timers would leave stuck for the next.
    isolate: true,
    // Vitest's own limits are too short for a busy machine.
    testTimeout: 30_000,
    expect: { poll: { timeout: 10_000 } },
  },
};
