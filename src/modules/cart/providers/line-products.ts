import { inject, Injectable, Injector, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppConfig } from '@/config/config';
import { Product } from '@/modules/catalogue/model/product';
import { IntcomexService } from '@/modules/catalogue/providers/intcomex-service';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { withQuantity } from '@/modules/orders/model/line-amounts';
import { PurchaseOrderDetail } from '@/modules/orders/model/purchase-order-detail';
import { backAfterLong } from '@/platform/outdated';
import { until } from '@/util/until';
import { PATIENCE_MS } from '@/util/wait';
import { within } from '@/util/within';
import { OpenOrder } from './open-order';

const { defaultYES, defaultNO } = AppConfig.app;

type LineKey = PurchaseOrderDetail['key'];

/** By the lines' keys; null for a product that could not be read. */
export type ProductAnswers = ReadonlyMap<LineKey, Promise<Product | null>>;

/** Gives the cart's lines their current products: a cart may be weeks old, and prices and stock change. */
@Injectable({ providedIn: 'root' })
export class LineProducts {
  private readonly distributors = inject(IntcomexService);
  private readonly cart = inject(OpenOrder);
  private readonly injector = inject(Injector);
  private readonly products = inject(ProductService);

  /** The running requests for the stock of lines. Of several requests for one line, only the latest counts. */
  private readonly questions = signal<ReadonlyMap<LineKey, symbol>>(new Map());

  private limits: ReadonlyMap<LineKey, number> = new Map();

  constructor() {
    // After a long time in the background, the distributors may have more units again.
    backAfterLong().subscribe(() => this.limit(new Map()));
  }

  /** Requests the lines' products while the cart is still loading. `refresh` takes the result as `asked`. */
  ask(lines = this.cart.lines()): ProductAnswers {
    return new Map(lines.map((line) => [line.key, this.getProductForDetail(line).catch(() => null)]));
  }

  /**
   * Gives the lines their current products, with new prices and stock. This does not wait for the distributors: until
   * a distributor answers, its product counts with the stock last known, or as unlimited at first. `counted` waits for
   * the answers.
   */
  async refresh(lines = this.cart.lines(), asked?: ProductAnswers): Promise<void> {
    await this.attach(
      lines,
      (line) => asked?.get(line.key) ?? this.getProductForDetail(line),
      (line, product) => {
        const relatedProduct = this.withAssumedStock(product, line.relatedProduct);
        return withQuantity({ ...line, relatedProduct }, line.quantity ?? 0);
      },
    );
    for (const line of this.cart.lines())
      if (lines.some(({ key }) => key === line.key)) void this.count(line);
  }

  /**
   * Sets how many units the distributors would still sell of the lines that were short just before a payment. `count`
   * never exceeds these limits, because a distributor's product record may promise more.
   */
  limit(limits: ReadonlyMap<LineKey, number>): void {
    this.limits = limits;
  }

  /** Resolves once the distributors have told their stock of every line that is in the cart, or have failed to. */
  async counted(): Promise<void> {
    const isCounted = () => !this.cart.lines().some(({ key }) => this.questions().has(key));
    if (!isCounted()) await until(isCounted, this.injector);
  }

  /**
   * Gives the lines their current products during a checkout, where exactly the reserved units count as available.
   * Resolves to whether all products could be read.
   */
  refreshReserved(): Promise<boolean> {
    return this.attach(
      this.cart.lines(),
      (line) => this.getProductForDetail(line),
      (line, product) => {
        const availableUnits = line.quantity ?? 0;
        const isAvailable = availableUnits > 0 ? defaultYES : defaultNO;
        const relatedProduct = { ...product, availableUnits, isAvailable };
        const current = { ...line, availableUnits, relatedProduct };
        // At an unchanged price, the line keeps its tax: the shop may have calculated it with a code's discount.
        return hasNewPrice(product, line.relatedProduct) ? withQuantity(current, availableUnits) : current;
      },
    );
  }

  /**
   * Returns a distributor's product with the stock last known, or with unlimited stock if `former` has none: only the
   * distributor knows the real stock. Any other product is returned unchanged.
   */
  private withAssumedStock(product: Product, former?: Product | null): Product {
    return isDistributed(product)
      ? { ...product, availableUnits: former?.availableUnits ?? Infinity }
      : product;
  }

  /**
   * Returns a distributor's product with the stock that the distributor tells. Without an answer within ten seconds, the
   * stock is assumed as in `withAssumedStock`. Any other product is returned unchanged.
   */
  async withStock(product: Product): Promise<Product> {
    if (!isDistributed(product)) return product;
    const units = await within(PATIENCE_MS, this.unitsOf(product)).catch(() => null);
    return units === null ? this.withAssumedStock(product) : { ...product, availableUnits: units };
  }

  /** Resolves to what the distributor would sell, or to null if it does not say. */
  private async unitsOf(product: Product, key: LineKey = product.key): Promise<number | null> {
    const units = await firstValueFrom(this.distributors.getProductDataIntComex(product));
    return units === null ? null : Math.min(units, this.limits.get(key) ?? units);
  }

  /** Asks the distributor for the stock of the line's product. Without an answer, the product counts as sold out. */
  private async count({ key, relatedProduct }: PurchaseOrderDetail): Promise<void> {
    if (!relatedProduct || !isDistributed(relatedProduct)) return;
    const { orderId } = this.cart.order();
    const question = Symbol();
    this.questions.update((questions) => new Map(questions).set(key, question));
    const availableUnits = (await this.unitsOf(relatedProduct, key)) ?? 0;
    if (this.questions().get(key) !== question) return;
    this.questions.update((questions) => new Map([...questions].filter(([other]) => other !== key)));
    this.cart.updateLines(orderId, (lines) =>
      lines.map((line) =>
        line.key === key && line.relatedProduct
          ? { ...line, relatedProduct: { ...line.relatedProduct, availableUnits } }
          : line,
      ),
    );
  }

  private getProductForDetail({ productCode }: Pick<PurchaseOrderDetail, 'productCode'>): Promise<Product> {
    return firstValueFrom(this.products.getProduct(productCode ?? ''));
  }

  private async attach(
    wanted: readonly PurchaseOrderDetail[],
    read: (line: PurchaseOrderDetail) => Promise<Product | null>,
    join: (line: PurchaseOrderDetail, product: Product) => PurchaseOrderDetail,
  ): Promise<boolean> {
    const { orderId } = this.cart.order();
    const reads = wanted.map(async (line) => [line.key, await read(line).catch(() => null)] as const);
    const found = new Map(await Promise.all(reads));
    // The lines may have changed meanwhile.
    this.cart.updateLines(orderId, (lines) =>
      lines.map((line) => {
        const product = found.get(line.key);
        // A line whose product cannot be read keeps its amounts.
        return product ? join(line, product) : line;
      }),
    );
    return [...found.values()].every(Boolean);
  }
}

const isDistributed = ({ external }: Product): boolean => external === defaultYES;

const hasNewPrice = (product: Product, former?: Product | null): boolean =>
  !!former && (product.priceWithNoTax !== former.priceWithNoTax || product.tax !== former.tax);
