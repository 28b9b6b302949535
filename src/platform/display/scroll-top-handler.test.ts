import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { ScrollTopHandler } from './scroll-top-handler';

const list = document.createElement('div');
const scrollToTop = vi.fn(async () => void (list.scrollTop = 0));
const content = { getScrollElement: async () => list, scrollToTop };

beforeEach(() => {
  vi.useFakeTimers();
  scrollToTop.mockClear();
});
afterEach(() => vi.useRealTimers());

it('scrolls at most once in half a second, and not from the top', async () => {
  const handler = new ScrollTopHandler(content, { isIOS: false });
  await handler.scrollTop();
  list.scrollTop = 900;
  await handler.scrollTop();
  expect(scrollToTop).not.toHaveBeenCalled();

  vi.advanceTimersByTime(500);
  await handler.scrollTop();
  expect(scrollToTop).toHaveBeenCalledOnce();
  expect(handler.scrolling).toBe(false);
});

it('stops the momentum first on iOS', async () => {
  list.scrollTop = 900;
  void new ScrollTopHandler(content, { isIOS: true }).scrollTop();

  await vi.advanceTimersByTimeAsync(49);
  expect(list.style.overflow).toBe('hidden');
  expect(scrollToTop).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect(list.style.overflow).toBe('');
  expect(scrollToTop).toHaveBeenCalledOnce();
});
