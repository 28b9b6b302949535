import { inject, Injectable } from '@angular/core';
import { catchError, Observable, of, switchMap } from 'rxjs';
import { CarruselImage } from '@/modules/catalogue/model/carrusel-image';
import { Product } from '@/modules/catalogue/model/product';
import { CatalogueDataSet } from '@/modules/catalogue/providers/catalogue-data-set';
import { ProductPages } from '@/modules/catalogue/providers/product-pages';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { FetchOptions } from '@/modules/datasets/data-set';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Events } from '@/util/events';
import { customerChanges } from './customer-changes';

const orNone = catchError<CarruselImage[], Observable<CarruselImage[]>>(() => of([]));

/**
 * A list that the app also loads while the list's tab is not open, so the whole app shares one instance. Each sign-in
 * and sign-out empties it.
 */
abstract class CustomerDataSet extends CatalogueDataSet {
  constructor() {
    super(inject(ProductPages));
    customerChanges(inject(Events)).subscribe(() => this.reset());
  }
}

/** The products of the customer's interests, then those that the shop suggests to everyone, guests included. */
@Injectable({ providedIn: 'root' })
export class HomeSuggestedDataSet extends CustomerDataSet {
  private readonly products = inject(ProductService);
  private readonly sessionManager = inject(SessionManagerService);
  /** The page with which the general suggestions begin: the first one without a new product of the interests. */
  private generalFrom?: number;
  /** The keys of what the general suggestions have brought so far, shown before or not. */
  private readonly generalKeys = new Set<string>();

  // The pictures among the products; a carousel that cannot be had is one without pictures.

  fetchMainCarrusel(): Observable<CarruselImage[]> {
    return this.products.getMainImageCarrusel().pipe(orNone);
  }

  fetchFeaturedCarrusel(): Observable<CarruselImage[]> {
    return this.products.getFeaturedImageCarrusel().pipe(orNone);
  }

  fetchNewProductsCarrusel(): Observable<CarruselImage[]> {
    return this.products.getNewProductsImageCarrusel().pipe(orNone);
  }

  /** Page 2 is not prefetched: it waits until the customer scrolls. */
  override fetch({ prefetch = this.list().length > 0, ...options }: FetchOptions = {}): Promise<boolean> {
    return super.fetch({ prefetch, ...options });
  }

  protected retrievePage(pageId: number): Observable<Product[]> {
    if (!this.sessionManager.isAuthenticated()) return this.pages.suggested({ pageId });
    if (this.generalFrom !== undefined) return this.retrieveGeneral(pageId, this.generalFrom);
    return this.pages.interests({ pageId }).pipe(
      switchMap((products) => {
        if (this.newItems(products).length > 0) return of(products);
        this.generalFrom = pageId;
        return this.retrieveGeneral(pageId, pageId);
      }),
    );
  }

  /** Requests the next page of the general suggestions. */
  private retrieveGeneral(pageId: number, generalFrom: number): Observable<Product[]> {
    return this.pages.suggested({ pageId: pageId - generalFrom + 1 }).pipe(
      switchMap((products) => {
        const keys = products.map(({ key }) => key).filter(Boolean);
        const isRepeated = keys.every((key) => this.generalKeys.has(key));
        keys.forEach((key) => this.generalKeys.add(key));
        // A page with only products of earlier general pages has no new item, which ends the list.
        if (isRepeated || this.newItems(products).length > 0) return of(products);
        // The interests have brought all products of this page already. With `generalFrom` one lower, the same `pageId`
        // stands for the next general page.
        this.generalFrom = generalFrom - 1;
        return this.retrieveGeneral(pageId, this.generalFrom);
      }),
    );
  }

  protected override onReset(): void {
    this.generalFrom = undefined;
    this.generalKeys.clear();
  }
}

@Injectable({ providedIn: 'root' })
export class HomeFavsDataSet extends CustomerDataSet {
  protected retrievePage(pageId: number): Observable<Product[]> {
    return this.pages.favourites({ pageId });
  }
}
