import { throwError } from 'rxjs';
import { AppConfig } from '@/config/config';
import { sessionDataSet } from '@/modules/session/providers/session-data-set';
import { WishList } from '@/modules/wish-lists/model/wish-list';
import { StringUtils } from '@/util/string-utils';

declare module '@/modules/session/model/session-keys' {
  interface SessionLists {
    [AppConfig.session.WISH_LIST]: WishList;
  }
}

export const WishlistSessionDataSetService = sessionDataSet(AppConfig.session.WISH_LIST, {
  service: () => import('./wish-list-service').then((m) => m.WishListService),
  load: (service, session) =>
    session.getPrincipal()?.userId
      ? service.getWhishList({ pageId: 1, pageRows: 100 })
      : throwError(() => new Error('Wish lists need a signed-in customer')),
  isFilled: (wishList) => StringUtils.isNotEmpty(wishList.wishListId),
});
