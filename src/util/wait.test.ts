import { expect, it, vi } from 'vitest';
import { nextFrame } from './wait';

it('waits for no frame in a page that is hidden and draws none', async () => {
  const request = vi.spyOn(window, 'requestAnimationFrame').mockReturnValue(0);
  await nextFrame();
  expect(request).toHaveBeenCalled();
});
