import { TestBed } from '@angular/core/testing';
import { expect, test, vi } from 'vitest';
import { Hearts } from '@/modules/wish-lists/providers/hearts';
import { setUpApp } from '@/testing/app';
import { withoutTimeAndLayout } from '@/testing/layout';
import { testProduct } from '@/testing/product';
import { TileGrid } from './tile-grid';

withoutTimeAndLayout();

const products = (...codes: string[]) => codes.map((code) => testProduct(code, { description: code }));

test('tiles stay when products are put on top of a block that is still being filled', async () => {
  setUpApp();
  const { componentRef, nativeElement } = TestBed.createComponent(TileGrid);
  componentRef.setInput('start', 3);
  componentRef.setInput('products', products('D', 'E', 'F'));
  const tiles = () => [...(nativeElement as HTMLElement).querySelectorAll('app-product-tile')];
  TestBed.tick();
  while (tiles().length === 0) await vi.advanceTimersToNextTimerAsync();
  const [tile] = tiles();

  componentRef.setInput('start', 0);
  componentRef.setInput('products', products('A', 'B', 'C', 'D', 'E', 'F'));
  TestBed.tick();
  expect(tiles()).toContain(tile);
});

test('a heart pressed elsewhere shows also where that list held the code as a number', async () => {
  setUpApp();
  const { componentRef, nativeElement } = TestBed.createComponent(TileGrid);
  componentRef.setInput('products', products('00123', '124'));
  const hearts = () =>
    [...(nativeElement as HTMLElement).querySelectorAll('[aria-label$="lista"]')].map((heart) =>
      heart.getAttribute('aria-label'),
    );
  TestBed.tick();
  while (hearts().length < 2) await vi.advanceTimersToNextTimerAsync();

  TestBed.inject(Hearts).set(testProduct('123'), true);
  TestBed.tick();
  expect(hearts()).toEqual(['Remover de lista', 'Agregar a lista']);
});
