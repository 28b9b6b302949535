import { computed, signal } from '@angular/core';
import { Observable, takeUntil, tap } from 'rxjs';
import { AppConfig } from '@/config/config';
import { Product, withHeartOf } from '@/modules/catalogue/model/product';
import { ProductRecommendation } from '@/modules/catalogue/model/product-recommendation';
import { ProductCarousel } from './product-carousel';
import { ProductSource } from './product-source';
import { Section } from './section';
import { VariantGroup, VariantOption } from '@/modules/product/model/variants';

const { defaultYES: yes } = AppConfig.app;

/**
 * All that the screen shows of one product. Every response is written into the record that requested it, so
 * that a late one changes no other product.
 */
export class ProductRecord {
  /** The shop's own record, with the current prices. */
  readonly current = new Section(() => this.source.product(this.code).pipe(takeUntil(this.source.closed)));
  /** The opener's preview, until the shop's record has arrived. */
  readonly product = computed<Partial<Product>>(() => this.current.value() ?? this.preview);

  readonly gallery = this.section((product) => this.source.gallery(product));
  readonly groups = this.section((product) =>
    this.source.variants(product).pipe(tap((groups) => this.prepareVariants(groups))),
  );
  readonly attributes = this.section((product) => this.source.attributes(product));
  readonly information = this.section((product) => this.source.information(product));
  readonly makerContent = this.section((product) => this.source.makerContent(product));
  readonly reasons = this.section(() => this.source.reasons());
  readonly lenders = this.section((product) => this.source.lenders(product));

  // The variants of a product share these.
  readonly related: ProductCarousel;
  readonly similar: ProductCarousel;
  readonly reviews: Section<ProductRecommendation[]>;
  private readonly variants: Map<string, ProductRecord>;

  /** Units of the product that were put into the cart from here. */
  readonly unitsInCart = signal(0);

  /** The scroll position when another product was opened from here. */
  scrollTop = 0;

  private readonly sections = computed<Pick<Section<unknown>, 'load' | 'state'>[]>(() => {
    const product = this.current.value();
    if (!product) return [this.current];
    return [
      this.groups,
      this.reasons,
      this.gallery,
      this.attributes,
      this.information,
      this.related.products,
      this.similar.products,
      product.external === yes ? this.makerContent : this.reviews,
      ...(product.isInstallmentAvailable === yes ? [this.lenders] : []),
    ];
  });

  /** The installments block offers a retry of its own. */
  readonly failed = computed(() =>
    this.sections().some((section) => section !== this.lenders && section.state() === 'failed'),
  );

  constructor(
    private readonly source: ProductSource,
    readonly code: string,
    private readonly preview: Partial<Product>,
    sibling?: ProductRecord,
  ) {
    this.related = sibling?.related ?? new ProductCarousel((page) => source.related(code, page));
    this.similar = sibling?.similar ?? new ProductCarousel((page) => source.similar(code, page));
    this.reviews = sibling?.reviews ?? this.section((product) => source.reviews(product));
    this.variants = sibling?.variants ?? new Map();
    this.variants.set(code, this);
  }

  /** Loads what is missing: first the product, then all that belongs to it. */
  async load(): Promise<void> {
    if (!this.current.value()) await this.current.load();
    if (!this.current.value()) return;
    for (const section of this.sections()) {
      if (['waiting', 'failed'].includes(section.state())) void section.load();
    }
  }

  variant({ productCode }: VariantOption): ProductRecord {
    return this.variants.get(productCode) ?? this;
  }

  /** The heart of a product was pressed, here or on another screen. */
  markWish(changed: Product): void {
    const marked = withHeartOf(changed);
    for (const { current } of this.variants.values()) {
      current.value.update((product) => product && marked(product));
    }
    for (const { products } of [this.related, this.similar]) {
      products.value.update((list) => list?.map(marked));
    }
  }

  private section<T>(request: (product: Product) => Observable<T>): Section<T> {
    return new Section(() => {
      const product = this.current.value();
      if (!product) throw new Error('The product comes first');
      return request(product).pipe(takeUntil(this.source.closed));
    });
  }

  /** Their own records are fetched ahead, so that a choice shows at once. */
  private prepareVariants(groups: readonly VariantGroup[]): void {
    for (const { productCode, label, image } of groups.flatMap(({ options }) => options)) {
      if (this.variants.has(productCode)) continue;
      const preview = { description: this.product().description, groupLabel: label, image };
      void new ProductRecord(this.source, productCode, preview, this).current.load();
    }
  }
}
