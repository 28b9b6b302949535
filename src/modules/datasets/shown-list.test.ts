import { TestBed } from '@angular/core/testing';
import { Observable, Subject } from 'rxjs';
import { beforeEach, expect, it } from 'vitest';
import { AppConfig } from '@/config/config';
import { Product, ProductMapper } from '@/modules/catalogue/model/product';
import { Events } from '@/util/events';
import { DataSet } from './data-set';
import { ShownList } from './shown-list';

/** Lists products whose codes tell what was asked for. */
class Catalogue extends DataSet {
  readonly answers = new Map<string, (codes: string[]) => void>();
  subject = 'mesas';

  protected retrievePage(page: number): Observable<Product[]> {
    const answer = new Subject<Product[]>();
    const ask = `${this.subject} ${this.getSortBy()}${page}`;
    this.answers.set(ask, (codes) => {
      const rows = codes.map((code) => ({ articulo: `${ask}-${code}` }));
      answer.next(ProductMapper.convertResponseListToModelList(rows));
    });
    return answer;
  }

  override getSummary(): string {
    return this.subject;
  }

  protected override onSnapshot(): () => void {
    const { subject } = this;
    return () => (this.subject = subject);
  }
}

let catalogue: Catalogue;
beforeEach(() => (catalogue = TestBed.runInInjectionContext(() => new Catalogue())));

const answer = (ask: string, codes = [...'abcdefgh']) => catalogue.answers.get(ask)?.(codes);
const pages = (list: ShownList) => [
  ...new Set(list.products().map(({ productCode }) => productCode.split('-')[0])),
];

function open(): ShownList {
  const list = TestBed.runInInjectionContext(() => new ShownList(() => catalogue));
  list.enter();
  list.begin();
  return list;
}

it('shows the order chosen last, however late the others answer', () => {
  const list = open();
  answer('mesas 1');
  list.sortBy('MARCA');
  expect([pages(list), list.isLoading()]).toEqual([[], true]);
  list.sortBy('PRECIO');
  answer('mesas MARCA1');
  expect(pages(list)).toEqual([]);
  answer('mesas PRECIO1');
  answer('mesas MARCA1');
  expect([pages(list), list.isLoading()]).toEqual([['mesas PRECIO1'], false]);
});

it('goes on with its own list after a listing above it has used the same data set', () => {
  const tables = open();
  answer('mesas 1');

  catalogue.clear();
  catalogue.subject = 'sillas';
  tables.more();
  tables.leave();
  const chairs = open();
  answer('sillas 1');
  expect([pages(chairs), chairs.summary(), tables.summary()]).toEqual([['sillas 1'], 'sillas', 'mesas']);

  chairs.leave();
  tables.enter();
  tables.more();
  answer('mesas 2');
  tables.more();
  expect(pages(tables)).toEqual(['mesas 1', 'mesas 2']);
});

it('gives a list back as it was found, and asks again for what it was left waiting for', () => {
  catalogue.fetch(undefined, true);
  answer('mesas 1');
  const list = open();
  list.sortBy('MARCA');
  list.leave();
  expect([catalogue.getSortBy(), catalogue.getState().list.length]).toEqual(['', 8]);
  answer('mesas MARCA1');
  list.enter();
  answer('mesas MARCA1');
  expect(pages(list)).toEqual(['mesas MARCA1']);
});

it('shows each product once, with the heart that it has now', () => {
  const list = open();
  answer('mesas 1', [...'abacad']);
  const [, product] = list.products();
  TestBed.inject(Events).publish(AppConfig.event.ITEM_CHANGED_IN_WISHLIST_LIST, {
    product: { ...product, isInWishList: 'S' },
  });
  list.more();
  answer('mesas 2');
  const shown = list.products().map(({ productCode, isInWishList }) => productCode.at(-1) + isInWishList);
  expect(shown.slice(0, 5)).toEqual(['aN', 'bS', 'cN', 'dN', 'aN']);
});

it('begins anew when it is asked to, even if another screen has begun a list there', () => {
  const list = open();
  answer('mesas 1');
  catalogue.clear();
  catalogue.subject = 'sillas';
  expect(list.isOwn()).toBe(false);
  list.restart();
  expect([list.products(), list.isLoading()]).toEqual([[], true]);
  answer('sillas 1');
  expect(pages(list)).toEqual(['sillas 1']);
});
