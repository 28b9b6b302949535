import { inject, Injectable } from '@angular/core';
import {
  catchError,
  EMPTY,
  filter,
  from,
  map,
  merge,
  Observable,
  of,
  Subscription,
  switchMap,
  take,
  tap,
} from 'rxjs';
import { AppConfig } from '@/config/config';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { CarouselPreload } from '@/modules/home/providers/carousel-preload';
import { HomeSuggestedDataSet } from '@/modules/home/providers/home-data-sets';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { SystemBars } from '@/platform/display/system-bars';
import { Navigation } from '@/platform/navigation/navigation';
import { HomeLists, LoadLists, NoSectionsError } from './home-lists';

const { session } = AppConfig;

/** Why the home cannot open. The customer can quote it to the call centre. */
const BACK_END_DOWN = 'E-D1';
const NO_SECTIONS = 'C01';
const FAILED_REQUEST = 'C02';

/** Loads the home's data and leads to the home, or to the offline screen with the cause. */
@Injectable({ providedIn: 'root' })
export class HomeOpener {
  private readonly bars = inject(SystemBars);
  private readonly carousels = inject(CarouselPreload);
  private readonly cart = inject(OpenOrder);
  private readonly lists = inject(HomeLists);
  private readonly navigation = inject(Navigation);
  private readonly products = inject(ProductService);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly suggestions = inject(HomeSuggestedDataSet);

  private opening?: Subscription;

  /** Loads and opens the home once `customerKnown` resolves. A later call cancels an earlier one. */
  open(customerKnown: Promise<void>, lists?: LoadLists): void {
    this.opening?.unsubscribe();
    const load = lists ?? (() => this.lists.read());
    const prepared = from(customerKnown).pipe(switchMap(() => this.prepareHome(load)));
    // With `lists`, the home always opens: they have already been read, and the check of the shop's server is left out,
    // as it could lead to the offline screen.
    this.opening = merge(lists ? EMPTY : this.findBackEndDown(), prepared)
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

  /** Emits null once the home can open, or the cause why it cannot. */
  private prepareHome(load: LoadLists): Observable<string | null> {
    // Requests the products of the home's first tab before the home opens. A failed request is repeated once: the new
    // home may replace one that worked, and must not show an error in its place.
    this.suggestions.reset();
    this.carousels.start(this.suggestions.fetch({ retries: 1 }));
    // The home does not wait for the cart.
    if (this.sessionManager.isAuthenticated()) void this.cart.fetchActiveOrder();
    return load().pipe(
      tap(() => this.sessionManager.set(session.FLEX_HOME_ACTIVE, true)),
      map(() => null),
      catchError((error: unknown) => of(error instanceof NoSectionsError ? NO_SECTIONS : FAILED_REQUEST)),
    );
  }
}
