import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppConfig } from '@/config/config';
import { Product } from '@/modules/catalogue/model/product';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import {
  FilledWishList,
  mayHold,
  nameOf,
  WishList,
  WishListEntry,
} from '@/modules/wish-lists/model/wish-list';
import { FacebookAnalytics } from '@/platform/analytics/facebook-analytics';
import { Dialogs } from '@/platform/dialogs';
import { ignoreSecondTap } from '@/platform/navigation/double-tap';
import { Navigation } from '@/platform/navigation/navigation';
import { KeyedPressGuard } from '@/util/press-guard';
import { MessageKey, textOf } from '@/util/texts';
import { Hearts } from './hearts';
import { WishlistSessionDataSetService } from './session-data-sets';
import { WishListService } from './wish-list-service';

const { session } = AppConfig;

const NEW_LIST = Symbol('new list');

/** What a signed-in customer does with their wish lists. Each change reports its outcome. */
@Injectable({ providedIn: 'root' })
export class WishListHelperService {
  private readonly facebook = inject(FacebookAnalytics);
  private readonly dialogs = inject(Dialogs);
  private readonly hearts = inject(Hearts);
  private readonly navigation = inject(Navigation);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly storedLists = inject(WishlistSessionDataSetService);
  private readonly viewUtils = inject(ViewUtils);
  private readonly wishLists = inject(WishListService);

  private readonly presses = new KeyedPressGuard();
  /** Whether the tap on any heart is still being handled. */
  readonly isBusy = this.presses.isBusy;

  /** A tap on a heart: puts the product into a list of the customer's choice, or takes it out of all of them. */
  performWishListAction(product: Product): Promise<void> {
    // The second tap of a double tap would do the opposite.
    ignoreSecondTap();
    return this.withLists(product, async (lists, hasLeft) => {
      if (!this.hearts.has(product)) {
        if (hasLeft()) return;
        const chosen = lists.length > 0 ? await this.selectWishList(lists, NEW_LIST) : NEW_LIST;
        const list = chosen === NEW_LIST ? await this.createWishList() : chosen;
        if (list && (await this.add(product, list))) this.reportAdded(product, list);
      } else if (lists.length === 0) this.viewUtils.tell('messages.notWishlistCreated');
      else if (await this.remove(product, lists)) this.viewUtils.tell('messages.itemRemoved');
    });
  }

  /** `moved` runs once the product is in the chosen list, also when it could not be taken out of the others. */
  moveToWishListAction(product: Product, moved: () => void): Promise<void> {
    return this.withLists(product, async (lists, hasLeft) => {
      if (hasLeft()) return;
      if (lists.length === 0) return this.viewUtils.tell('messages.notWishlistCreated');
      const target = await this.selectWishList(lists);
      // It is added first, so that no failure leaves it without a list.
      if (!target || !this.hearts.has(product) || !(await this.add(product, target))) return;
      const others = lists.filter(({ wishListId }) => wishListId !== target.wishListId);
      if (await this.takeOut(product, others)) this.reportAdded(product, target);
      moved();
    });
  }

  /** Asks, then takes the product out of all the lists. After a failure it may have left some of them. */
  async removeProduct(
    product: Product,
    lists: readonly WishList[],
  ): Promise<'removed' | 'failed' | 'cancelled'> {
    let outcome: 'removed' | 'failed' | 'cancelled' = 'cancelled';
    await this.presses.run(product.key, async () => {
      const question = textOf('messages.removeWishListProductConfirmation');
      if (!(await this.viewUtils.showConfirm(question, textOf('general.delete')))) return;
      outcome = (await this.remove(product, lists)) ? 'removed' : 'failed';
    });
    return outcome;
  }

  /** Asks, then deletes one of the lists, and resolves to whether it did. */
  async removeWishList(list: FilledWishList, lists: readonly FilledWishList[]): Promise<boolean> {
    const question = textOf('messages.removeWishListConfirmation');
    if (!(await this.viewUtils.showConfirm(question))) return false;
    try {
      await this.viewUtils.whileLoading(async () => {
        // The list goes first: a deletion that fails must not leave it emptied.
        await this.wishLists.deleteWhishList(list);
        await this.reloadLists();
      });
      void this.emptyDeleted(list, lists);
      return true;
    } catch {
      this.viewUtils.tell('messages.dataNotSaved');
      return false;
    }
  }

  /**
   * Resolves to the id of the list at the shop, if there is one. The shop may have saved a new list although the
   * request failed. An equal list that is not among `others`, the lists from before, is then the new one.
   */
  async idOf(
    { wishListId, name, description }: WishListEntry,
    others: readonly WishList[],
  ): Promise<string | null> {
    if (wishListId) return wishListId;
    const isSent = (list: WishList) =>
      list.name === name &&
      (list.description ?? '') === description &&
      !others.some((other) => other.wishListId === list.wishListId);
    return (await this.readLists()).find(isSent)?.wishListId ?? null;
  }

  /** Before a change whose response may be lost: the next read asks the shop. */
  forgetLists(): void {
    this.storedLists.clearDataSet();
  }

  /** After a list was added, renamed or deleted. It never rejects: after a failure the next read asks the shop. */
  async reloadLists(): Promise<void> {
    this.forgetLists();
    await this.sessionManager.reloadDataSet(session.WISH_LIST);
  }

  readLists(): Promise<WishList[]> {
    return firstValueFrom(this.sessionManager.getDataSet(session.WISH_LIST));
  }

  /**
   * Reads the lists and runs `step` with them, unless the customer has signed out meanwhile. `hasLeft` returns whether
   * the customer has left the screen with the heart: `step` must then ask nothing.
   */
  private withLists(
    product: Product,
    step: (lists: WishList[], hasLeft: () => boolean) => Promise<void>,
  ): Promise<void> {
    return this.presses.run(product.key, async () => {
      const isCurrent = this.sessionManager.getSession().watch();
      try {
        const hasLeft = await this.navigation.watchFront();
        const lists = await this.readLists();
        if (isCurrent()) await step(lists, hasLeft);
      } catch {
        this.tellRefusal('messages.noAnswer');
      }
    });
  }

  /** Takes a request for each product, so nobody waits for it. */
  private async emptyDeleted(list: FilledWishList, lists: readonly FilledWishList[]): Promise<void> {
    const isCurrent = this.sessionManager.getSession().watch();
    const { products = [] } = list;
    await Promise.all(products.map((one) => this.wishLists.deleteProductFromAllWishlist([list], one)));
    if (!isCurrent()) return;
    const others = lists.filter(({ wishListId }) => wishListId !== list.wishListId);
    for (const product of products) {
      if (!others.some((other) => mayHold(other, product))) this.hearts.set(product, false);
    }
  }

  /** False when the session has ended meanwhile: the response must not change the next customer's hearts. */
  private async add({ productCode }: Product, { wishListId }: WishList): Promise<boolean> {
    const isCurrent = this.sessionManager.getSession().watch();
    await this.wishLists.addWhishListProduct({ productCode, wishListId });
    return isCurrent();
  }

  /** False when the session has ended meanwhile, and when any of the lists may still hold the product. */
  private async takeOut(product: Product, lists: readonly WishList[]): Promise<boolean> {
    const isCurrent = this.sessionManager.getSession().watch();
    const done = await this.wishLists.deleteProductFromAllWishlist(lists, product);
    if (!isCurrent()) return false;
    if (!done) this.tellRefusal('messages.dataNotSaved');
    return done;
  }

  /** One of the lists may have been deleted elsewhere: the next heart reads them again. */
  private tellRefusal(message: MessageKey): void {
    this.forgetLists();
    this.viewUtils.tell(message);
  }

  private async remove(product: Product, lists: readonly WishList[]): Promise<boolean> {
    const done = await this.takeOut(product, lists);
    if (done) this.hearts.set(product, false);
    return done;
  }

  private reportAdded(product: Product, list: WishList): void {
    this.hearts.set(product, true);
    void this.viewUtils.presentToast(`${textOf('messages.itemAddedToList')}'${nameOf(list)}'`);
    this.facebook.logProduct('fb_mobile_add_to_wishlist', product);
  }

  /** With `newList`, a last option "(Nueva)" resolves to that value. */
  private async selectWishList<New = never>(
    lists: WishList[],
    newList?: New,
  ): Promise<WishList | New | undefined> {
    const options = [
      ...lists.map((list) => ({ label: nameOf(list), value: list })),
      ...(newList ? [{ label: '(Nueva)', value: newList }] : []),
    ];
    const alert = await this.dialogs.alert({
      header: textOf('messages.wishListTitle'),
      inputs: options.map((option, index) => ({ ...option, type: 'radio', checked: index === 0 })),
      accept: 'OK',
      decline: 'Cancelar',
    });
    const { role, data } = await alert.onDidDismiss<{ values: WishList | New }>();
    return role === 'yes' ? data?.values : undefined;
  }

  private async createWishList(): Promise<WishList | undefined> {
    const created = await this.navigation.openModal('EditWishListPage', {
      selectedWishlist: null,
      modal: true,
    });
    if (!created?.wishListId) return undefined;
    return (await this.readLists()).find(({ wishListId }) => wishListId === created.wishListId);
  }
}
