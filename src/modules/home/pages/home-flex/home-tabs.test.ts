import { describe, expect, it } from 'vitest';
import { HomeSection } from '@/modules/catalogue/model/home-section';
import { tabsOf } from './home-tabs';

const section = (changes: Partial<HomeSection>): HomeSection => ({
  sectionId: 1,
  sectionName: 'Inicio',
  order: 1,
  color: null,
  visible: 'S',
  type: 'OTROS',
  template: 'N',
  templateType: null,
  ...changes,
});

const tabs = (...sections: Partial<HomeSection>[]) => tabsOf(sections.map(section));

describe('the tabs of the home', () => {
  it('stand in the order of the shop, those of one rank as they came', () => {
    const orders = [3, 1, null, 1].map((order, sectionId) => ({ order, sectionId }) as HomeSection);
    expect(tabs(...orders).map(({ params }) => params.section.sectionId)).toEqual([2, 1, 3, 0]);
  });

  it.each<[string | undefined, Partial<HomeSection>]>([
    ['HomeCategoriesPage', { type: 'CATEGORÍAS' }],
    ['HomeCategoriesPage', { type: 'CATEGORIAS' }],
    [undefined, { type: 'Categorias' }],
    [undefined, { type: ' ' }],
    [undefined, { visible: 's' }],
    ['HomePromosPage', { type: 'PROMOCIONES', templateType: 'CATEGORIAS' }],
    ['HomePromosTemplatePage', { template: 'S', templateType: 'PROMOCIONES' }],
    ['HomeCategoriesTemplatePage', { template: 'S', templateType: 'CATEGORIAS' }],
    ['HomeSeasonalPage', { template: 'S', templateType: 'TEMPORADAS' }],
    [undefined, { template: 'S', type: 'PROMOCIONES' }],
  ])('show %s for %o', (screen, changes) => {
    expect(tabs(changes)[0]?.screen).toBe(screen);
  });

  it.each([
    ['2471A3', '#2471A3'],
    ['  ', '#002856'],
    [null, '#002856'],
    ['red;background:url(//x)', '#002856'],
  ])('take the colour %s as %s', (color, shown) => {
    expect(tabs({ color })[0]?.color).toBe(shown);
  });
});
