/*
 * Checks calculate and calculatePartialOrder against worked amounts. A small builder makes lines
 * with a product attached, and a table compares subtotal, tax, discount and total, in that order.
 * Two more tests cover the flag for untaxed products and the split by months.
 */
import { expect, it } from 'vitest';
import { Product } from '@/modules/catalogue/model/product';
import { PurchaseOrderDetail } from './purchase-order-detail';
import { calculate, calculatePartialOrder, TotalsInput } from './totals';

/**
 * The tax stands on the line as well as on the product, because calculate sums the line's and
 * reads the product's only for hasExcentProducts. As `rest` is spread last, it can replace either.
 */
const line = (product: Partial<Product>, rest: PurchaseOrderDetail = {}): PurchaseOrderDetail => ({
  quantity: 1,
  tax: product.tax,
  relatedProduct: { availableUnits: 5, ...product } as Product,
  ...rest,
});

const plain = line({ priceWithNoTax: 1000, tax: 130 });
const reduced = { ...plain, discount: 100 };
const soldOut = line({ priceWithNoTax: 500, tax: 65, availableUnits: 0 });
const freight = { amountWithNoTax: 2212, tax: 288 };

// Unrounded parts: 100.4 + 0.4 = 100.8 gives 101, although the parts show as 100 and 0. Delivery
// of -5 is held at 0 in the subtotal, yet its tax still counts: 130 + 5 = 135.
it.each<[string, TotalsInput, number[]]>([
  ['nothing', { lines: [] }, [0, 0, 0, 0]],
  [
    "today's price with the stored tax",
    { lines: [{ ...plain, price: 1, quantity: 3, tax: 300 }] },
    [3000, 300, 0, 3300],
  ],
  ['a total from unrounded parts', { lines: [line({ priceWithNoTax: 100.4, tax: 0.4 })] }, [100, 0, 0, 101]],
  ['a half upwards', { lines: [line({ priceWithNoTax: 2.5 })] }, [3, 0, 0, 3]],
  ['a code that is worth more than the goods', { lines: [plain], orderDiscount: 5000 }, [1000, 130, 5000, 0]],
  ['no sold-out line', { lines: [plain, soldOut] }, [1000, 130, 0, 1130]],
  [
    'a sold-out line once its units are reserved',
    { lines: [plain, soldOut], reserved: true },
    [1500, 195, 0, 1695],
  ],
  ['a line without its product', { lines: [{ quantity: 2, price: 1000, tax: 260 }] }, [2000, 260, 0, 2260]],
  ['both kinds of discount', { lines: [reduced], orderDiscount: 50, issuer: 'Visa' }, [1000, 130, 150, 980]],
  ['installments', { lines: [reduced], orderDiscount: 50, issuer: 'Installment' }, [1000, 130, 100, 1030]],
  ['delivery', { lines: [plain], freight }, [3212, 418, 0, 3630]],
  [
    'delivery that is all tax',
    { lines: [plain], freight: { amountWithNoTax: -5, tax: 5 } },
    [1000, 135, 0, 1135],
  ],
])('adds up %s', (_, purchase, [subtotal, tax, discount, total]) => {
  expect(calculate(purchase)).toMatchObject({ subtotal, tax, discount, total });
});

it('tells of a product without tax only when it counts', () => {
  const hasExempt = (availableUnits: number) =>
    calculate({ lines: [plain, line({ priceWithNoTax: 1, tax: 0, availableUnits })] }).hasExcentProducts;
  expect([hasExempt(1), hasExempt(0)]).toEqual([true, false]);
});

it("charges a group no order's discount, and delivery only when it is paid at once", () => {
  const purchase = { lines: [reduced], freight, orderDiscount: 50 };
  // Paid at once: 1000 + 2212 + 130 + 288 - 100 = 3530. In 3 months delivery drops out: 1000 + 130
  // - 100 = 1030. The 50 is in neither, since calculatePartialOrder does not pass it on.
  expect([0, 3].map((months) => calculatePartialOrder(purchase, months).total)).toEqual([3530, 1030]);
});
