import { expect, it } from 'vitest';
import { variantGroups } from './variants';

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
  const [group, ...others] = variantGroups(groups, [{ attributeId: '5', attribute: 'Color' }], '2');
  expect(others).toEqual([]);
  expect(
    group?.options.map(
      ({ productCode, label, image, active }) => `${active ? '*' : ''}${productCode} ${label} ${image}`,
    ),
  ).toEqual(shown);
});
