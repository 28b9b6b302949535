import { expect, it } from 'vitest';
import { ProductMedia } from '@/modules/catalogue/model/product-media';
import { galleryOf } from './gallery';

const series = 'https://shop/rararuzararodururari/7_1_600.jpg';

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
