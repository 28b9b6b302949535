import { describe, expect, it } from 'vitest';
import { ProductAttributeDetail } from '@/modules/products/model/product-attribute';
import {
  InstallmentMethod,
  InstallmentQuotaOption,
} from '@/modules/orders/providers/installment-payment-provider';
import { ProductMedia } from '@/modules/products/model/product-media';
import { informationGroups } from './attributes';
import { galleryOf } from './gallery';
import { longestPlan, withPlans } from './lenders';
import { makerPart } from './maker-content';
import { variantGroups } from './variants';

const series = 'https://shop/rararuzararodururari/7_1_600.jpg';

describe('gallery', () => {
  it.each<[Partial<ProductMedia>, string[]]>([
    [{ image: series, imageQty: 3 }, [1, 2, 3].map((n) => series.replace('_1_', `_${n}_`))],
    [{ image: series, imageQty: 1 }, [series]],
    [{ image: 'a.jpg;b.jpg;', imageQty: 1 }, ['a.jpg', 'b.jpg']],
    [{ image: 'a.jpg', imageQty: 0, gif: 'b.gif', gifQty: 1 }, ['b.gif']],
    [{ image: null, imageQty: 2 }, []],
  ])('reads the pictures of %o', (media, addresses) => {
    expect(galleryOf(media as ProductMedia).pictures.map(({ url }) => url)).toEqual(addresses);
  });

  it('shows a small first picture only until the large one is there', () => {
    const media = { image: 'thumbnails/1.jpg;large/1.jpg;large/2.jpg', imageQty: 3 } as ProductMedia;
    expect(galleryOf(media).pictures).toEqual([
      { type: 'image', url: 'large/1.jpg', preview: 'thumbnails/1.jpg' },
      { type: 'image', url: 'large/2.jpg' },
    ]);
  });

  it('reads the videos', () => {
    const { videos } = galleryOf({ video: 'abc, d&f,' } as ProductMedia);
    expect(videos.map(({ url }) => new URL(url).searchParams.get('v'))).toEqual(['abc', 'd&f']);
  });
});

it.each([
  ['|1|rojo|r.jpg|2|azul|a.jpg', ['1 rojo r.jpg', '*2 Azul a.jpg']],
  ['|1|azul||2|azul||3|azul||', ['*2 Azul ']],
  ['|1|rojo||1|azul||3|gris', ['1 rojo ', '1 azul ']],
  ['| |rojo||2|azul|a.jpg|', ['*2 Azul a.jpg']],
  [null, []],
])('reads the variants of %s', (productList, shown) => {
  const groups = [
    { attributeId: '5', productList, groupLabel: 'Azul' },
    { attributeId: '6', productList, groupLabel: 'unnamed' },
  ];
  const [group, ...others] = variantGroups(groups, [{ attributeId: '5', attribute: 'Color' }], '2');
  expect(others).toEqual([]);
  expect(
    group.options.map(
      ({ productCode, label, image, active }) => `${active ? '*' : ''}${productCode} ${label} ${image}`,
    ),
  ).toEqual(shown);
});

it('writes one text of information as a sentence and several as a list', () => {
  const row = (attributeId: number, characteristicDescription: string) =>
    ({
      attributeId,
      attributeDescription: 'x',
      characteristicDescription,
    }) as unknown as ProductAttributeDetail;
  const groups = informationGroups([row(161, 'Uno'), row(162, 'Dos.'), row(161, 'Tres.')]);
  expect(groups.map(({ details }) => details.map((detail) => detail.characteristicDescription))).toEqual([
    ['<ul><li>Uno.</li></ul>', '<ul><li>Tres.</li></ul>'],
    ['Dos.'],
  ]);
});

it('names the longest plan of all lenders, the single payment left out', () => {
  const lender = (...plans: [id: number | string, months: number | string | null][]) =>
    withPlans(
      {} as InstallmentMethod,
      plans.map(([id_det_config, cuota]) => ({ id_det_config, cuota }) as InstallmentQuotaOption),
    );
  expect(longestPlan([lender([1, 3], [2, 12]), lender([0, 36], [3, '24'], [4, 'x'], [5, null])])).toBe('24');
  expect(lender([0, 1]).hasValidDetails).toBe(false);
  expect(lender(['', '']).hasValidDetails).toBe(false);
  expect(longestPlan([lender([0, 1])])).toBe('Valor no disponible');
});

it.each([
  [
    { Mpn: 'M1', Brand: { Description: 'Sol' }, InStock: 0 },
    { part: 'M1', brand: 'Sol' },
  ],
  [{ data: { INSTOCK: 2, MPN: 'M1', BRAND: 'Sol' } }, { part: 'M1', brand: 'Sol' }],
  [{ data: { INSTOCK: 0, MPN: 'M1', BRAND: 'Sol' } }, null],
  [{ status: 0, error: 'offline' }, null],
  [null, null],
])('finds the maker in %o', (record, maker) => expect(makerPart(record)).toEqual(maker));
