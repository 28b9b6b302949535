import { afterEach, beforeEach, vi } from 'vitest';

/** For the tests of a file: a document without layout, in which nothing ever comes near. */
export function withoutLayout(): void {
  beforeEach(() => {
    for (const name of ['IntersectionObserver', 'ResizeObserver']) {
      vi.stubGlobal(
        name,
        class {
          observe() {}
          unobserve() {}
          disconnect() {}
        },
      );
    }
  });
  afterEach(() => vi.unstubAllGlobals());
}

/** For the tests of a file: fake timers, and a document without layout. */
export function withoutTimeAndLayout(): void {
  withoutLayout();
  beforeEach(() => {
    vi.useFakeTimers();
  });
  afterEach(() => vi.useRealTimers());
}
