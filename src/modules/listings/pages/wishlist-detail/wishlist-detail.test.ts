import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { Product } from '@/modules/catalogue/model/product';
import { FilledWishList } from '@/modules/wish-lists/model/wish-list';
import { Hearts } from '@/modules/wish-lists/providers/hearts';
import { openScreen, settle, setUpApp, signIn } from '@/testing/app';
import { testProduct } from '@/testing/product';
import { WishlistDetailPage } from './wishlist-detail';

const product = (code: string) => testProduct(code, { description: code, isInWishList: 'S' });

it("follows a product's heart, also back into the list, and a list that is read again", async () => {
  setUpApp();
  signIn();
  const holding = (...products: Product[]) => ({ wishListId: '3', name: 'Casa', products }) as FilledWishList;
  const house = signal(holding(product('A')));
  const screen = await openScreen(WishlistDetailPage, { wishLists: [house()], selectedWishList: house });
  house.set(holding(product('A'), product('B')));
  for (const [isWished, names] of [
    [false, ['B']],
    [true, ['A', 'B']],
  ] as const) {
    TestBed.inject(Hearts).set(product('A'), isWished);
    await settle();
    expect(screen.texts('.name')).toEqual(names);
  }
});
