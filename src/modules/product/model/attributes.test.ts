import { expect, it } from 'vitest';
import { ProductAttributeDetail } from '@/modules/catalogue/model/product-attribute';
import { informationGroups } from './attributes';

it('writes one text of information as a sentence and several as a list', () => {
  const row = (attributeId: number, characteristicDescription: string) =>
    ({
      attributeId,
      attributeDescription: 'x',
      characteristicDescription,
    }) as unknown as ProductAttributeDetail;
  const groups = informationGroups([
    row(161, 'Uno'),
    row(162, 'Dos.'),
    row(161, 'Tres.'),
    row(163, '<p>Cuatro.</p>\n'),
  ]);
  expect(groups.map(({ details }) => details.map((detail) => detail.characteristicDescription))).toEqual([
    ['<ul><li>Uno.</li></ul>', '<ul><li>Tres.</li></ul>'],
    ['Dos.'],
    ['<p>Cuatro.</p>'],
  ]);
});
