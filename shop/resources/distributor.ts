import { type Product, products } from '../catalogue';
import { type Resources, Refusal, get, post } from '../resource';
import type { World } from '../world';

const SERVICE = '/corporate/pirel/global/v1';

interface Line {
  sku: string;
  provider: string;
  quantity: number;
}

/** Products that are sold from a distributor's own stock. */
export const distributor: Resources = {
  // Half of the distributors answer in a form of their own.
  [`${SERVICE}/getProductData`]: get(['sku', 'provider'], ({ query, world }) => {
    const product = productOf(query);
    const units = unitsOf(product, world);
    const [barcode, part] = [`74410${product.code}`, partNumber(product)];
    return Number(product.provider) % 2 === 0
      ? { GTIN: barcode, Mpn: part, InStock: units, Brand: { Description: product.brand } }
      : { status: 'success', data: { GTIN: barcode, MPN: part, INSTOCK: units, BRAND: product.brand } };
  }),

  [`${SERVICE}/getOCStock`]: post(['data'], ({ body, world }) => ({
    status: 'success',
    data: linesIn(body.data).map((line) => {
      const units = unitsOf(productOf(line), world);
      return { sku: line.sku, provider: line.provider, InStock: units, overRange: line.quantity > units };
    }),
  })),

  [`${SERVICE}/placeOrder`]: post(['data', 'order'], ({ body, world }) => {
    if (!world.orders.some(({ id }) => id === Number(body.order)))
      throw new Refusal(404, `there is no order "${String(body.order)}"`);
    const lines = linesIn(body.data);
    if (lines.some((line) => line.quantity > unitsOf(productOf(line), world))) return { status: 'error' };
    for (const line of lines) {
      const { code } = productOf(line);
      world.distributed.set(code, (world.distributed.get(code) ?? 0) + line.quantity);
    }
    return { status: 'success' };
  }),
};

/** By this number the makers' content is found. */
export const partNumber = ({ brand, code }: Product): string => `${brand.slice(0, 3).toUpperCase()}-${code}`;

const unitsOf = ({ code, stock }: Product, { distributed }: World): number =>
  Math.max(0, stock - (distributed.get(code) ?? 0));

function productOf({ sku, provider }: Pick<Line, 'sku' | 'provider'>): Product {
  const product = products.find((one) => one.externalSku === sku && one.provider === provider);
  if (!product) throw new Refusal(404, `the distributor "${provider}" sells no "${sku}"`);
  return product;
}

function linesIn(data: unknown): Line[] {
  const lines = Array.isArray(data) ? (data as Partial<Record<keyof Line | 'amount', unknown>>[]) : [];
  if (lines.length === 0) throw new Refusal(400, '"data" holds no lines');
  return lines.map(({ sku, provider, quantity, amount }) => {
    if (!(Number(quantity) > 0 && Number(amount) > 0))
      throw new Refusal(400, `the line of "${String(sku)}" has no quantity or no amount`);
    return { sku: String(sku), provider: String(provider), quantity: Number(quantity) };
  });
}
