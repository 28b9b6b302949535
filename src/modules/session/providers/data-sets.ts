/*
 * Builds the lists of the session that are stored on the phone. Each exported token yields one
 * object that answers with the stored list, or loads it when it is missing, empty or asked for
 * anew. The exports describe their list as a `Source`, which `dataSet` turns into a
 * `StoredDataSet` provided in root. A load waits for the service class, asks it with the session,
 * drops blank rows, dresses the others and stores them. Reloads are numbered, so that a late
 * response does not replace a newer list.
 */
import { inject, InjectionToken, Injector, Type } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { defer, from, map, Observable, of, switchMap, throwError } from 'rxjs';
import { AppConfig } from '@/config/config';
import { HomeSectionService } from '@/modules/home/providers/home-section-service';
import { ProductCategoryService } from '@/modules/products/providers/product-category-service';
import { ProductService } from '@/modules/products/providers/product-service';
import { Card } from '@/modules/profile/model/card';
import { SessionDataSet } from '@/modules/session/model/session-data-set';
import { StringUtils } from '@/util/string-utils';
import { SessionService } from './session-service';

/** One list of the session. It lives on the phone only, under the data set's id. */
class StoredDataSet<T> implements SessionDataSet<T> {
  /**
   * Number of the latest reload. It only grows, and each reload compares its own number with
   * `outdated`.
   */
  private asked = 0;
  /** Reloads up to this number are no longer stored: a newer list has come, or the session has ended. */
  private outdated = 0;

  constructor(
    private readonly session: SessionService,
    private readonly id: string,
    private readonly load: () => Observable<T[]>,
  ) {}

  getId(): string {
    return this.id;
  }

  /**
   * A stored empty list counts as missing: a customer without rows causes a load at each call,
   * even without `reload`.
   */
  getDataSet(reload: boolean): Observable<T[]> {
    if (reload) return this.reload();
    return this.session
      .getItem<T[]>(this.id)
      .pipe(switchMap((list) => (Array.isArray(list) && list.length > 0 ? of(list) : this.reload())));
  }

  clearDataSet(): void {
    // This covers the reloads still running. With three started, `outdated` becomes 3, so none of
    // them can put the list back after the removal; the fourth is stored again.
    this.outdated = this.asked;
    this.session.removeItem(this.id).subscribe({ error: () => undefined });
  }

  private reload(): Observable<T[]> {
    // The number is taken on subscription, so a second subscription to the same observable counts
    // as a reload of its own.
    return defer(() => {
      const turn = ++this.asked;
      return this.load().pipe(
        switchMap((list) => {
          // When reload 2 answers before reload 1, `outdated` is already 2. The caller of reload 1
          // still gets its list, but it is not stored.
          if (turn <= this.outdated) return of(list);
          this.outdated = turn;
          return this.session.storeItem(this.id, list).pipe(map(() => list));
        }),
      );
    });
  }
}

interface Source<S, T> {
  id: string;
  /** Fetched with the first load, so that no start waits for the code of addresses and cards. */
  service: () => Promise<Type<S>>;
  ask: (service: S, session: SessionService) => Observable<T[]>;
  /** Whether a row holds anything: the shop may say "nothing" with a blank one. */
  isFilled: (row: T) => boolean;
  /** What is added to each row before it is stored; called where services can be injected. */
  dressing?: () => (row: T) => T;
}

function dataSet<S, T extends object>(source: Source<S, T>): InjectionToken<SessionDataSet<T>> {
  return new InjectionToken(source.id, {
    providedIn: 'root',
    factory: () => {
      const injector = inject(Injector);
      const session = inject(SessionService);
      // `inject` works only while the factory runs, and loads come later. So the dressing gets its
      // services here, once.
      const dress = source.dressing?.() ?? ((row: T) => row);
      // Blank rows must go before the dressing: a blank card would otherwise gain a mask and a
      // description, and pass `hasAnyValue`.
      const load = () =>
        from(source.service()).pipe(
          switchMap((service) => source.ask(injector.get(service), session)),
          map((rows) => rows.filter(source.isFilled).map(dress)),
        );
      return new StoredDataSet(session, source.id, load);
    },
  });
}

const hasAnyValue = (row: object) => Object.values(row).some(StringUtils.isNotEmpty);

const addresses = () => import('@/modules/profile/providers/address-service').then((m) => m.AddressService);
const cards = () => import('@/modules/profile/providers/card-service').then((m) => m.CardService);
const wishLists = () =>
  import('@/modules/products/providers/wish-list-service').then((m) => m.WishListService);
/** The home needs these at every start. */
const categories = async () => ProductCategoryService;
/**
 * The async function only wraps a class imported above in the promise that `Source` asks for.
 */
const products = async () => ProductService;
const sections = async () => HomeSectionService;

export const DeliveryAddressSessionDataSetService = dataSet({
  id: AppConfig.session.DELIVERY_ADDRESS,
  service: addresses,
  ask: (service, session) => service.getShippingAddress(session.toModel()),
  isFilled: hasAnyValue,
});

export const PaymentOptionSessionDataSetService = dataSet({
  id: AppConfig.session.PAYMENT_OPTION,
  service: cards,
  ask: (service, session) => service.getCards(session.toModel()),
  isFilled: hasAnyValue,
  dressing: () => {
    const texts = inject(TranslateService);
    // What `face` returns wins over the card's own fields. The texts are stored with the card, so
    // they stay in the language of the load until the next reload.
    return (card: Card) => ({ ...card, ...face(card, (name) => texts.instant(`paymentMethod.${name}`)) });
  },
});

export const ProductCategorySessionDataSetService = dataSet({
  id: AppConfig.session.PRODUCT_CATEGORY,
  service: categories,
  ask: (service, session) => service.getCategories(session.toModel()),
  isFilled: (category) => StringUtils.isNotEmpty(category.code),
});

export const ProductUserCategorySessionDataSetService = dataSet({
  id: AppConfig.session.USER_PRODUCT_CATEGORY,
  service: categories,
  ask: (service, session) => service.getUserCategories(session.toModel()),
  isFilled: (category) => StringUtils.isNotEmpty(category.code),
});

export const WishlistSessionDataSetService = dataSet({
  id: AppConfig.session.WISH_LIST,
  service: wishLists,
  // Without a user id this fails before any request. Nothing is stored then, and the error reaches
  // the caller of `getDataSet`.
  ask: (service, session) => {
    const userId = session.getPrincipal()?.userId;
    return userId
      ? service.getWhishList({ userId, token: session.getToken(), pageId: 1, pageRows: 100 })
      : throwError(() => new Error('Wish lists need a signed-in customer'));
  },
  isFilled: (wishList) => StringUtils.isNotEmpty(wishList.wishListId),
});

export const ProductAttributeSessionDataSetService = dataSet({
  id: AppConfig.session.PRODUCT_ATTRIBUTES,
  service: products,
  ask: (service, session) => service.getAttributes(session.toModel()),
  isFilled: (attribute) => StringUtils.isNotEmpty(attribute.attributeId),
});

export const HomeSectionSessionDataSetService = dataSet({
  id: AppConfig.session.HOME_SECTIONS,
  service: sections,
  ask: (service, session) => service.getSections(session.toModel()),
  isFilled: (section) => StringUtils.isNotEmpty(section.sectionId),
});

/** How a payment option shows in a list. */
function face(card: Card, text: (name: string) => string): Partial<Card> {
  // The three names must match exactly. Any other issuer, also a missing one, is shown as a card.
  switch (card.issuer) {
    case 'cash':
      return { cardNumberMask: text('cash'), description: text('cashLabel') };
    case 'installment':
      // Without a `description` here, the card keeps its own.
      return { cardNumberMask: card.cardName };
    case 'sinpe':
      return { cardNumberMask: text('sinpe'), description: text('sinpeLabel') };
    default: {
      // "Mastercard Gold" contains "master" and gets the mastercard logo. An issuer with neither
      // name adds no `logo`, so a logo the card already has stays.
      const brand = ['visa', 'master'].find((name) => card.issuer?.toLowerCase().includes(name));
      return {
        cardNumberMask: `XXXX-XXXX-XXXX-${card.cardNumber}`,
        description: text('creditCard'),
        ...(brand && { logo: `assets/images/payment/${brand === 'visa' ? 'visa' : 'mastercard'}-logo.png` }),
      };
    }
  }
}
