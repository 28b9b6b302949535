import { inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { catchError, merge, NEVER, Observable, of, startWith, switchMap, tap } from 'rxjs';
import { AppConfig } from '@/config/config';
import { CarruselImage } from '@/modules/catalogue/model/carrusel-image';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Events } from '@/util/events';

const { event, session } = AppConfig;

/** The banner's pictures. The start leaves them in the session; when that has ended, the shop is asked again. */
@Injectable({ providedIn: 'root' })
export class BannerPictures {
  private readonly events = inject(Events);
  private readonly products = inject(ProductService);
  private readonly sessionManager = inject(SessionManagerService);

  readonly pictures = toSignal(
    merge(this.events.on(event.GLOBAL_CARRUSEL_CHANGED), this.events.on(event.FLEX_HOME_TAB_CHANGED)).pipe(
      startWith(null),
      switchMap(() => this.read()),
    ),
  );

  private read(): Observable<CarruselImage[] | undefined> {
    const stored = this.sessionManager.get(session.GLOBAL_CARRUSEL);
    if (stored) return of(stored);
    // The app's start is still loading the pictures. Until `GLOBAL_CARRUSEL_CHANGED`, `undefined` shows a placeholder
    // in place of the previous start's pictures.
    if (this.sessionManager.get(session.GLOBAL_CARRUSEL_LOADED) === false)
      return NEVER.pipe(startWith(undefined));
    return this.products.getGlobalCarrusel().pipe(
      tap((pictures) => this.sessionManager.set(session.GLOBAL_CARRUSEL, pictures)),
      catchError(() => of([])),
    );
  }
}
