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

  it.each<[string, string | undefined, Partial<HomeSection>]>([
    ['the categories for the type "CATEGORÍAS"', 'HomeCategoriesPage', { type: 'CATEGORÍAS' }],
    ['the categories for the type "CATEGORIAS"', 'HomeCategoriesPage', { type: 'CATEGORIAS' }],
    ['nothing for the type "Categorias"', undefined, { type: 'Categorias' }],
    ['nothing for a blank type', undefined, { type: ' ' }],
    ['nothing for a section whose flag "visible" is a small "s"', undefined, { visible: 's' }],
    [
      'the promotions for the type "PROMOCIONES", whatever the template type',
      'HomePromosPage',
      { type: 'PROMOCIONES', templateType: 'CATEGORIAS' },
    ],
    [
      'the promotions for the template type "PROMOCIONES"',
      'HomePromosTemplatePage',
      { template: 'S', templateType: 'PROMOCIONES' },
    ],
    [
      'the categories for the template type "CATEGORIAS"',
      'HomeCategoriesTemplatePage',
      { template: 'S', templateType: 'CATEGORIAS' },
    ],
    [
      'the seasons for the template type "TEMPORADAS"',
      'HomeSeasonalPage',
      { template: 'S', templateType: 'TEMPORADAS' },
    ],
    ['nothing for a template without a template type', undefined, { template: 'S', type: 'PROMOCIONES' }],
  ])('show %s', (_, screen, changes) => {
    expect(tabs(changes)[0]?.screen).toBe(screen);
  });

  it.each([
    ['2471A3', '#2471A3'],
    ['  ', '#002856'],
    [null, '#002856'],
    ['red;background:url(//x)', '#002856'],
  ])('take the colour %o as %s', (color, shown) => {
    expect(tabs({ color })[0]?.color).toBe(shown);
  });
});
