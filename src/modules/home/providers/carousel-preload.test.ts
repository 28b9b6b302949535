/*
 * Starts the carousel preload twice and lets the banner response of the first start come last, to
 * check that the session keeps the pictures of the second.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { settle, setUpApp } from '@/testing/app';
import { lateResponse } from '@/testing/shop';
import { CarouselPreload } from './carousel-preload';

/**
 * Setting `src` calls `onload` at once, so a picture counts as loaded without a network, provided
 * that `onload` was assigned first.
 */
class LoadedImage {
  onload?: () => void;
  set src(_address: string) {
    this.onload?.();
  }
}

afterEach(() => vi.unstubAllGlobals());

it.each([
  ['empty', []],
  ['failed', new Error('down')],
])('keeps the banner when the %s response of an earlier start arrives late', async (_, body) => {
  vi.stubGlobal('Image', LoadedImage);
  const late = lateResponse();
  setUpApp().shop.on('CARRUSELPRINCIPAL', late.response, [{ imagen: 'banner.jpg' }]);
  const preload = TestBed.inject(CarouselPreload);
  preload.start(Promise.resolve());
  await settle();
  preload.start(Promise.resolve());
  await settle();
  // The second start has unsubscribed from this request, so neither the empty list nor the error
  // reaches the session.
  late.give(body);
  await settle();
  const banner = TestBed.inject(SessionManagerService).get(AppConfig.session.GLOBAL_CARRUSEL);
  expect(banner?.[0]?.image).toBe('banner.jpg');
});
