import { inject, Injectable } from '@angular/core';
import { catchError, Observable, of, shareReplay, Subscription, switchMap } from 'rxjs';
import { AppConfig } from '@/config/config';
import { CarruselImage } from '@/modules/catalogue/model/carrusel-image';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Events } from '@/util/events';
import { HomeSuggestedDataSet } from './home-data-sets';
import { hasLoaded, loadablePictures } from './loadable-pictures';

const { event, session } = AppConfig;

/** So many products show first, on a tall phone. */
const IN_VIEW = 6;

/**
 * Requests the two carousels above the first products while the app starts. The home does not wait for them,
 * but mostly knows by its first paint whether they need a place.
 */
@Injectable({ providedIn: 'root' })
export class CarouselPreload {
  private readonly events = inject(Events);
  private readonly products = inject(ProductService);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly suggestions = inject(HomeSuggestedDataSet);

  private banner?: Subscription;
  private main?: Observable<CarruselImage[]>;

  /**
   * Requests both carousels. The banner shows as soon as its first picture has loaded. Its other pictures wait until
   * the pictures of the first products have loaded.
   * @param products Resolves when the first products are in the list of suggestions.
   */
  start(products: Promise<unknown>): void {
    // A late response to the request of an earlier start would replace newer pictures.
    this.banner?.unsubscribe();
    const firstProducts = products.then(() =>
      Promise.all(
        this.suggestions
          .list()
          .slice(0, IN_VIEW)
          .map(({ image }) => hasLoaded(image)),
      ),
    );
    this.sessionManager.set(session.GLOBAL_CARRUSEL_LOADED, false);
    this.banner = this.products
      .getGlobalCarrusel({ anonymous: true })
      .pipe(
        switchMap((images) => loadablePictures(images, firstProducts)),
        catchError(() => of([])),
      )
      .subscribe((images) => {
        this.sessionManager.set(session.GLOBAL_CARRUSEL, images);
        this.sessionManager.set(session.GLOBAL_CARRUSEL_LOADED, true);
        this.events.publish(event.GLOBAL_CARRUSEL_CHANGED);
      });

    this.main = this.suggestions.fetchMainCarrusel().pipe(shareReplay(1));
    this.main.subscribe();
  }

  /** The start's request for the first caller, a new one for every other. */
  takeMainCarrusel(): Observable<CarruselImage[]> {
    const main = this.main ?? this.suggestions.fetchMainCarrusel();
    this.main = undefined;
    return main;
  }
}
