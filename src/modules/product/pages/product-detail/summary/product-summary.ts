/*
 * Gives the template the data of the record shown, and starts sharing, wishing and saving for
 * later. All three need the shop's own record, not the opener's preview, so they do nothing while
 * it is missing or when the product is gone. Their outcome is not awaited here.
 */
import { ChangeDetectionStrategy, Component, computed, inject, Injector, input } from '@angular/core';
import { Icon } from '@/components/icon/icon';
import { Price } from '@/components/price/price';
import { ProductSharing } from '@/modules/product/providers/product-sharing';
import { Hearts } from '@/modules/wish-lists/providers/hearts';
import { formatAmount } from '@/util/amount';
import { until } from '@/util/until';
import { InstallmentsBlock } from '../installments/installments-block';
import { ProductActions } from '../product-actions';
import { ProductHistory } from '../record/product-history';
import { ProductRecord } from '../record/product-record';

/** What the product is, what it costs, and what can be done with it besides buying it. */
@Component({
  selector: 'product-summary',
  imports: [Icon, InstallmentsBlock, Price],
  templateUrl: './product-summary.html',
  styleUrl: './product-summary.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductSummary {
  private readonly actions = inject(ProductActions);
  protected readonly hearts = inject(Hearts);
  private readonly history = inject(ProductHistory);
  private readonly injector = inject(Injector);
  private readonly sharing = inject(ProductSharing);

  readonly record = input.required<ProductRecord>();
  protected readonly product = computed(() => this.record().product());
  protected readonly current = computed(() => this.record().current.value());

  protected share(): void {
    const product = this.current();
    if (!product) return;
    // Held from the moment of the call, as the input can point to another variant before the
    // functions below run.
    const record = this.record();
    const { gallery } = record;
    // Handed over as a function, so that sharing can start before the gallery is there. The wait
    // ends when the gallery is ready, failed or late; without a value the list is empty.
    const pictures = async () => {
      await until(() => !gallery.isAwaited(), this.injector);
      return gallery.value()?.pictures.map(({ url }) => url) ?? [];
    };
    const isWanted = () => this.history.isInFront(record);
    const price = formatAmount(product.price, '');
    // `price` stands after the spread, so the formatted text replaces the product's own price.
    void this.sharing.performShare({ ...product, price, pictures, isWanted });
  }

  protected toggleWish(): void {
    const product = this.current();
    if (product) void this.actions.toggleWish(product, product.productCode);
  }

  protected saveForLater(): void {
    const product = this.current();
    if (product) void this.actions.saveForLater(this.record(), product);
  }
}
