/*
 * Checks how the history list grows, when it moves to the next page, and when it starts over.
 * Products are single letters, so a whole list reads as a short string such as 'abc'.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { beforeEach, expect, it } from 'vitest';
import { AppConfig } from '@/config/config';
import { setUpApp, signIn } from '@/testing/app';
import { TestShop } from '@/testing/shop';
import { Events } from '@/util/events';
import { ProductHistoryListingService } from './product-history-listing-service';

const HISTORY = 'HistoricoBusqueda';

let shop: TestShop;

/** A page with a product for each letter, and a blank row for a blank. */
const page = (codes: string) => [...codes].map((articulo) => ({ articulo }));
/**
 * Each request as page and row count, such as '1 of 30'.
 */
const requested = () => shop.sent(HISTORY).map(({ pagina, registros }) => `${pagina} of ${registros}`);

/**
 * The service is a singleton within a test, so repeated calls go on with the same list.
 */
async function fetch(): Promise<string> {
  const products = await firstValueFrom(TestBed.inject(ProductHistoryListingService).fetchData());
  return products.map(({ productCode }) => productCode).join('');
}

beforeEach(() => {
  ({ shop } = setUpApp());
  signIn();
});

it('grows page by page, and requests a page again that was empty, blank or failed', async () => {
  // After 'ab', the empty page, the blank rows and the error each leave the list and the page
  // number alone. Page 2 is therefore requested four times, until 'c' arrives.
  shop.on(HISTORY, page('ab'), [], page('  '), new Error('down'), page('c'));
  for (let tries = 0; tries < 4; tries++) expect(await fetch()).toBe('ab');
  expect(await fetch()).toBe('abc');
  expect(requested()).toEqual(['1 of 30', '2 of 30', '2 of 30', '2 of 30', '2 of 30']);
});

it('goes on after a page of which nothing can be shown', async () => {
  // The row has a code but a price that cannot be shown. It adds nothing to the list, yet the page
  // counts as answered and the next fetch asks for page 2.
  shop.on(HISTORY, [{ articulo: 'a', precio: 'n/d' }], page('b'));
  expect([await fetch(), await fetch()]).toEqual(['', 'b']);
  expect(requested()).toEqual(['1 of 30', '2 of 30']);
});

it('requests a page once, and takes it once', async () => {
  shop.on(HISTORY, page('ab'), page('c'));
  // The second call starts while the first is pending and joins its request.
  expect(await Promise.all([fetch(), fetch()])).toEqual(['ab', 'ab']);
  expect(requested()).toEqual(['1 of 30']);
});

it.each([
  ['the customer has gone', 'SESSSION_RESET'],
  ['the app has started anew', 'SESSSION_RESTORE'],
] as const)('begins again once %s, and drops a page that comes late', async (_, name) => {
  shop.on(HISTORY, page('a'), page('b'), []);
  await fetch();
  // Page 2 is under way when the event clears the list, so its 'b' is dropped and the late caller
  // gets the emptied list.
  const late = fetch();
  TestBed.inject(Events).publish(AppConfig.event[name], 1);
  expect([await late, await fetch()]).toEqual(['', '']);
  // Once cleared, the service asks for the default page size, 50, and no longer for the first 30
  // rows.
  expect(requested().at(-1)).toBe('1 of 50');
});
