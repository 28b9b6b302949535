import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { close, create } from 'ionicons/icons';
import { defaultIfEmpty, firstValueFrom, forkJoin, map, Observable, switchMap } from 'rxjs';
import { Header } from '@/components/header/header';
import { ListState } from '@/components/list-state/list-state';
import { NoneYet } from '@/components/list-state/none-yet';
import { QuickAccess } from '@/components/quick-access/quick-access';
import { Skeleton } from '@/components/skeleton/skeleton';
import { AppConfig } from '@/config/config';
import { settings } from '@/config/settings';
import { unavailableNotice } from '@/modules/catalogue/model/availability';
import { Product } from '@/modules/catalogue/model/product';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { canBeShown } from '@/modules/datasets/data-set';
import { ProductTile } from '@/modules/product/components/product-tile/product-tile';
import { ProductHelperService } from '@/modules/product/providers/product-helper-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { FilledWishList, holds, nameOf, WishList } from '@/modules/wish-lists/model/wish-list';
import { WishListHelperService } from '@/modules/wish-lists/providers/wish-list-helper-service';
import { WishListService } from '@/modules/wish-lists/providers/wish-list-service';
import { Navigation } from '@/platform/navigation/navigation';
import { useScreen } from '@/platform/navigation/use-screen';
import { PressGuard } from '@/util/press-guard';

/** The customer's wish lists, each with its first products. */
@Component({
  selector: 'page-wishlist',
  imports: [Header, IonContent, ListState, NoneYet, ProductTile, QuickAccess, Skeleton],
  templateUrl: './wishlist.html',
  styleUrl: './wishlist.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WishlistPage {
  private readonly helper = inject(WishListHelperService);
  private readonly wishListService = inject(WishListService);
  private readonly navigation = inject(Navigation);
  private readonly productHelper = inject(ProductHelperService);
  private readonly sessionManager = inject(SessionManagerService);
  protected readonly viewUtils = inject(ViewUtils);
  private readonly presses = new PressGuard();
  private readonly screen = useScreen({
    analytics: { name: 'Pantalla de Lista de Deseos', facebook: { id: 'Lista de Deseos' } },
  });

  private readonly customer = computed(() => this.sessionManager.getPrincipal()?.userId);
  protected readonly wishLists = rxResource({
    params: () => (this.screen.visits() && this.customer()) || undefined,
    stream: () =>
      this.sessionManager
        .refreshDataSet(AppConfig.session.WISH_LIST)
        .pipe(switchMap((lists) => this.fetchProductByWishlist(lists))),
  });

  /** How many products a list's card shows. */
  protected readonly featured = 4;
  protected readonly badge = settings.promotionBadge;
  protected readonly nameOf = nameOf;
  protected readonly unavailableNotice = unavailableNotice;

  protected addNew(): void {
    void this.navigation.push('EditWishListPage', { selectedWishlist: null, modal: false });
  }

  protected openWishList(list: FilledWishList): void {
    const current = () => this.shown().find(({ wishListId }) => wishListId === list.wishListId);
    const selectedWishList = computed(() => current() ?? list);
    void this.navigation.push('WishlistDetailPage', { wishLists: this.shown(), selectedWishList });
  }

  protected openProduct(product: Product): void {
    void this.navigation.push('ProductDetailPage', { product });
  }

  // The menus keep the lists from which they were opened: those that show go when a refresh fails meanwhile.

  protected showWishListMenu(list: FilledWishList): void {
    const lists = this.shown();
    const modify = () => this.navigation.push('EditWishListPage', { selectedWishlist: list, modal: false });
    void this.presses.run(() =>
      this.viewUtils.showMenu([
        { text: 'Modificar', icon: create, run: modify },
        { text: 'Eliminar', icon: close, run: () => this.remove(list, lists) },
      ]),
    );
  }

  protected productMenu(product: Product): void {
    const lists = this.shown();
    void this.presses.run(() =>
      this.productHelper.showWishlistProductMenu(product, {
        move: () => this.helper.moveToWishListAction(product, (target) => void this.refresh(product, target)),
        remove: () => this.removeProduct(product, lists),
      }),
    );
  }

  private async remove(list: FilledWishList, all: readonly FilledWishList[]): Promise<void> {
    if (!(await this.helper.removeWishList(list, all))) return;
    this.change((lists) => lists.filter(({ wishListId }) => wishListId !== list.wishListId));
    this.wishLists.reload();
  }

  private async removeProduct(product: Product, all: readonly FilledWishList[]): Promise<void> {
    const outcome = await this.helper.removeProduct(product, all);
    if (outcome === 'cancelled') return;
    void this.refresh(product);
    if (outcome === 'failed') return;
    this.change((lists) =>
      lists.map((list) => ({ ...list, products: list.products.filter(({ key }) => key !== product.key) })),
    );
    this.viewUtils.tell('messages.itemRemoved');
  }

  /** Reads the lists again that show the product, and the one it went to. After a failure their cards stay. */
  private async refresh(product: Product, target?: WishList): Promise<void> {
    const visit = this.screen.visits();
    const changed = this.shown().filter(
      (list) => holds(list, product) || list.wishListId === target?.wishListId,
    );
    const fresh = await firstValueFrom(this.fetchProductByWishlist(changed)).catch(() => []);
    if (visit !== this.screen.visits()) return;
    this.change((lists) =>
      lists.map((list) => fresh.find(({ wishListId }) => wishListId === list.wishListId) ?? list),
    );
  }

  private fetchProductByWishlist(lists: readonly WishList[]): Observable<FilledWishList[]> {
    const page = { pageId: AppConfig.app.defaultPage, pageRows: AppConfig.app.defaultWishListPageSize };
    const requests = lists.map((list) =>
      this.wishListService.getWhishListProducts({ ...page, wishListId: list.wishListId }).pipe(
        map((rows) => ({
          ...list,
          products: rows.filter(canBeShown),
        })),
      ),
    );
    return forkJoin(requests).pipe(defaultIfEmpty([]));
  }

  private shown(): FilledWishList[] {
    return this.wishLists.hasValue() ? this.wishLists.value() : [];
  }

  private change(update: (lists: FilledWishList[]) => FilledWishList[]): void {
    if (this.wishLists.hasValue()) this.wishLists.set(update(this.shown()));
  }
}
