/*
 * Serves the tree of categories, families and subfamilies, the product pages for any part of it,
 * and the customer's preferred categories. Codes are resolved by `categoryNamed`, which refuses
 * unknown ones, while product requests filter `listed` and pass the result to `productPage`.
 * Preferences are codes kept in `interests` on the account: reading them works for guests,
 * changing them needs a signed-in customer. The catalogue's list is imported as `known` because
 * the table exported here is itself called `categories`.
 */
import { type Category, type Product, categories as known, listed } from '../catalogue';
import { posterPicture } from '../pictures';
import { type Resources, Refusal, get } from '../resource';
import { productPage } from './product-page';
import { PRODUCT_KEYS, orBlank } from './rows';

const CATEGORY_KEYS = ['id_usuario', 'token', 'id_categoria'] as const;

const FAMILY_KEYS = [
  'id_usuario',
  'token',
  'categoria',
  'familia',
  'subfamilia',
  'pagina',
  'registros',
] as const;

/**
 * Must stand above `categories`, which reads this constant while it is being built. An unknown
 * category gives an empty page here, not a 404.
 */
const inCategory = get(PRODUCT_KEYS, (context) =>
  productPage(
    listed.filter(({ category }) => category.code === context.query.categoria),
    context,
  ),
);

const inFamily = get(FAMILY_KEYS, (context) => productPage(productsIn(context.query), context));

export const categories: Resources = {
  Categorias: get(['token'], () =>
    known.map((category) => ({ ...categoryRow(category), imagen: categoryPicture(category) })),
  ),

  Familias: get(['token', 'id_categoria'], ({ query }) =>
    categoryNamed(query.id_categoria).families.map(({ code, name, subfamilies }, index) => ({
      id_familia: code,
      descripcion: name,
      nombre: name,
      orden_pasillo: index + 1,
      pasillo_visible: 'S',
      tercer_nivel: subfamilies.length > 1 ? 'S' : 'N',
    })),
  ),

  SubFamilias: get(['token', 'id_categoria', 'id_familia'], ({ query }) => {
    const { families } = categoryNamed(query.id_categoria);
    // Searches within the given category only, so a family code from another category is refused.
    const family = families.find(({ code }) => code === query.id_familia);
    if (!family) throw new Refusal(404, `there is no family "${query.id_familia}" in this category`);
    return family.subfamilies.map(({ code, name }) => ({ id_subfamilia: code, descripcion: name }));
  }),

  CategoriasPreferidas: get(CATEGORY_KEYS, ({ visitor }) =>
    orBlank(known.filter(({ code }) => visitor?.interests.has(code)).map(categoryRow), [
      'id_categoria',
      'descripcion',
    ]),
  ),

  AgregarCategoria: get(CATEGORY_KEYS, ({ customer, query }) => {
    const category = categoryNamed(query.id_categoria);
    // The code is checked before the account changes, so `interests` holds codes of existing
    // categories only as far as this request is concerned.
    customer.interests.add(category.code);
    return [categoryRow(category)];
  }),

  EliminarCategoria: get(CATEGORY_KEYS, ({ customer, query }) => {
    const category = categoryNamed(query.id_categoria);
    // Removing a category that was not preferred changes nothing and gets the same answer.
    customer.interests.delete(category.code);
    return [categoryRow(category)];
  }),

  ConsultaArtsXCategoria: inCategory,
  ConsultaArtsXCategoriaIni: inCategory,

  ConsultaArtsXCF: inFamily,
  ConsultaArtsXCFS: inFamily,

  // Listed by aisle: here the category is the aisle, and its families are the sections.
  ConsultaArtsXCFPag: get(FAMILY_KEYS, (context) =>
    productPage(productsIn(context.query), context, ({ category, family }) => ({
      pasillo: category.code,
      seccion: family.code,
      descripcion_pasillo: family.name,
    })),
  ),
};

/** Any of the three codes may be missing, and there may be several families, a "," after each. */
function productsIn(codes: { categoria: string; familia: string; subfamilia: string }): Product[] {
  // The "," after each code leaves an empty piece at the end: "12,15," splits into "12", "15" and
  // "", and the filter drops the last. An empty text gives no families at all.
  const families = codes.familia.split(',').filter((code) => code !== '');
  // Without this check a request with three blank codes would pass every test below and return the
  // whole catalogue.
  if (!codes.categoria && families.length === 0 && !codes.subfamilia)
    throw new Refusal(400, 'names no category, family or subfamily');
  // A blank code does not narrow the result; the given ones must all match, with any one of the
  // families being enough. Category "3" with families "12,15," yields products of category 3 in
  // family 12 or 15.
  return listed.filter(
    ({ category, family, subfamily }) =>
      (!codes.categoria || category.code === codes.categoria) &&
      (families.length === 0 || families.includes(family.code)) &&
      (!codes.subfamilia || subfamily.code === codes.subfamilia),
  );
}

const categoryRow = ({ code, name }: Category) => ({ id_categoria: code, descripcion: name });

const categoryPicture = ({ icon, colour }: Category): string =>
  posterPicture({ icons: [icon], colour, width: 400, height: 400 });

function categoryNamed(code: string): Category {
  const category = known.find((category) => category.code === code);
  if (!category) throw new Refusal(404, `there is no category "${code}"`);
  return category;
}
