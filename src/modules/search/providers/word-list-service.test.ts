import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { afterEach, expect, it, vi } from 'vitest';
import { settings } from '@/config/settings';
import { setUpApp } from '@/testing/app';
import { WordListService } from './word-list-service';

const WORDS = `${settings.catalogueWebBase}/util/palabras-buscador-quobi/files/datos.txt`;
const AFFIXES = 'assets/dic/es_CR.aff';

afterEach(() => vi.useRealTimers());

async function wordsAt(time: string): Promise<string[] | undefined> {
  vi.setSystemTime(new Date(time));
  return (await firstValueFrom(TestBed.inject(WordListService).load()))?.suggestionsContains('', 7);
}

it('downloads once a calendar day', async () => {
  setUpApp().shop.on(WORDS, 'mesa', 'silla', 'cama').on(AFFIXES, 'SET UTF-8');
  expect(await wordsAt('2026-03-01T00:01')).toEqual(['mesa']);
  expect(await wordsAt('2026-03-01T23:59')).toEqual(['mesa']);
  expect(await wordsAt('2026-03-02T00:01')).toEqual(['silla']);
  expect(await wordsAt('2026-02-20T12:00')).toEqual(['silla']);
});

it.each([WORDS, AFFIXES])('stores nothing when %s fails, and tries again the next time', async (address) => {
  const { shop, store } = setUpApp();
  shop.on(WORDS, 'mesa').on(AFFIXES, 'SET UTF-8').on(address, new Error('down'), 'mesa');
  expect(await wordsAt('2026-03-01T10:00')).toBeUndefined();
  expect(await store.get('UltimaSincronizacion')).toBeNull();
  expect(await wordsAt('2026-03-01T10:01')).toEqual(['mesa']);
});

it('downloads when the store cannot be read', async () => {
  const { shop, store } = setUpApp();
  shop.on(WORDS, 'mesa').on(AFFIXES, 'SET UTF-8');
  vi.spyOn(store, 'get').mockRejectedValue(new Error('closed'));
  expect(await wordsAt('2026-03-01T10:00')).toEqual(['mesa']);
});
