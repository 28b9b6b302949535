/*
 * Answers the aisles of the supermarket, their sections, pictures and products. The aisles are
 * computed once from the catalogue; each product request first finds its aisle, then its sections
 * within that aisle, and pages the products found. One builder, `sectionProducts`, serves both the
 * requests for a single section and the one for a list, which differ in how they read the section
 * codes.
 */
import { type Family, categories, listed } from '../catalogue';
import { type Resources, Refusal, get } from '../resource';
import { picturesOf } from './home-sections';
import { productPage } from './product-page';

const AISLE_KEYS = ['token', 'id_usuario', 'id_pasillo'] as const;

const aisles = categories.filter(({ supermarket }) => supermarket).flatMap(({ families }) => families);

/** `codesIn` reads the sections that a request names. */
const sectionProducts = (codesIn: (value: string) => string[]) =>
  get([...AISLE_KEYS, 'id_seccion', 'seccion', 'pagina', 'registros'], (context) => {
    const { id_pasillo, id_seccion, seccion } = context.query;
    // The request carries the section twice, and both values must be equal text, also when they
    // hold a list.
    if (seccion !== id_seccion) throw new Refusal(400, 'id_seccion and seccion differ');
    const { subfamilies } = aisleNamed(id_pasillo);
    // Products follow the order of the codes in the request, and a single unknown code refuses the
    // whole request with 404.
    const found = codesIn(seccion).flatMap((code) => {
      const section = subfamilies.find((subfamily) => subfamily.code === code);
      if (!section) throw new Refusal(404, `there is no section "${code}" in this aisle`);
      return listed.filter(({ subfamily }) => subfamily === section);
    });
    return productPage(found, context);
  });

/**
 * The value is taken whole as one code, so a comma in it is not a separator.
 */
const oneSection = sectionProducts((code) => [code]);

/** Its aisles are the families of the supermarket's categories, and their sections the subfamilies. */
export const supermarket: Resources = {
  ConsultaPasillos: get(['token', 'id_usuario'], () =>
    aisles.map(({ code, name }, index) => ({
      id_pasillo: code,
      nombre: name,
      visible: 'S',
      orden: index + 1,
    })),
  ),

  ConsultaImagenesXPasillo: get(AISLE_KEYS, ({ query }) => picturesOf(aisleNamed(query.id_pasillo))),

  ConsultaSecXPasillo: get(AISLE_KEYS, ({ query }) =>
    aisleNamed(query.id_pasillo).subfamilies.map(({ code, name }, index) => ({
      id_seccion: code,
      nombre: name,
      visible: 'S',
      orden: index + 1,
    })),
  ),

  ConsultaArtsXPasilloPag: oneSection,
  ConsultaArtsXSecXPas: oneSection,

  ConsultaArtsXSeccionPag: sectionProducts((list) => {
    // "A,B," splits into "A", "B" and an empty piece, which the slice removes. Without the final
    // comma the slice would drop a real code, hence the refusal; an empty list is refused too.
    if (!list.endsWith(',')) throw new Refusal(400, 'each section of a list is followed by ","');
    return list.split(',').slice(0, -1);
  }),
};

/**
 * Aisle codes are compared exactly, and an unknown one ends the request with 404, so callers can
 * use the result without a check.
 */
function aisleNamed(code: string): Family {
  const aisle = aisles.find((family) => family.code === code);
  if (!aisle) throw new Refusal(404, `there is no aisle "${code}"`);
  return aisle;
}
