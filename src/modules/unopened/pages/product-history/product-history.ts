/*
 * Shows the recently viewed products and asks for more whenever the screen is entered.
 * `ProductHistoryListingService` keeps track of the pages and hands back the whole list so far,
 * which replaces `list`. The template looks at `status` only while that list is empty, so products
 * already on screen stay there during a load and after a failure.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { Header } from '@/components/header/header';
import { ListState } from '@/components/list-state/list-state';
import { Skeleton } from '@/components/skeleton/skeleton';
import { Product } from '@/modules/catalogue/model/product';
import { TileGrid } from '@/modules/product/components/tile-grid/tile-grid';
import { ProductHistoryListingService } from '@/modules/unopened/providers/product-history-listing-service';
import { useScreen } from '@/platform/navigation/use-screen';

/**
 * The products that the customer has looked at lately. Each visit adds a page. Not in use: the side menu shows these
 * products in `ProductListingPage`.
 */
@Component({
  selector: 'page-product-history',
  imports: [Header, IonContent, ListState, Skeleton, TileGrid],
  template: `
    <app-header />
    <h1 class="title-bar">PRODUCTOS VISTOS RECIENTEMENTE</h1>
    <ion-content>
      @if (list().length) {
        <app-tile-grid [products]="list()" />
      } @else if (status() === 'loading') {
        <div class="tiles"><app-skeleton /></div>
      } @else if (status() === 'failed') {
        <app-list-state icon="sync" retry (retried)="fetch()" />
      } @else {
        <app-list-state icon="albums">No hay datos para mostrar.</app-list-state>
      }
    </ion-content>
  `,
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductHistoryPage {
  private readonly destroyRef = inject(DestroyRef);
  private readonly history = inject(ProductHistoryListingService);

  protected readonly list = signal<Product[]>([]);
  protected readonly status = signal<'loading' | 'failed' | 'loaded'>('loading');

  constructor() {
    useScreen();
  }

  /**
   * Ionic calls this on return to a kept screen too, whereas the constructor runs once.
   */
  ionViewWillEnter(): void {
    this.fetch();
  }

  /**
   * Serves both the entry and the retry button. Going back to 'loading' first replaces the retry
   * panel with the skeleton.
   */
  protected fetch(): void {
    this.status.set('loading');
    // A `Map` keeps the first position of a key but its last value, so a, b and a newer a become
    // the newer a, then b. The `DestroyRef` is passed along because this runs outside an injection
    // context.
    this.history
      .fetchData()
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((products) => {
        // Products viewed in between push others on to the next page, which then repeats them.
        this.list.set([...new Map(products.map((product) => [product.key, product])).values()]);
        // Asked once the service has emitted, since a failed page arrives as an ordinary value
        // with the products loaded before it.
        this.status.set(this.history.hasFailed() ? 'failed' : 'loaded');
      });
  }
}
