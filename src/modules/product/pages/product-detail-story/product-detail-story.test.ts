import { beforeEach, expect, it, vi } from 'vitest';
import { openScreen, setUpApp, TestApp } from '@/testing/app';
import { ProductDetailStoryPage } from './product-detail-story';

const FIRST = 'https://maker.test/a/1';
const open = () =>
  openScreen(ProductDetailStoryPage, { story: [{ URL: FIRST }, { URL: 'https://maker.test/2' }] });

let shop: TestApp['shop'];

beforeEach(() => {
  vi.spyOn(console, 'error').mockReturnValue();
  ({ shop } = setUpApp());
});

it('shows the first page with all its chapters, shut off from the app', async () => {
  shop.on(FIRST, '<p class="pet-hide x-pet-hidexy">Hola</p>');
  const frame = (await open()).element.querySelector('iframe');

  expect(shop.requests.map(({ resource }) => resource)).toEqual([FIRST]);
  expect(frame?.getAttribute('sandbox')).toBe('allow-scripts');
  expect(frame?.srcdoc).toContain('<p class=" x-xy">Hola</p>');
  expect(frame?.srcdoc).toContain('<base href="https://maker.test/a/1">');
});

it('can be tried again after a failure', async () => {
  shop.on(FIRST, new Error('timeout'), null, 'Hola');
  const screen = await open();
  const frame = () => screen.element.querySelector('iframe');

  expect(frame()).toBeNull();
  await screen.press('Presiona para reintentar.');
  expect(frame()).toBeNull();
  await screen.press('Presiona para reintentar.');
  expect(frame()?.srcdoc).toContain('Hola');
});
