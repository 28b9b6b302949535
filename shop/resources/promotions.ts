/*
 * Answers the requests about promotions: their types, the aisles that hold some, the pictures of
 * an aisle and the pages of promoted products. The lists by type pass through `onPromotion`, which
 * checks the type and sorts by hours left, while the lists by aisle pass through `inAisle`, which
 * keeps the order of the catalogue. Either way `productPage` makes the answer from the products it
 * is handed and the request's context.
 */
import { type Product, categories, listed } from '../catalogue';
import { posterPicture } from '../pictures';
import { type Resources, Refusal, get } from '../resource';
import { productPage } from './product-page';
import { PRODUCT_KEYS, orBlank } from './rows';

/** In requests, this type stands for the promotions of all types. */
const EVERY_TYPE = 3;

/** By type, as the home titles them. */
export const promotionTitles = [
  { type: 1, title: 'Últimas horas' },
  { type: 2, title: 'Oferta del día' },
  { type: EVERY_TYPE, title: 'Todas las promociones' },
];

/**
 * One handler for two resources. An unknown `tipo` ends in the 400 of `onPromotion` before a page
 * is made.
 */
const promoted = get(PRODUCT_KEYS, (context) =>
  productPage(onPromotion(listed, context.query.tipo), context),
);

/** The tile that stands among the aisles for all promotions. */
export const allPromotionsPicture = posterPicture({
  headline: 'Ver todas',
  icons: [],
  colour: '#ed2f51',
  width: 600,
  height: 600,
});

const ALL = '0000';

/** An aisle of promotions is a category that has some. */
const inAisle = (code: string) =>
  listed.filter(({ category, promotion }) => promotion && category.code === code);

export const promotions: Resources = {
  ConsultaTipoPromociones: get(['token', 'id_usuario'], () =>
    promotionTitles.map(({ type, title }) => ({ tipo_promo: type, descripcion: title })),
  ),
  ConsultaPromociones: promoted,
  ConsultaPromocionesIni: promoted,

  ConsultaPasillosPromo: get(['token', 'id_usuario'], () =>
    [{ code: ALL, name: 'Todas las promociones' }, ...categories].map(({ code, name }, index) => ({
      id_pasillopromo: code,
      nombre: name,
      visible: code === ALL || inAisle(code).length > 0 ? 'S' : 'N',
      orden: index + 1,
    })),
  ),

  ConsultaImagXPasilloPromo: get(['token', 'id_usuario', 'id_pasillo'], ({ query }) => {
    // Answered first, because this aisle has one fixed tile and takes no picture from its
    // products.
    if (query.id_pasillo === ALL) return [{ id_imagen: 1, url: allPromotionsPicture }];
    // At most three, numbered from 1. An aisle with nothing on promotion gives an empty list,
    // which `orBlank` turns into one row of blank fields.
    const pictures = inAisle(query.id_pasillo)
      .slice(0, 3)
      .map(({ picture }, index) => ({
        id_imagen: index + 1,
        url: posterPicture({ icons: [picture.icon], colour: picture.ground, width: 600, height: 400 }),
      }));
    return orBlank(pictures, ['id_imagen', 'url']);
  }),

  ConsultaArtsXPasPromo: get(['token', 'id_usuario', 'id_pasillopromo', 'pagina', 'registros'], (context) =>
    productPage(inAisle(context.query.id_pasillopromo), context),
  ),
};

/** Those of one type, the shortest promotions first and those without an end last. */
export function onPromotion(products: readonly Product[], type: string): Product[] {
  // Compared as text, so "" and "03" are refused, although `Number` would read the latter as 3.
  if (!promotionTitles.some((known) => String(known.type) === type))
    throw new Refusal(400, `there is no promotion type "${type}"`);
  const wanted = Number(type);
  // `filter` makes a new array, so the sorting leaves the order of the catalogue's own list alone.
  // Type 1 keeps only promotions of type 1; type 3 keeps whatever has a promotion.
  return products
    .filter(({ promotion }) => promotion && (wanted === EVERY_TYPE || wanted === promotion.type))
    .sort((a, b) => hoursOf(a) - hoursOf(b));
}

/**
 * A finite number and not `Infinity`: two promotions without an end then differ by 0 and keep
 * their order, where `Infinity - Infinity` would give the sort NaN.
 */
const hoursOf = ({ promotion }: Product): number => promotion?.hours ?? Number.MAX_VALUE;
