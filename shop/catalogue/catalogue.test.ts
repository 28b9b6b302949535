/*
 * Checks the finished catalogue as the shop sees it: its products, their prices, the search, the
 * pictures and the banners. Most tests walk over whole lists and state a rule that new data must
 * keep, while a few pin single product codes or search words. Nothing is set up or changed between
 * tests, so they can run in any order.
 */
import { expect, test } from 'vitest';

import { drawPoster } from '../pictures/poster';
import { drawProduct } from '../pictures/product';
import { search } from './search';
import { type Product, banners, categories, pricesOf, productByCode, products, seasons, toCents } from '.';

test('codes and names are unique', () => {
  for (const field of ['code', 'name'] as const)
    expect(new Set(products.map((product) => product[field])).size).toBe(products.length);
});

test('what is paid is the net price and its tax', () => {
  for (const product of products) {
    const { price, net, tax, listPrice } = pricesOf(product);
    expect(toCents(net + tax)).toBe(price);
    // Three digits allow a difference below 0.0005, which leaves room for amounts held to the
    // cent: a rate of 1 percent passes from just above 0.0095 to just below 0.0105.
    expect(tax / net).toBeCloseTo(product.taxPercent / 100, 3);
    expect(price < listPrice).toBe(product.discount > 0);
  }
});

test('the members of a group differ in the values that group them', () => {
  for (const { variants } of products) {
    // The values of a member are joined into one text, so two members with the same values shrink
    // the set. A product without variants yields an empty list and passes with 0 on both sides.
    const values =
      variants?.members.map(({ differences }) => differences.map(({ value }) => value).join()) ?? [];
    expect(new Set(values).size).toBe(values.length);
  }
});

test('both sizes of a phone have the same attributes, among them the network that its name tells', () => {
  // Storage and bar code are left out because they differ between the two sizes. The order of the
  // remaining attributes counts too.
  const [small, large] = ['0100004', '0100022'].map((code) =>
    productByCode(code)?.attributes.filter(({ name }) => !/^(Almacenamiento|Código de barras)$/.test(name)),
  );
  expect(large).toEqual(small);
  // This also catches wrong codes: if neither product existed, both sides above would be undefined
  // and equal.
  expect(small).toContainEqual(expect.objectContaining({ name: 'Red', value: '5G' }));
});

test('the products to try in the README are what it says', () => {
  expect(productByCode('0100032')?.zeroInterest).toBe(true);
  expect(productByCode('1700001')?.zeroInterest).toBe(false);
  expect(productByCode('0100047')?.stock).toBe(2);
  expect(productByCode('0100129')?.stock).toBe(0);
  expect(productByCode('0100170')?.limit).toBe(2);
  expect(productByCode('0100028')?.externalSku).toBeDefined();
});

test('the name of a department finds all that lies in it, before anything else', () => {
  const departmentsOf = ({ category, family, subfamily }: Product) => [category, family, subfamily];
  // The set and includes compare departments by identity, so products of one department must share
  // the same object.
  for (const department of new Set(products.flatMap(departmentsOf))) {
    const inside = products.filter((product) => departmentsOf(product).includes(department));
    // For a department of 9 products, the first 9 results must be exactly those 9, in whatever
    // order. Two separate departments with the same name could not both pass.
    const first = search(department.name).slice(0, inside.length);
    expect(
      inside.filter((product) => !first.includes(product)).map(({ name }) => name),
      department.name,
    ).toEqual([]);
  }
});

test('within a department, the products whose own name has the words come first', () => {
  expect(search('vitamina c')[0]?.name).toMatch(/^Vitamina C/);
});

test.each([
  ['juguete', 'Juguetes'],
  ['jugu', 'Juguetes'],
  ['ropa', 'Ropa y calzado'],
  ['herramientas Ferrotico', 'Ferretería y jardín'],
  ['muebles de oficina', 'Hogar y muebles'],
])('the first products found with "%s" lie in "%s"', (text, category) => {
  const first = search(text).slice(0, 6);
  // Fewer than six results fail as well, since the expected list has six entries.
  expect(first.map((product) => product.category.name)).toEqual(Array(6).fill(category));
});

// There is no expect here: the test fails when a drawing throws.
test('everything can be drawn', () => {
  for (const product of products) drawProduct(product, 1);
  for (const { icon, colour } of [...categories, ...seasons]) drawPoster({ icons: [icon], colour });
  for (const { picture } of banners) drawPoster(picture);
});

test('banners lead to what there is', () => {
  for (const { target } of banners) {
    // One and the same product must meet all the fields given. A field that is not set excludes
    // nothing, so the target {} is met by the first product.
    const found = products.some(
      ({ brand, category, family, subfamily }) =>
        (!target.brand || brand === target.brand) &&
        (!target.category || category.code === target.category) &&
        (!target.family || family.code === target.family) &&
        (!target.subfamily || subfamily.code === target.subfamily),
    );
    expect(found, JSON.stringify(target)).toBe(true);
  }
});
