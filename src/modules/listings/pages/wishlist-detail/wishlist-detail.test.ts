import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { FilledWishList } from '@/modules/wish-lists/model/wish-list';
import { Hearts } from '@/modules/wish-lists/providers/hearts';
import { openScreen, settle, setUpApp, signIn } from '@/testing/app';
import { testProduct } from '@/testing/product';
import { WishlistDetailPage } from './wishlist-detail';

const product = (code: string) => testProduct(code, { description: code, isInWishList: 'S' });

it("follows a product's heart, also back into the list", async () => {
  setUpApp();
  signIn();
  const house = { wishListId: '3', name: 'Casa', products: [product('A'), product('B')] } as FilledWishList;
  const screen = await openScreen(WishlistDetailPage, { wishLists: [house], selectedWishList: house });
  for (const [isWished, names] of [
    [false, ['B']],
    [true, ['A', 'B']],
  ] as const) {
    TestBed.inject(Hearts).set(product('A'), isWished);
    await settle();
    expect(screen.texts('.name')).toEqual(names);
  }
});
