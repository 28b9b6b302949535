import { inject, Injectable } from '@angular/core';
import {
  catchError,
  filter,
  forkJoin,
  from,
  map,
  merge,
  Observable,
  of,
  Subscription,
  switchMap,
  take,
  tap,
  throwError,
} from 'rxjs';
import { AppConfig } from '@/config/config';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { CarouselPreload } from '@/modules/home/providers/carousel-preload';
import { HomeSuggestedDataSet } from '@/modules/home/providers/home-data-sets';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Navigation } from '@/platform/navigation/navigation';
import { SystemBars } from '@/platform/system-bars';

const { session } = AppConfig;

/** Why the home cannot open. The customer can quote it to the call centre. */
const BACK_END_DOWN = 'E-D1';
const NO_SECTIONS = 'C01';
const FAILED_REQUEST = 'C02';

class NoSectionsError extends Error {}

/** Loads the home's data and leads to the home, or to the offline screen with the cause. */
@Injectable({ providedIn: 'root' })
export class HomeOpener {
  private readonly bars = inject(SystemBars);
  private readonly carousels = inject(CarouselPreload);
  private readonly cart = inject(OpenOrder);
  private readonly navigation = inject(Navigation);
  private readonly products = inject(ProductService);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly suggestions = inject(HomeSuggestedDataSet);

  private opening?: Subscription;

  /** Waits until it is known who the customer is. Of two calls the later one decides. */
  open(customerKnown: Promise<void>): void {
    this.opening?.unsubscribe();
    const prepared = from(customerKnown).pipe(switchMap(() => this.prepareHome()));
    this.opening = merge(this.findBackEndDown(), prepared)
      .pipe(take(1))
      .subscribe((cause) => void this.leave(cause));
  }

  private async leave(cause: string | null): Promise<void> {
    if (cause) await this.navigation.setRoot('OfflinePage', { cause });
    else if (await this.navigation.setRoot('HomeFlexPage')) {
      void this.bars.darkenButtons();
      this.navigation.followAddress();
    }
  }

  /** Emits only when the shop says so itself; a check that fails says nothing. */
  private findBackEndDown(): Observable<string> {
    return this.products.getdbStatus().pipe(
      filter((health) => !!health && health.status !== 'up'),
      map(() => BACK_END_DOWN),
      catchError(() => of()),
    );
  }

  /** Emits null once the home can open, else the cause that keeps it closed. */
  private prepareHome(): Observable<string | null> {
    this.carousels.start();
    // The home's first tab finds its products there, or under way.
    this.suggestions.reset();
    void this.suggestions.fetch();
    // Nothing on the home waits for the cart.
    if (this.sessionManager.isAuthenticated()) void this.cart.fetchActiveOrder();
    return this.loadData().pipe(
      map(() => null),
      catchError((error: unknown) => of(error instanceof NoSectionsError ? NO_SECTIONS : FAILED_REQUEST)),
    );
  }

  private loadData(): Observable<unknown> {
    const sections = this.sessionManager.refreshDataSet(session.HOME_SECTIONS).pipe(
      switchMap(({ length }) => (length > 0 ? of(length) : throwError(() => new NoSectionsError()))),
      tap(() => this.sessionManager.set(session.FLEX_HOME_ACTIVE, true)),
    );
    return forkJoin([
      sections,
      this.sessionManager.refreshDataSet(session.PRODUCT_CATEGORY),
      this.sessionManager.refreshDataSet(session.PRODUCT_ATTRIBUTES),
    ]);
  }
}
