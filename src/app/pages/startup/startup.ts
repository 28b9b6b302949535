import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  catchError,
  filter,
  forkJoin,
  map,
  merge,
  Observable,
  of,
  switchMap,
  take,
  tap,
  throwError,
} from 'rxjs';
import { AppConfig } from '@/config/config';
import { CarouselPreload } from '@/modules/home/providers/carousel-preload';
import { HomeSuggestedDataSet } from '@/modules/home/providers/home-data-sets';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { StartupSession } from '@/modules/session/model/startup-session';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Navigation } from '@/platform/navigation/navigation';
import { Events } from '@/util/events';

const { event, session } = AppConfig;

/** Why the home cannot open. The customer can quote it to the call centre. */
const BACK_END_DOWN = 'E-D1';
const NO_SECTIONS = 'C01';
const FAILED_REQUEST = 'C02';

class NoSectionsError extends Error {}

/** Shown while the home's data loads. Leads to the home, or to the offline screen with the cause. */
@Component({
  selector: 'page-startup',
  template: `
    <img class="ground" src="assets/images/general/splash.png" alt="" fetchpriority="high" />
    <img class="box" src="assets/images/general/box-clear.png" alt="Quobi" width="120" height="120" />
  `,
  styleUrl: './startup.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StartupPage {
  private readonly carousels = inject(CarouselPreload);
  private readonly cart = inject(OpenOrder);
  private readonly events = inject(Events);
  private readonly navigation = inject(Navigation);
  private readonly products = inject(ProductService);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly suggestions = inject(HomeSuggestedDataSet);

  constructor() {
    merge(this.findBackEndDown(), this.prepareHome())
      .pipe(take(1), takeUntilDestroyed())
      .subscribe((cause) => void this.leave(cause));
  }

  private async leave(cause: string | null): Promise<void> {
    if (cause) await this.navigation.setRoot('OfflinePage', { cause });
    else if (await this.navigation.setRoot('HomeFlexPage')) this.navigation.followAddress();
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
    return this.events.on(event.BOOTSTRAP_SERVICES_READY).pipe(
      switchMap((startup) => {
        this.carousels.start();
        // The home's first tab finds its products there, or under way.
        this.suggestions.reset();
        void this.suggestions.fetch();
        return this.loadData(startup).pipe(
          map(() => null),
          catchError((error: unknown) => of(error instanceof NoSectionsError ? NO_SECTIONS : FAILED_REQUEST)),
        );
      }),
    );
  }

  private loadData({ authenticated }: StartupSession): Observable<unknown> {
    const sections = this.sessionManager.refreshDataSet(session.HOME_SECTIONS).pipe(
      switchMap(({ length }) => (length > 0 ? of(length) : throwError(() => new NoSectionsError()))),
      tap(() => this.sessionManager.set(session.FLEX_HOME_ACTIVE, true)),
    );
    return forkJoin([
      sections,
      this.sessionManager.refreshDataSet(session.PRODUCT_CATEGORY),
      this.sessionManager.refreshDataSet(session.PRODUCT_ATTRIBUTES),
      authenticated ? this.cart.fetchActiveOrder() : of(null),
    ]);
  }
}
