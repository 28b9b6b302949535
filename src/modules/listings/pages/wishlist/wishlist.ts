/*
 * Shows the customer's wish lists with their products, and offers the menus to change, move or
 * remove them. All of it rests on one resource, `wishLists`, which reads the lists and then the
 * products of each. A removal first changes the value of that resource and then starts a new read,
 * so the page responds at once and still ends with what the shop holds. Whatever a later read
 * cannot get is filled in from the value already shown, through `shown` and `shownProducts`.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { close, create } from 'ionicons/icons';
import {
  catchError,
  concat,
  defaultIfEmpty,
  EMPTY,
  forkJoin,
  map,
  Observable,
  of,
  switchMap,
  tap,
} from 'rxjs';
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
import { FilledWishList, nameOf, WishList } from '@/modules/wish-lists/model/wish-list';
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

  /**
   * Without a principal this is undefined, which keeps the resource idle.
   */
  private readonly customer = computed(() => this.sessionManager.getPrincipal()?.userId);
  /**
   * `visits()` is read so that its change starts a new read, but the params are just the
   * customer's id. As long as the id is the same, the resource keeps its value while it reads.
   * Another id drops the value, so one customer never sees the lists of another.
   */
  protected readonly wishLists = rxResource({
    params: () => (this.screen.visits() && this.customer()) || undefined,
    stream: () => this.read(),
  });

  /**
   * Whether the last read has failed, at least for one list. A list whose `products` are undefined then shows a retry
   * in place of its placeholder.
   */
  protected readonly hasFailed = signal(false);

  /** How many products a list's card shows. */
  protected readonly featured = 4;
  protected readonly badge = settings.promotionBadge;
  protected readonly nameOf = nameOf;
  protected readonly unavailableNotice = unavailableNotice;

  protected addNew(): void {
    void this.navigation.push('EditWishListPage', { selectedWishlist: null, modal: false });
  }

  /**
   * The detail page gets a signal for the selected list, so it follows later reads and removals.
   * The array of lists beside it is a snapshot of this moment.
   */
  protected openWishList(list: FilledWishList): void {
    const current = () => this.shown().find(({ wishListId }) => wishListId === list.wishListId);
    // Once the list is no longer among those shown, for example after its deletion, the signal
    // falls back to the list that was opened, so it is never undefined.
    const selectedWishList = computed(() => current() ?? list);
    void this.navigation.push('WishlistDetailPage', { wishLists: this.shown(), selectedWishList });
  }

  protected openProduct(product: Product): void {
    void this.navigation.push('ProductDetailPage', { product });
  }

  protected showWishListMenu(list: FilledWishList): void {
    const modify = () => this.navigation.push('EditWishListPage', { selectedWishlist: list, modal: false });
    void this.presses.run(() =>
      this.viewUtils.showMenu([
        { text: 'Modificar', icon: create, run: modify },
        { text: 'Eliminar', icon: close, run: () => this.remove(list) },
      ]),
    );
  }

  protected productMenu(product: Product): void {
    void this.presses.run(() =>
      this.productHelper.showWishlistProductMenu(product, {
        // A move leaves the shown lists as they are. Passing them through unchanged serves to
        // start the new read, which then brings the product in its new place.
        move: () => this.helper.moveToWishListAction(product, () => this.change((lists) => lists)),
        remove: () => this.removeProduct(product),
      }),
    );
  }

  private async remove(list: FilledWishList): Promise<void> {
    if (!(await this.helper.removeWishList(list, this.shown()))) return;
    // Goes by id, not by object: a read may have replaced the list objects while the customer was
    // confirming.
    this.change((lists) => lists.filter(({ wishListId }) => wishListId !== list.wishListId));
  }

  /**
   * A cancelled removal changes nothing. A failed one keeps the product but still reads the lists
   * anew, since the page may no longer agree with the shop. Only a successful one hides the
   * product and says so.
   */
  private async removeProduct(product: Product): Promise<void> {
    const outcome = await this.helper.removeProduct(product, this.shown());
    if (outcome === 'cancelled') return;
    // Compares `key`, not the product code, so that a product written as A in one list and as 0A
    // in another goes from both.
    const left = ({ key }: Product) => outcome === 'failed' || key !== product.key;
    this.change((lists) => lists.map((list) => ({ ...list, products: list.products?.filter(left) })));
    if (outcome === 'removed') this.viewUtils.tell('messages.itemRemoved');
  }

  /** Shows a change at once and reads the lists anew, in place of a read that began before it. */
  private change(update: (lists: FilledWishList[]) => FilledWishList[]): void {
    // Before the first result, or after a failed first read, there is nothing to change, and
    // setting a value would pass off an empty page as the result.
    if (!this.wishLists.hasValue()) return;
    // Has to come before `reload`: setting the value ends a running read, whose older answer could
    // otherwise undo the change, and a resource that is still loading ignores `reload`.
    this.wishLists.set(update(this.shown()));
    this.wishLists.reload();
  }

  /** What cannot be read again stays as it was. */
  private read(): Observable<FilledWishList[]> {
    // Taken once at the start, because the value emitted from memory makes `hasValue` true while
    // this read is still running. After a failed first read there is no value, so the retry counts
    // as a first read again.
    const isFirst = !this.wishLists.hasValue();
    this.hasFailed.set(false);
    const lists = this.sessionManager.refreshDataSet(AppConfig.session.WISH_LIST).pipe(
      switchMap((lists) => this.fetchProductByWishlist(lists)),
      catchError((error: unknown) => {
        // With nothing to show instead, the error goes on to the resource, which then has no
        // value.
        if (isFirst) throw error;
        this.hasFailed.set(true);
        return of(this.shown());
      }),
      tap(() => {
        // On the first read, a list that has failed shows its own retry. Later, the earlier products stay in view, and
        // only this toast tells of the failure.
        if (this.hasFailed() && !isFirst && this.screen.isShown()) this.viewUtils.tell('messages.noAnswer');
      }),
    );
    // `concat` asks the shop only after the lists in memory have been emitted and that stream has
    // completed. A first read skips them and emits nothing until the products are in.
    return isFirst ? lists : concat(this.withStoredNames(), lists);
  }

  /**
   * Emits the lists in memory with the products that already show. So a new list shows at once. If it came only with
   * the shop's response, it would move the other lists under the customer's finger.
   */
  private withStoredNames(): Observable<FilledWishList[]> {
    // A failure here ends in an empty stream, not an error, so that the shop is still asked.
    return this.sessionManager.getDataSet(AppConfig.session.WISH_LIST).pipe(
      map((lists) => lists.map((list) => ({ ...list, products: this.shownProducts(list) }))),
      catchError(() => EMPTY),
    );
  }

  /**
   * Sends one request for each list and emits once, when all are answered, in the order of
   * `lists`. Each request handles its own failure, because a single error would make `forkJoin`
   * drop the results of the others.
   */
  private fetchProductByWishlist(lists: readonly WishList[]): Observable<FilledWishList[]> {
    const page = { pageId: AppConfig.app.defaultPage, pageRows: AppConfig.app.defaultWishListPageSize };
    const requests = lists.map((list) =>
      this.wishListService.getWhishListProducts({ ...page, wishListId: list.wishListId }).pipe(
        map((rows) => rows.filter(canBeShown)),
        catchError(() => {
          // The list keeps the products it already shows. On a first read it has none, so
          // `products` becomes undefined, which sets it apart from a list that was read and is
          // empty.
          this.hasFailed.set(true);
          return of(this.shownProducts(list));
        }),
        map((products) => ({ ...list, products })),
      ),
    );
    // `forkJoin` completes without a value when there are no requests. A customer without lists
    // needs the empty array, or the resource would never get a result.
    return forkJoin(requests).pipe(defaultIfEmpty([]));
  }

  /**
   * Undefined both for a list that is not shown yet and for one whose products have never been
   * read.
   */
  private shownProducts(list: WishList): Product[] | undefined {
    return this.shown().find(({ wishListId }) => wishListId === list.wishListId)?.products;
  }

  /**
   * Asks `hasValue` first, as the value is undefined before the first result and reading it after
   * an error can throw.
   */
  private shown(): FilledWishList[] {
    return this.wishLists.hasValue() ? this.wishLists.value() : [];
  }
}
