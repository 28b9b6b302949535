import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { AppConfig } from '@/config/config';
import { NO_CONNECTION } from '@/config/messages';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { Product } from '@/modules/catalogue/model/product';
import { nameOf, WishList } from '@/modules/wish-lists/model/wish-list';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { FacebookAnalytics } from '@/platform/facebook-analytics';
import { Dialogs } from '@/platform/dialogs';
import { Navigation } from '@/platform/navigation/navigation';
import { Events } from '@/util/events';
import { KeyedPressGuard } from '@/util/press-guard';
import { WishListService } from './wish-list-service';

const { app, event, session } = AppConfig;

const NEW_LIST = 'new';

declare module '@/util/events' {
  interface EventPayloads {
    /** The product has entered or left the customer's wish lists. */
    'item-added-wish-list': { product: Product };
  }
}

/** What a tap on the heart of a product does for a signed-in customer. */
@Injectable({ providedIn: 'root' })
export class WishListHelperService {
  private readonly facebook = inject(FacebookAnalytics);
  private readonly dialogs = inject(Dialogs);
  private readonly events = inject(Events);
  private readonly navigation = inject(Navigation);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly texts = inject(TranslateService);
  private readonly viewUtils = inject(ViewUtils);
  private readonly wishLists = inject(WishListService);

  private readonly presses = new KeyedPressGuard();
  /** Whether the tap on any heart is still being handled. */
  readonly isBusy = this.presses.isBusy;

  /** Puts the product into a list of the customer's choice, or takes it out of all of them. */
  performWishListAction(product: Product): Promise<void> {
    return this.presses.run(product.productCode, async () => {
      try {
        const lists = await this.readLists();
        if (product.isInWishList === app.defaultYES) await this.remove(product, lists);
        else await this.add(product, lists);
      } catch {
        void this.viewUtils.presentToast(NO_CONNECTION);
      }
    });
  }

  private async add(product: Product, lists: WishList[]): Promise<void> {
    const chosen = lists.length > 0 ? await this.choose(lists) : NEW_LIST;
    const list = chosen === NEW_LIST ? await this.create() : chosen;
    if (!list) return;

    const { productCode } = product;
    const adding = this.wishLists.addWhishListProduct({ productCode, wishListId: list.wishListId });
    if (!(await this.endsInSameSession(adding))) return;
    this.change(product, app.defaultYES);
    void this.viewUtils.presentToast(`${this.texts.instant('messages.itemAddedToList')}'${nameOf(list)}'`);
    this.facebook.logProduct('fb_mobile_add_to_wishlist', product);
  }

  private async remove(product: Product, lists: WishList[]): Promise<void> {
    if (lists.length === 0) {
      void this.viewUtils.presentToast(this.texts.instant('messages.notWishlistCreated'));
      return;
    }
    if (!(await this.endsInSameSession(this.wishLists.deleteProductFromAllWishlist(lists, product)))) return;
    this.change(product, app.defaultNO);
    void this.viewUtils.presentToast(this.texts.instant('messages.itemRemoved'));
  }

  private change(product: Product, isInWishList: string): void {
    product.isInWishList = isInWishList;
    this.events.publish(event.ITEM_CHANGED_IN_WISHLIST_LIST, { product });
  }

  private async choose(lists: WishList[]): Promise<WishList | typeof NEW_LIST | undefined> {
    const options = [
      ...lists.map((list) => ({ label: nameOf(list), value: list })),
      { label: '(Nueva)', value: NEW_LIST },
    ];
    const alert = await this.dialogs.alert({
      header: 'Lista de deseos',
      inputs: options.map((option, index) => ({ ...option, type: 'radio', checked: index === 0 })),
      buttons: [
        { text: 'OK', role: 'ok' },
        { text: 'Cancelar', role: 'cancel' },
      ],
    });
    const { role, data } = await alert.onDidDismiss<{ values: WishList | typeof NEW_LIST }>();
    return role === 'ok' ? data?.values : undefined;
  }

  private async create(): Promise<WishList | undefined> {
    const created = await this.navigation.openModal('EditWishListPage', {
      selectedWishlist: null,
      modal: true,
    });
    if (!created?.wishListId) return undefined;
    return (await this.readLists()).find(({ wishListId }) => wishListId === created.wishListId);
  }

  private readLists(): Promise<WishList[]> {
    return firstValueFrom(this.sessionManager.getDataSet(session.WISH_LIST));
  }

  /** A response that arrives after a sign-out must not change the next customer's hearts. */
  private async endsInSameSession(write: Promise<void>): Promise<boolean> {
    const token = this.sessionManager.getToken();
    await write;
    return token === this.sessionManager.getToken();
  }
}
