/*
 * Fills one shelf for each product category: `retrieveEntries` gives the categories,
 * `retrieveProducts` gets the products of one of them, and `onLoaded` hands the shelves to the
 * listeners of the ready event.
 */
import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { Product } from '@/modules/catalogue/model/product';
import { ProductCategory } from '@/modules/catalogue/model/product-category';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Shelf, ShelfSet } from './shelf-set';

const { app, event, session } = AppConfig;

/**
 * Ties the event's name to its payload, so that the compiler checks what is published under it.
 */
declare module '@/util/events' {
  interface EventPayloads {
    [AppConfig.event.LOBBY_CATEGORIES_READY]: readonly Shelf<ProductCategory>[];
  }
}

/** The shop's categories with two products each. The home loads them ahead of their tab. */
@Injectable({ providedIn: 'root' })
export class HomeCategoriesDataSet extends ShelfSet<ProductCategory> {
  private readonly products = inject(ProductService);
  private readonly sessionManager = inject(SessionManagerService);

  /**
   * The categories come from the session's data set, so this class sends no request of its own for
   * them.
   */
  protected retrieveEntries(): Observable<ProductCategory[]> {
    return this.sessionManager.getDataSet(session.PRODUCT_CATEGORY);
  }

  protected retrieveProducts({ code }: ProductCategory): Observable<Product[]> {
    return this.products.getCategorizedProductsResume(code, app.defaultPage, 2);
  }

  protected override onLoaded(): void {
    this.events.publish(event.LOBBY_CATEGORIES_READY, this.shelves());
  }
}
