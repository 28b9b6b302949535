/*
 * Answers what the product screen asks for: the product's row, attributes, information, pictures,
 * videos and variants, as well as related and similar products and an offer for the cart. Most
 * resources look the product up by the code in the request and reshape catalogue data. Lists of
 * other products go through the shared paging, so their rows look like those of any product list.
 * Asking for the information has a side effect: it puts the product in the visitor's history.
 */
import { type Product, attributes, listed, productByCode } from '../catalogue';
import { informationOf, reasons } from '../catalogue/data/information';
import { ANIMATED, posterPicture, productPicture, productPictures } from '../pictures';
import { videoIds } from '../pictures/video';
import { seeded, shuffle } from '../random';
import { type Resources, Refusal, get } from '../resource';
import { markViewed } from './product-history';
import { productPage } from './product-page';
import { groupsOf, productRow } from './product-row';
import { PRODUCT_KEYS, accepted, productNamed, productRows } from './rows';

const OF_PRODUCT = ['token', 'articulo'] as const;
const PAGE_OF_PRODUCT = ['id_usuario', 'token', 'articulo', 'pagina', 'registros'] as const;

/** The resources of the product screen. */
export const productDetail: Resources = {
  ConsultaArticuloswebv2: get(PRODUCT_KEYS, (context) => {
    // A code that finds nothing becomes an empty list, so it takes the same path as a list page
    // without products.
    const product = productByCode(context.query.articulo);
    return productRows(product ? [product] : [], context);
  }),

  ConsultaAtributos: get(['token'], () =>
    attributes.map(({ id, name }) => ({ id_atributo: id, atributo: name })),
  ),

  ConsultaDetalleAtributos: get(OF_PRODUCT, ({ query }) => {
    const { code, attributes } = productNamed(query.articulo);
    return attributes.map(({ id, name, value }) => attributeRow(code, id, name, value));
  }),

  // Only a screen that shows the product requests these, so this is where it counts as seen.
  ConsultaDetalleAtributosInfo: get(OF_PRODUCT, ({ query, visitor }) => {
    const product = productNamed(query.articulo);
    // Without a visitor there is no history to write to, and the information is returned all the
    // same.
    if (visitor) markViewed(visitor, product);
    // One attribute can have several texts, and each becomes a row of its own; the index keeps
    // their ids apart.
    return informationOf(product).flatMap(({ id, name, texts }) =>
      texts.map((text, index) => attributeRow(product.code, id, name, text, index)),
    );
  }),

  ConsultaIVG: get(OF_PRODUCT, ({ query }) => {
    const product = productNamed(query.articulo);
    const videos = videosOf(product);
    return [
      {
        articulo: product.code,
        // One picture stands for a numbered series, unless the supplier has handed in a list.
        imagen: Number(product.provider) % 3 === 0 ? pictureList(product) : productPicture(product),
        imagenes: product.picture.views,
        video: videos.join(', '),
        videos: videos.length,
        gif: product.badge ? productPicture(product, ANIMATED) : null,
        gifs: product.badge ? 1 : 0,
      },
    ];
  }),

  '/corporate/pirel/product/v1/getImagesProductsQuobi': get(['codigo'], ({ query }) =>
    productPictures(productNamed(query.codigo)),
  ),

  CriteriosAgrupa: get(['articulo'], ({ query }) => groupsOf(productNamed(query.articulo))),

  DetArtBanner: get([], () =>
    reasons.map(({ kind, picture }, index) => ({
      Orden: index + 1,
      Imagen: posterPicture(picture),
      Descripcion: kind,
    })),
  ),

  ConsultaRelacionados: get(PAGE_OF_PRODUCT, (context) => {
    const { family, subfamily } = productNamed(context.query.articulo);
    // Requiring another subfamily also keeps the product itself out of its related ones.
    const related = listed.filter((other) => other.family === family && other.subfamily !== subfamily);
    return productPage(related, context);
  }),

  ConsultaSimilares: get(PAGE_OF_PRODUCT, (context) => {
    const { subfamily, model } = productNamed(context.query.articulo);
    // Comparing models leaves out the product itself along with others of the same model, which
    // would otherwise fill the list with near copies.
    const similar = listed.filter((other) => other.subfamily === subfamily && other.model !== model);
    // The listing of similar products requests all of them at once, and names no page.
    context.query.pagina ||= '1';
    // The page must be filled in before this call, which refuses an empty one.
    return productPage(similar, context);
  }),

  AgregaNoDisponibles: get(
    ['id_usuario', 'token', 'articulo', 'cantidad_solicitada', 'cantidad_disponibles'],
    ({ query }) => {
      productNamed(query.articulo);
      // Asking for 3 with 1 available is accepted, while 2 with 2 is refused. Written as a
      // negation, it also refuses amounts that are no numbers, since any comparison with NaN is
      // false.
      if (!(Number(query.cantidad_solicitada) > Number(query.cantidad_disponibles)))
        throw new Refusal(400, 'as many units as were asked for are available');
      return [accepted];
    },
  ),

  // The offer above the cart: the first good one that is left.
  '/velmora/API/traecart_banner_quobi': get([], (context) =>
    listed
      .filter(
        (product) => product.discount >= 30 && !product.variants && context.world.unitsLeft(product) > 0,
      )
      .slice(0, 1)
      .map((product) => ({
        ...productRow(product, context),
        imagen: posterPicture({
          headline: `${product.discount} % de descuento`,
          text: product.name,
          icons: [product.picture.icon],
          colour: product.picture.ground,
          height: 360,
        }),
      })),
  ),
};

/**
 * The id of a value is built from the attribute's id and the position of the text: attribute 7
 * gives 70 for its first text and 71 for its second. Ids stay distinct for up to ten texts; an
 * eleventh would take the first id of attribute 8.
 */
const attributeRow = (product: string, id: number, name: string, value: string, index = 0) => ({
  articulo: product,
  id_atributo: id,
  atributo: name,
  id_caracteristica: id * 10 + index,
  caracteristica: value,
});

/** As suppliers hand them in: a small first picture, then all in full size. */
const pictureList = (product: Product): string =>
  [`/pictures/thumbnails/${product.code}_1_150.jpg`, ...productPictures(product).map(inGallery)].join(';');

/**
 * Replaces only the folder right before the file name: "/a/b/c.jpg" becomes "/a/gallery/c.jpg".
 */
const inGallery = (picture: string): string => picture.replace(/[^/]+(?=\/[^/]+$)/, 'gallery');

/**
 * The shuffle is seeded with the product code, tying the choice to the product. The remainder sets
 * the upper limit: code 1006 gives at most 2 videos, and a multiple of 4 gives none.
 */
const videosOf = (product: Product): string[] =>
  product.zeroInterest
    ? shuffle(seeded(product.code), videoIds(product)).slice(0, Number(product.code) % 4)
    : [];
