import { type Family, type Product, categories, listed, sections } from '../catalogue';
import { assortment } from '../catalogue/assortment';
import { posterPicture } from '../pictures';
import { type Resources, Refusal, get } from '../resource';
import { productPage } from './product-page';
import { allPromotionsPicture, onPromotion, promotionTitles } from './promotions';
import { orBlank } from './rows';

const AISLE_KEYS = ['id_usuario', 'token', 'id_seccion', 'id_pasillo'] as const;

/** The tile that stands among the aisles for all promotions of the section. */
const ALL_PROMOTIONS = {
  id_pasillo: 0,
  descripcion: 'Todas las promociones',
  imagen: allPromotionsPicture,
};

/** What a tab of the home shows of its own section; its aisles are the families of its categories. */
export const homeSections: Resources = {
  ConsultaArtsXSec: get(['id_usuario', 'token', 'id_seccion', 'pagina', 'registros'], (context) =>
    productPage(productsOf(context.query.id_seccion), context),
  ),

  ConsultaTipoSeccion: get(['token', 'id_seccion', 'id_usuario'], ({ query }) =>
    orBlank(
      promotionTitles
        .filter(({ type }) => onPromotion(productsOf(query.id_seccion), String(type)).length > 0)
        .map(({ type, title }) => ({ tipo_seccion: type, descripcion: title })),
      ['tipo_seccion', 'descripcion'],
    ),
  ),

  ConsultaArtsSecTipo: get(
    ['token', 'id_seccion', 'id_usuario', 'tipo_seccion', 'pagina', 'registros'],
    (context) =>
      productPage(onPromotion(productsOf(context.query.id_seccion), context.query.tipo_seccion), context),
  ),

  ConsultaPasillosSeccion: get(['id_usuario', 'token', 'id_seccion'], ({ query }) => {
    const aisles = aislesOf(query.id_seccion).map((family) => ({
      id_pasillo: Number(family.code),
      descripcion: family.name,
      imagen: picturesOf(family)[0]?.url,
    }));
    return orBlank(aisles.length > 0 ? [ALL_PROMOTIONS, ...aisles] : [], Object.keys(ALL_PROMOTIONS));
  }),

  ConsultaImagXPasilloSeccion: get(AISLE_KEYS, ({ query }) =>
    query.id_pasillo === String(ALL_PROMOTIONS.id_pasillo)
      ? [{ id_imagen: 'promociones', url: ALL_PROMOTIONS.imagen }]
      : orBlank(aislesOf(query.id_seccion, query.id_pasillo).flatMap(picturesOf), ['id_imagen', 'url']),
  ),

  ConsultaSeccionPasillo: get(['id_usuario', 'token', 'id_seccion', 'seccion', 'id_pasillo'], ({ query }) => {
    if (query.seccion !== query.id_seccion) throw new Refusal(400, 'id_seccion and seccion differ');
    const tabs = aislesOf(query.id_seccion, query.id_pasillo).flatMap((family) =>
      family.subfamilies.map(({ code, name }, index) => ({
        id_seccion: Number(query.id_seccion),
        id_pasillo: Number(family.code),
        id_pestana: Number(code),
        descripcion: name,
        imagen: picturesOf(family)[index]?.url,
      })),
    );
    return orBlank(tabs, ['id_seccion', 'id_pasillo', 'id_pestana', 'descripcion', 'imagen']);
  }),

  ConsultaArtsXPasSeccion: get([...AISLE_KEYS, 'id_pestana', 'pagina', 'registros'], (context) => {
    const { id_seccion: section, id_pasillo: aisle, id_pestana: tabs } = context.query;
    const [family] = aislesOf(section, aisle);
    const found = listed.filter(
      (product) => product.family === family && tabs.split(',').includes(product.subfamily.code),
    );
    return productPage(found, context, ({ family, subfamily }) => ({
      id_pasillo: Number(family.code),
      id_pestana: Number(subfamily.code),
    }));
  }),
};

const categoriesOf = (section: string): readonly string[] =>
  sections.find(({ id }) => id === Number(section))?.categories ?? [];

const productsOf = (section: string): Product[] =>
  assortment.filter(({ category }) => categoriesOf(section).includes(category.code));

const aislesOf = (section: string, aisle?: string): Family[] =>
  categories
    .filter(({ code }) => categoriesOf(section).includes(code))
    .flatMap(({ families }) => families)
    .filter(({ code }) => aisle === undefined || code === aisle);

/** One for each subfamily: the first thing that it sells, on the colour of its category. */
export const picturesOf = ({ subfamilies }: Family) =>
  subfamilies.flatMap(({ code }) => {
    const product = listed.find(({ subfamily }) => subfamily.code === code);
    if (!product) return [];
    const { icon, ground } = product.picture;
    return {
      id_imagen: code,
      url: posterPicture({ icons: [icon], colour: ground, width: 600, height: 400 }),
    };
  });
