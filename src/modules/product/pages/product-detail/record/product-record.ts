import { computed, signal } from '@angular/core';
import { Observable, takeUntil, tap } from 'rxjs';
import { AppConfig } from '@/config/config';
import { Product } from '@/modules/catalogue/model/product';
import { VideoItem } from '@/modules/product/model/gallery';
import {
  closestVariants,
  groupsAfterChoice,
  VariantGroup,
  VariantOption,
} from '@/modules/product/model/variants';
import { codeKey } from '@/util/wire';
import { ProductCarousel } from './product-carousel';
import { ProductSource } from './product-source';
import { Section } from './section';

const { defaultYES: yes } = AppConfig.app;

/**
 * All that the screen shows of one product. Every response is written into the record that requested it, so
 * that a late one changes no other product.
 */
export class ProductRecord {
  readonly key: string;
  /** The shop's own record, with the current prices; null when it does not have the product any more. */
  readonly current = new Section(() =>
    this.source.product(this.code).pipe(
      tap((product) => product && this.known.set(product)),
      takeUntil(this.source.closed),
    ),
  );
  private readonly isGone = computed(() => this.current.value() === null);
  /** The opener's preview, until the shop's record has arrived. What is gone has no price any more. */
  readonly product = computed<Partial<Product>>(() => {
    const { description, image } = this.known();
    return this.isGone() ? { description, image } : this.known();
  });
  private readonly known = signal<Partial<Product>>({});

  readonly gallery = new Section(() =>
    this.source.gallery(this.code, this.product().external).pipe(takeUntil(this.source.closed)),
  );
  readonly groups = new Section(() =>
    this.source.variants(this.code).pipe(
      tap((groups) => this.variantSet.prepare(groups, this.product().description)),
      takeUntil(this.source.closed),
    ),
  );
  readonly attributes = this.section((product) => this.source.attributes(product));
  readonly information = this.section((product) => this.source.information(product));
  readonly makerContent = this.section((product) => this.source.makerContent(product));
  readonly reasons = this.section(() => this.source.reasons());
  readonly lenders = this.section((product) => this.source.lenders(product));

  /** Units of the product that were put into the cart from here. */
  readonly unitsInCart = signal(0);
  /** While its distributor is asked, which may take long, only "Agregar al carrito" waits. */
  readonly isStockAwaited = signal(false);

  /** The scroll position when another product was opened from here. */
  scrollTop = 0;

  private readonly sections = computed<Pick<Section<unknown>, 'load' | 'state'>[]>(() => {
    const product = this.current.value();
    // Without `external` in the opener's preview, it is unknown which request has the pictures. The gallery then waits
    // for the shop's record.
    if (!product) return [this.current, this.groups, ...(this.known().external ? [this.gallery] : [])];
    return [
      this.groups,
      this.reasons,
      this.gallery,
      this.attributes,
      this.information,
      this.variantSet.related.products,
      this.variantSet.similar.products,
      product.external === yes ? this.makerContent : this.variantSet.reviews,
      ...(product.isInstallmentAvailable === yes ? [this.lenders] : []),
    ];
  });

  /**
   * Whether a retry shows at the end of the page: a section has failed, and none is loading that could still move the
   * retry. The purchase card and the installments block (`lenders`) have retries of their own.
   */
  readonly failed = computed(() => {
    if (['gone', 'failed'].includes(this.purchaseState())) return false;
    const states = this.sections().flatMap((section) => (section === this.lenders ? [] : [section.state()]));
    return states.includes('failed') && states.every((state) => ['ready', 'failed'].includes(state));
  });

  /**
   * Whether the shop's record, the videos or the variants are still awaited. Videos and variants stand above "Agregar
   * al carrito", and would push it down if they came later.
   */
  private readonly isChoiceAwaited = computed(
    () => this.current.value() === undefined || this.gallery.isAwaited() || this.groups.isAwaited(),
  );
  /**
   * The state of the purchase card. Late videos do not block it. Late variants do, as the customer could buy the wrong
   * variant.
   */
  readonly purchaseState = computed(() => {
    if (this.isGone()) return 'gone';
    if (!this.current.value() && this.current.state() === 'failed') return 'failed';
    if (this.isChoiceAwaited()) return 'loading';
    // `groups` need not have loaded if the product has no variants, or is in every group that shows.
    const { variants } = this.choice();
    const isSettled = variants.length
      ? variants.every(({ outdated }) => !outdated)
      : this.product().isGroup !== yes;
    return isSettled ? 'ready' : this.groups.state();
  });

  /**
   * The videos and variants to show. Until those of this product have loaded, those of the variant shown before stay.
   */
  readonly choice = computed(() => ({
    videos:
      (!this.isChoiceAwaited() && !this.gallery.isLate() && this.gallery.value()?.videos) ||
      this.earlierChoice().videos,
    variants: closestVariants(this.listedGroups(), this.variantSet.chosen()),
  }));
  private readonly listedGroups = computed(
    () => (!this.isChoiceAwaited() && this.groups.value()) || this.earlierChoice().groups,
  );
  private readonly earlierChoice = signal<{ videos: VideoItem[]; groups: VariantGroup[] }>({
    videos: [],
    groups: [],
  });

  readonly isInformationAwaited = computed(
    () =>
      this.isChoiceAwaited() ||
      [this.reasons, this.attributes, ...(this.product().external === yes ? [this.makerContent] : [])].some(
        ({ isAwaited }) => isAwaited(),
      ),
  );

  readonly isInformationLate = computed(() => this.attributes.isLate() || this.makerContent.isLate());

  constructor(
    private readonly source: ProductSource,
    readonly variantSet: VariantSet,
    readonly code: string,
    preview: Partial<Product>,
  ) {
    this.key = codeKey(code);
    this.known.set(preview);
  }

  /** The customer has chosen it among the variants of another. */
  comeFrom(other: ProductRecord): void {
    const { videos } = other.choice();
    this.earlierChoice.set({ videos, groups: groupsAfterChoice(other.listedGroups(), this.key) });
  }

  /**
   * Loads what is missing or has failed: first the shop's record together with the sections that do not need it, then
   * the other sections.
   */
  load(): Promise<void> {
    const refreshing = this.refresh();
    this.start('waiting', 'failed');
    return refreshing;
  }

  /** Reads the shop's record if it is outdated or missing. Nothing that shows makes way for it. */
  async refresh(): Promise<void> {
    const reading = this.current.state() === 'ready' ? undefined : this.current.load();
    const groups = this.groups.value();
    if (groups) this.variantSet.prepare(groups, this.product().description);
    await reading;
    this.start('waiting');
  }

  private start(...missing: string[]): void {
    for (const section of this.sections()) if (missing.includes(section.state())) void section.load();
  }

  private section<T>(request: (product: Product) => Observable<T>): Section<T> {
    return new Section(() => {
      const product = this.current.value();
      if (!product) throw new Error('The product comes first');
      return request(product).pipe(takeUntil(this.source.closed));
    });
  }
}

/** A product that was opened, with its variants. They share its reviews and the lists that lead on from it. */
export class VariantSet {
  readonly related = new ProductCarousel((page) => this.source.related(this.opened.code, page));
  readonly similar = new ProductCarousel((page) => this.source.similar(this.opened.code, page));
  readonly reviews = new Section(() =>
    this.source.reviews(this.opened.code).pipe(takeUntil(this.source.closed)),
  );

  /** The attributes in which the customer has chosen a variant, the last one at the end. */
  readonly chosen = signal<readonly string[]>([]);

  readonly opened: ProductRecord;
  private readonly records = new Map<string, ProductRecord>();

  constructor(
    private readonly source: ProductSource,
    code: string,
    preview: Partial<Product>,
  ) {
    this.opened = this.add(code, preview);
  }

  variant({ productCode, key, label, image }: VariantOption, description?: string): ProductRecord {
    return this.records.get(key) ?? this.add(productCode, { description, groupLabel: label, image });
  }

  /** The shop's records of the variants are fetched ahead, so that a choice shows at once. */
  prepare(groups: readonly VariantGroup[], description?: string): void {
    for (const option of closestVariants(groups, this.chosen()).flatMap(({ options }) => options)) {
      const { current } = this.variant(option, description);
      if (current.state() === 'waiting') void current.load();
    }
  }

  /** Has the shop's records read again, each when it shows or is prepared next. What is known stays until then. */
  outdate(): void {
    for (const { current } of this.records.values())
      if (current.state() !== 'loading') current.state.set('waiting');
  }

  private add(code: string, preview: Partial<Product>): ProductRecord {
    const record = new ProductRecord(this.source, this, code, preview);
    this.records.set(record.key, record);
    return record;
  }
}
