/*
 * Supplies the promotions page with its data, one source for each kind of tab. A source bundles
 * observables for the four blocks with two functions that make the data sets of the listings. The
 * plain source is the basis of the classic one, which replaces the titles, the ending offers and
 * the aisles; the template source reads a single section instead. Answers of different shapes are
 * turned into common ones here: titles keyed by type, products that can be shown, and aisles with
 * plain picture addresses. The pictures of template aisles are remembered across refreshes until
 * the session is restored.
 */
import { inject, Injectable } from '@angular/core';
import {
  catchError,
  combineLatest,
  defaultIfEmpty,
  EMPTY,
  map,
  Observable,
  of,
  startWith,
  switchMap,
  tap,
} from 'rxjs';
import { AppConfig } from '@/config/config';
import { Product } from '@/modules/catalogue/model/product';
import { HallwayBySection } from '@/modules/catalogue/model/section';
import { ProductPages } from '@/modules/catalogue/providers/product-pages';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { SectionService } from '@/modules/catalogue/providers/section-service';
import { canBeShown, DataSet } from '@/modules/datasets/data-set';
import { ALL_OFFERS, OfferGroup } from '@/modules/home/model/home-offer';
import { HomeOffersService } from '@/modules/home/providers/home-offers-service';
import {
  HomeFeaturedOffersDataSet,
  HomePromosTemplateFeaturedOffersDataSet,
  HomePromosTemplateRegularOffersDataSet,
  HomeRegularOffersDataSet,
} from '@/modules/home/providers/listing-data-sets';
import { Events } from '@/util/events';
import { StringUtils } from '@/util/string-utils';

const { defaultPage: pageId, promoDailyOffersCode, promoFeaturedOffersCode } = AppConfig.app;

/**
 * Serves both as the number of rows to request and as the number to keep.
 */
const FEATURED = 2;
const MOST_DAILY = 30;

/** The promotions of the whole shop, those of one section, or the former as the classic home shows them. */
export type PromotionsKind = 'plain' | 'template' | 'classic';

/** By the type of promotion: 1 end soon, 2 daily, 3 all promotions. */
export type Titles = Partial<Record<number, string | null>>;

export interface PromotionAisle {
  code: string;
  name: string;
  pictures: string[];
  /** It stands for all promotions. */
  isAll: boolean;
}

/** Where the blocks of a promotions tab and its two listings come from. */
export interface Promotions {
  /**
   * A block subscribes to the same observable again when it refreshes, so each of these must be
   * able to run more than once.
   */
  titles: Observable<Titles>;
  featured: Observable<Product[]>;
  daily: Observable<Product[]>;
  aisles: Observable<PromotionAisle[]>;
  /**
   * A function rather than a data set, so that each opening of the listing starts with a new one.
   */
  featuredList: () => DataSet<Product>;
  fullList: () => DataSet<Product>;
}

/**
 * Filters before it cuts, so that a product that cannot be shown takes no place: with a limit of
 * 2, one such product followed by A and B gives A and B. Without a limit all that can be shown
 * remain.
 */
const listed = (most = Infinity) => map((products: Product[]) => products.filter(canBeShown).slice(0, most));

/**
 * Leaves out blank addresses, so an aisle whose pictures all lack one counts as having none.
 */
const addresses = (images: { url: string }[]) => images.map(({ url }) => url).filter(Boolean);

const offerAisle = ({ code, name, images }: OfferGroup): PromotionAisle => ({
  code,
  name,
  pictures: addresses(images ?? []),
  isAll: code === ALL_OFFERS,
});

/** False for a blank row. Its id may be 0, which otherwise stands for all promotions. */
const isAisle = ({ hallwayId, description, image }: HallwayBySection): boolean =>
  hallwayId !== null && [hallwayId, description, image].some(StringUtils.isNotEmpty);

@Injectable({ providedIn: 'root' })
export class PromotionSources {
  private readonly offers = inject(HomeOffersService);
  private readonly pages = inject(ProductPages);
  private readonly products = inject(ProductService);
  private readonly sections = inject(SectionService);

  /** By section and aisle, so that a refresh does not take back the pictures that show. */
  private readonly pictures = new Map<string, string[]>();

  /**
   * This service lives as long as the app, so the subscription needs no end.
   */
  constructor() {
    inject(Events)
      .on(AppConfig.event.SESSSION_RESTORE)
      .subscribe(() => this.pictures.clear());
  }

  /**
   * The page passes a section id to whichever kind it uses; this one and the classic one ignore
   * it. Titles become an object by type, so type 1 with 'Tipo 1' gives {1: 'Tipo 1'}.
   */
  plain(): Promotions {
    return {
      titles: this.products
        .getPromosSectionTitles()
        .pipe(
          map((titles) =>
            Object.fromEntries(titles.map(({ type, description }) => [String(type), description])),
          ),
        ),
      featured: this.products.getPromoProductsResume(promoFeaturedOffersCode, FEATURED).pipe(listed()),
      daily: this.pages.promotions(promoDailyOffersCode, { pageId }).pipe(listed()),
      aisles: this.offers.getGroups().pipe(map((groups) => groups.map(offerAisle))),
      featuredList: () => new HomeFeaturedOffersDataSet(this.pages),
      fullList: () => new HomeRegularOffersDataSet(this.pages),
    };
  }

  /** Its titles are fixed, and it has a tile of its own for all promotions. */
  classic(): Promotions {
    // The daily offers and both listings are taken over unchanged through the spread; the
    // properties after it override the plain ones.
    const plain = this.plain();
    return {
      ...plain,
      titles: of({ 1: 'PROMOS QUE FINALIZAN HOY', 2: 'OFERTA DEL DÍA', 3: 'PROMOCIONES POR CATEGORÍA' }),
      featured: this.pages.promotions(promoFeaturedOffersCode, { pageId }).pipe(listed(FEATURED)),
      aisles: plain.aisles.pipe(map((aisles) => aisles.filter(({ isAll }) => !isAll))),
    };
  }

  /**
   * The aisles appear together once each has emitted, which `aisleOf` does at once, so slow
   * pictures hold nothing up. With no aisles, `combineLatest` completes without a value, and
   * `defaultIfEmpty` turns that into an empty list. A new answer with aisles drops the picture
   * requests of the one before.
   */
  template(sectionId: number): Promotions {
    return {
      titles: this.sections
        .getSectionTypes(sectionId)
        .pipe(
          map((types) =>
            Object.fromEntries(
              types.map(({ sectionType, description }) => [String(sectionType), description]),
            ),
          ),
        ),
      featured: this.pages
        .sectionPromotions(sectionId, promoFeaturedOffersCode, { pageId, pageRows: FEATURED })
        .pipe(listed(FEATURED)),
      daily: this.pages
        .sectionPromotions(sectionId, promoDailyOffersCode, { pageId })
        .pipe(listed(MOST_DAILY)),
      aisles: this.sections.getGroups(sectionId).pipe(
        map((hallways) => hallways.filter(isAisle)),
        switchMap((hallways) => combineLatest(hallways.map((hallway) => this.aisleOf(sectionId, hallway)))),
        defaultIfEmpty([]),
      ),
      featuredList: () => new HomePromosTemplateFeaturedOffersDataSet(this.pages, sectionId),
      fullList: () => new HomePromosTemplateRegularOffersDataSet(this.pages, sectionId),
    };
  }

  /** Emits at once, at first with the aisle's own picture, and again when its others have come. */
  private aisleOf(
    sectionId: number,
    { hallwayId, description, image }: HallwayBySection,
  ): Observable<PromotionAisle> {
    // The space keeps pairs apart: section 1 with aisle 23 and section 12 with aisle 3 would
    // otherwise both give '123'.
    const key = `${sectionId} ${hallwayId}`;
    // The order matters. `tap` stands before `startWith`, so that only fetched pictures are
    // stored, and an error ends the stream quietly, because it would otherwise fail the whole
    // block of aisles. The aisle's own image is used only while the list of pictures is empty, so
    // remembered pictures take precedence over it.
    return this.sections.getImagesByGroup(sectionId, hallwayId).pipe(
      map(addresses),
      tap((pictures) => this.pictures.set(key, pictures)),
      catchError(() => EMPTY),
      startWith(this.pictures.get(key) ?? []),
      map((pictures) => ({
        code: String(hallwayId),
        name: description,
        pictures: pictures.length === 0 && image ? [image] : pictures,
        isAll: hallwayId === 0,
      })),
    );
  }
}
