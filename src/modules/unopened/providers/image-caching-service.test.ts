/*
 * Follows one file name through a failed download, a stored picture and its removal, with
 * IndexedDB and `fetch` both faked.
 */
import 'fake-indexeddb/auto';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { afterEach, expect, it, vi } from 'vitest';
import { setUpApp } from '@/testing/app';
import { ImageCachingService } from './image-caching-service';

// A stubbed global outlives its test unless it is restored.
afterEach(() => vi.unstubAllGlobals());

it('keeps the response of an address, under any name, until it is cleared', async () => {
  setUpApp();
  const images = TestBed.inject(ImageCachingService);
  const respond = (status: number, body: string) =>
    vi.stubGlobal('fetch', async () => ({
      status,
      ok: status === 200,
      headers: new Headers(),
      blob: async () => new Blob([body]),
    }));
  // The dots, slash and question mark show that a name need not be a valid file path.
  const name = '../promo/17?.jpg';

  respond(404, 'not found');
  expect(await images.downloadFile('https://shop/17', name)).toBe(false);
  // The body of a 404 must not be kept as if it were the picture.
  expect(await firstValueFrom(images.checkIfFileIsDownloaded(name))).toBe(false);

  respond(200, 'picture');
  expect(await images.downloadFile('https://shop/17', name)).toBe(true);
  expect(await firstValueFrom(images.checkIfFileIsDownloaded(name))).toBe(true);
  expect(await firstValueFrom(images.getFilePath(name))).toBe(`data:image/jpeg;base64,${btoa('picture')}`);

  expect(await images.clearFile(name)).toBe(true);
  // The second removal finds nothing to remove and reports false instead of rejecting.
  expect(await images.clearFile(name)).toBe(false);
  expect(await firstValueFrom(images.checkIfFileIsDownloaded(name))).toBe(false);
});
