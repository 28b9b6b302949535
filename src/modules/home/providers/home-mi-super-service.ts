import { inject, Injectable } from '@angular/core';
import { forkJoin, map, Observable, of, Subscription, switchMap, tap } from 'rxjs';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { Product } from '@/modules/catalogue/model/product';
import { MiSuperCachingService } from '@/modules/catalogue/providers/caching-service';
import {
  MiSuperGroup,
  MiSuperGroupSectionMapper,
  MiSuperGroupSectionProductsMapper,
  MiSuperImageMapper,
  MiSuperMapper,
} from '@/modules/home/model/mi-super';
import { Sections, sectionValue } from '@/modules/listings/model/aisle';
import { SessionService } from '@/modules/session/providers/session-service';
import { ShopClient } from '@/modules/session/providers/shop-client';
import { Events } from '@/util/events';

const { app, event } = AppConfig;

const isShown = ({ code, visible }: { code: string; visible: string }) =>
  visible === app.defaultYES && !!code?.trim();

const all = <T>(requests: Observable<T>[]): Observable<T[]> =>
  requests.length > 0 ? forkJoin(requests) : of([]);

/**
 * The supermarket. Its aisles come in two steps: with their pictures in the background, soon after the home shows,
 * and with their sections when the tab needs them.
 */
@Injectable({ providedIn: 'root' })
export class HomeMiSuperService {
  private readonly cache = inject(MiSuperCachingService);
  private readonly events = inject(Events);
  private readonly session = inject(SessionService);
  private readonly shop = inject(ShopClient);

  /** Of the background load. One that finds no aisle has failed too. */
  private state: 'idle' | 'loading' | 'done' | 'failed' = 'idle';
  private lazyLoad?: Subscription;
  private lazyGroups: MiSuperGroup[] = [];
  /** With their sections; empty from the start of each background load until those are read. */
  private groups: MiSuperGroup[] = [];

  /** Starts the background load, in place of one that is running. Its end is published, whatever the outcome. */
  performGroupsInitLazy(): void {
    this.lazyLoad?.unsubscribe();
    this.state = 'loading';
    this.groups = [];
    const end = (aisles: MiSuperGroup[]) => {
      if (aisles.length > 0) this.lazyGroups = aisles;
      this.state = aisles.length > 0 ? 'done' : 'failed';
      this.events.publish(event.LOBBY_MISUPER_LAZY_LOADED);
    };
    this.lazyLoad = this.shop
      .list(RESTConfig.WS_LOBBY_MISUPER_GROUPS, MiSuperMapper)
      .pipe(switchMap((aisles) => all(aisles.filter(isShown).map((aisle) => this.getGroupImages(aisle)))))
      .subscribe({ next: end, error: () => end([]) });
  }

  hasLazyLoadingBegun(): boolean {
    return this.state !== 'idle';
  }

  isLazyLoadingDone(): boolean {
    return this.state === 'done';
  }

  hasLazyLoadingFailed(): boolean {
    return this.state === 'failed';
  }

  /** The aisles of the last background load, each with its sections. */
  performGroupsSectionsLazyInit(): Observable<MiSuperGroup[]> {
    const load = this.lazyLoad;
    return all(this.lazyGroups.map((aisle) => this.getGroupSection(aisle))).pipe(
      tap((aisles) => {
        if (load === this.lazyLoad) this.groups = aisles;
      }),
    );
  }

  getGroups(): MiSuperGroup[] {
    return [...this.groups].sort((one, other) => one.order - other.order);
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
        .pipe(tap((products) => products.forEach((product) => (product.tabGroup = code)))),
    );
  }

  getProductForGroupSection(code: string, section: string, pageId: number): Observable<Product[]> {
    const page = { code, section, pageId, pageRows: app.defaultPageSize };
    return this.shop.list(
      RESTConfig.WS_LOBBY_MISUPER_GROUPS_PRODUCTS,
      MiSuperGroupSectionProductsMapper,
      page,
    );
  }

  private getGroupImages(aisle: MiSuperGroup): Observable<MiSuperGroup> {
    return this.shop
      .list(RESTConfig.WS_LOBBY_MISUPER_GROUPS_IMAGES, MiSuperImageMapper, { code: aisle.code })
      .pipe(map((images) => ({ ...aisle, images })));
  }

  private getGroupSection(aisle: MiSuperGroup): Observable<MiSuperGroup> {
    return this.shop
      .list(RESTConfig.WS_LOBBY_MISUPER_GROUPS_SECTIONS, MiSuperGroupSectionMapper, { code: aisle.code })
      .pipe(map((sections) => ({ ...aisle, sections: sections.filter(isShown) })));
  }
}
