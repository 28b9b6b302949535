import { computed, inject, Injectable, Signal, signal } from '@angular/core';
import { AppConfig } from '@/config/config';
import { Product } from '@/modules/catalogue/model/product';
import { VariantOption } from '@/modules/product/model/variants';
import { Analytics } from '@/platform/analytics/analytics';
import { FacebookAnalytics } from '@/platform/analytics/facebook-analytics';
import { codeKey } from '@/util/wire';
import { ProductRecord, VariantSet } from './product-record';
import { ProductSource } from './product-source';

/** The products that the customer has opened one inside the other; the last one is shown. */
@Injectable()
export class ProductHistory {
  private readonly source = inject(ProductSource);
  private readonly analytics = inject(Analytics);
  private readonly facebook = inject(FacebookAnalytics);

  private readonly opened = signal<readonly ProductRecord[]>([]);
  readonly shown = computed(() => this.opened().at(-1));
  /** Set by the screen. */
  isScreenShown: Signal<boolean> = signal(false);

  /** Whether the customer is looking at this product right now. */
  isInFront(record: ProductRecord): boolean {
    return this.isScreenShown() && record === this.shown();
  }

  /** A product that was opened here before is shown as it was left. */
  open(code: string, preview: Partial<Product>): void {
    const isSame = (earlier?: ProductRecord) => earlier?.key === codeKey(code);
    if (isSame(this.shown())) return;
    const record = this.opened().find(isSame) ?? new VariantSet(this.source, code, preview).opened;
    this.opened.update((records) => [...records, record]);
    void this.load(record);
  }

  /** A variant takes the place of the product shown. */
  choose(option: VariantOption, attribute: string): void {
    const shown = this.shown();
    if (!shown) return;
    const variant = shown.variantSet.variant(option, shown.product().description);
    shown.variantSet.chosen.update((attributes) => [...attributes, attribute]);
    if (variant === shown) return;
    variant.comeFrom(shown);
    this.opened.update((records) => [...records.slice(0, -1), variant]);
    void this.load(variant);
  }

  /** Shows the product from which this one was opened; false when there is none. */
  back(): boolean {
    if (this.opened().length < 2) return false;
    this.opened.update((records) => records.slice(0, -1));
    void this.shown()?.refresh();
    return true;
  }

  /** Reads prices and stock again; those of the other products once they are shown. It is no new visit. */
  async refresh(): Promise<void> {
    for (const { variantSet } of this.opened()) variantSet.outdate();
    const shown = this.shown();
    await shown?.refresh();
    if (shown?.current.state() === 'failed') throw new Error('The product could not be read again');
  }

  private async load(record: ProductRecord): Promise<void> {
    const isNew = record.gallery.state() === 'waiting';
    await record.load();
    const product = record.current.value();
    if (!isNew || !product || product.external === AppConfig.app.defaultYES) return;
    const name = `${product.productCode} - ${product.description}`;
    this.analytics.trackEvent('Producto', `Ver: ${name}`, name, 0);
    this.facebook.logProduct('fb_mobile_content_view', product);
  }
}
