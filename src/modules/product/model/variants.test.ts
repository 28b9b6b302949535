import { expect, it } from 'vitest';
import { closestVariants, variantGroups } from './variants';

it.each([
  ['|1|rojo|r.jpg|2|azul|a.jpg', ['1 rojo r.jpg', '*2 Azul a.jpg']],
  ['|1|azul||2|azul||3|azul||', ['*2 Azul ']],
  ['|1|rojo||1|azul||3|gris', ['1 rojo ', '1 azul ']],
  ['| |rojo||2|azul|a.jpg|', ['*2 Azul a.jpg']],
  ['|01|rojo||02|azul|', ['01 rojo ', '*02 Azul ']],
  [null, []],
])('reads the variants of %s', (productList, shown) => {
  const groups = [
    { attributeId: '5', productList, groupLabel: 'Azul' },
    { attributeId: '6', productList, groupLabel: 'unnamed' },
  ];
  const [group, ...others] = closestVariants(
    variantGroups(groups, [{ attributeId: '5', attribute: 'Color' }], '2'),
    [],
  );
  expect(others).toEqual([]);
  expect(
    group?.options.map(
      ({ productCode, label, image, active }) => `${active ? '*' : ''}${productCode} ${label} ${image}`,
    ),
  ).toEqual(shown);
});

it.each([
  ['two attributes', ['rojo/S', 'rojo/M', 'azul/S', 'azul/M']],
  ['labels that differ in capitals and blanks', ['Rojo/S', 'rojo /m', 'AZUL/s ', ' azul/M', 'azul/L']],
  ['three attributes', ['a/S/1', 'a/S/2', 'a/M/1', 'a/M/2', 'b/S/1', 'b/S/2', 'b/M/1', 'b/M/2']],
  ['combinations that do not exist', ['a/S/1', 'a/M/2', 'b/S/2', 'b/M/1', 'b/M/3']],
])('leads from each product to each other one, whatever is chosen first: %s', (_, products) => {
  const valuesOf = (product: string) => product.split('/').map((value) => value.trim().toLowerCase());
  const names = ['Color', 'Talla', 'Memoria'].slice(0, valuesOf(products[0] ?? '').length);
  const attributes = names.map((attribute) => ({ attributeId: attribute, attribute }));
  const groups = names.map((attributeId, at) => ({
    attributeId,
    productList: products.map((product) => `|${product}|${product.split('/')[at]}|`).join(''),
    groupLabel: null,
  }));

  for (const order of [names, names.toReversed(), [...names.slice(1), 'Color']])
    for (const start of products)
      for (const goal of products) {
        let shown = start;
        order.forEach((attribute, taps) => {
          const shownGroups = closestVariants(variantGroups(groups, attributes, shown), order.slice(0, taps));
          const { options = [] } = shownGroups.find((group) => group.attribute === attribute) ?? {};
          const wanted = valuesOf(goal)[names.indexOf(attribute)];
          const found = options.filter(({ label }) => valuesOf(label)[0] === wanted);
          expect(found).toHaveLength(1);
          shown = found[0]?.productCode ?? '';
        });
        expect(shown, `from ${start}, ${order.join(', ')}`).toBe(goal);
      }
});
