/** Ionic keeps its render queue in module state, which one file's fake timers would leave stuck for the next. */
export default { test: { isolate: true, testTimeout: 30_000 } };
