import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { AppConfig } from '@/config/config';
import { Product } from '@/modules/catalogue/model/product';
import { FilledWishList } from '@/modules/wish-lists/model/wish-list';
import { openScreen, settle, setUpApp, signIn } from '@/testing/app';
import { Events } from '@/util/events';
import { WishlistDetailPage } from './wishlist-detail';

const product = (code: string, isInWishList = 'S') =>
  ({ productCode: code, description: code, isInWishList }) as Product;

it("follows a product's heart, also back into the list", async () => {
  setUpApp();
  signIn();
  const house = { wishListId: '3', name: 'Casa', products: [product('A'), product('B')] } as FilledWishList;
  const screen = await openScreen(WishlistDetailPage, { wishLists: [house], selectedWishList: house });
  for (const [heart, names] of [
    ['N', ['B']],
    ['S', ['A', 'B']],
  ] as const) {
    TestBed.inject(Events).publish(AppConfig.event.ITEM_CHANGED_IN_WISHLIST_LIST, {
      product: product('A', heart),
    });
    await settle();
    expect(screen.texts('.name')).toEqual(names);
  }
});
