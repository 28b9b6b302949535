import { inject, Injectable, signal } from '@angular/core';
import {
  catchError,
  map,
  Observable,
  of,
  shareReplay,
  startWith,
  Subscription,
  switchMap,
  tap,
  timeout,
} from 'rxjs';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { Product } from '@/modules/catalogue/model/product';
import { MiSuperCachingService } from '@/modules/catalogue/providers/caching-service';
import {
  MiSuperGroup,
  MiSuperGroupSection,
  MiSuperGroupSectionMapper,
  MiSuperGroupSectionProductsMapper,
  MiSuperImageMapper,
  MiSuperMapper,
} from '@/modules/home/model/mi-super';
import { Sections, sectionValue } from '@/modules/listings/model/aisle';
import { SessionService } from '@/modules/session/providers/session-service';
import { ShopClient } from '@/modules/session/providers/shop-client';
import { Events } from '@/util/events';
import { requestAll } from '@/util/request-all';
import { PATIENCE_MS } from '@/util/wait';
import { codeKey } from '@/util/wire';

const { app, event } = AppConfig;

const isShown = ({ code, visible }: { code: string; visible: string }) =>
  visible === app.defaultYES && !!code?.trim();

/** The supermarket. The home loads its aisles in the background, soon after it shows. */
@Injectable({ providedIn: 'root' })
export class HomeMiSuperService {
  private readonly cache = inject(MiSuperCachingService);
  private readonly session = inject(SessionService);
  private readonly shop = inject(ShopClient);

  private readonly state = signal<'loading' | 'failed' | readonly MiSuperGroup[]>('loading');
  private request?: Subscription;
  private readonly sections = new Map<string, Observable<MiSuperGroupSection[]>>();

  /** The visible aisles with their pictures. */
  readonly groups = this.state.asReadonly();

  constructor() {
    inject(Events)
      .on(event.SESSSION_RESTORE)
      .subscribe(() => this.state.set('loading'));
  }

  /** Loads the aisles again, unless a load is running. After an empty or failed response, the earlier aisles stay. */
  performGroupsInitLazy(): void {
    if (this.request?.closed === false) return;
    if (!this.hasGroups()) this.state.set('loading');
    this.request = this.shop
      .list(RESTConfig.WS_LOBBY_MISUPER_GROUPS, MiSuperMapper)
      .pipe(
        map((aisles) =>
          aisles
            .filter(isShown)
            .sort((one, other) => one.order - other.order)
            .map((aisle) => ({ ...aisle, images: this.picturesOf(aisle) })),
        ),
        tap(() => this.sections.clear()),
        switchMap((aisles) =>
          requestAll(aisles.map((aisle) => this.getGroupImages(aisle))).pipe(startWith(aisles)),
        ),
      )
      .subscribe({
        next: (aisles) => {
          if (aisles.length > 0 || !this.hasGroups()) this.state.set(aisles);
        },
        error: () => !this.hasGroups() && this.state.set('failed'),
      });
  }

  /** The visible sections of an aisle. They are requested once for each list of aisles, and again after a failure. */
  getGroupSections(code: string): Observable<MiSuperGroupSection[]> {
    const sections =
      this.sections.get(code) ??
      this.shop.list(RESTConfig.WS_LOBBY_MISUPER_GROUPS_SECTIONS, MiSuperGroupSectionMapper, { code }).pipe(
        map((sections) => sections.filter(isShown)),
        shareReplay(1),
      );
    this.sections.set(code, sections);
    return sections;
  }

  /** Requests each page that holds products once per session; the home empties the cache. */
  getMiSuperProductSection(code: string, sections: Sections, pageId: number): Observable<Product[]> {
    const page = { code, section: sectionValue(sections), pageId, pageRows: app.defaultPageSize };
    const resource =
      typeof sections === 'string'
        ? RESTConfig.WS_LOBBY_MISUPER_VORN_PRODUCTS
        : RESTConfig.WS_LOBBY_MISUPER_VORN_SECTION_LIST_PRODUCTS;
    const mapper = MiSuperGroupSectionProductsMapper;
    return this.cache.page(
      () => mapper.convertModelToRequest({ ...this.session.toModel(), ...page }),
      // They belong to the aisle that was asked for, whatever their rows say.
      this.shop
        .list(resource, mapper, page)
        .pipe(tap((products) => products.forEach((product) => (product.tabGroup = codeKey(code))))),
    );
  }

  /** Returns one page of a section's products. The shop offers this request, but no screen uses it. */
  getProductForGroupSection(code: string, section: string, pageId: number): Observable<Product[]> {
    const page = { code, section, pageId, pageRows: app.defaultPageSize };
    return this.shop.list(
      RESTConfig.WS_LOBBY_MISUPER_GROUPS_PRODUCTS,
      MiSuperGroupSectionProductsMapper,
      page,
    );
  }

  private hasGroups(): boolean {
    return typeof this.state() !== 'string' && this.state().length > 0;
  }

  /** Those that an aisle has shown until now. */
  private picturesOf({ code }: MiSuperGroup): MiSuperGroup['images'] {
    const groups = this.state();
    return (typeof groups !== 'string' && groups.find((aisle) => aisle.code === code)?.images) || null;
  }

  private getGroupImages(aisle: MiSuperGroup): Observable<MiSuperGroup> {
    return this.shop
      .list(RESTConfig.WS_LOBBY_MISUPER_GROUPS_IMAGES, MiSuperImageMapper, { code: aisle.code })
      .pipe(
        // All pictures show together: they do not wait for those that never come.
        timeout(PATIENCE_MS),
        map((images) => ({ ...aisle, images })),
        catchError(() => of(aisle)),
      );
  }
}
