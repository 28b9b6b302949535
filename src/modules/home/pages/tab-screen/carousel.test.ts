import { beforeEach, expect, it } from 'vitest';
import { CarruselImageMapper } from '@/modules/catalogue/model/carrusel-image';
import { openScreen, setUpApp } from '@/testing/app';
import { withoutTimeAndLayout } from '@/testing/layout';
import { Carousel } from './carousel';

withoutTimeAndLayout();
beforeEach(() => setUpApp());

it('names each picture after its description, or "Ver promoción" where that is a file name or missing', async () => {
  const rows = ['Todo para la cocina', 'banner_verano_2.jpg', null].map((descripcion) => ({ descripcion }));
  const pictures = CarruselImageMapper.convertResponseListToModelList(rows);
  const { element } = await openScreen(Carousel, { pictures });
  const names = [...element.querySelectorAll('button')].map((button) => button.ariaLabel);
  expect(names).toEqual(['Todo para la cocina', 'Ver promoción', 'Ver promoción']);
});
