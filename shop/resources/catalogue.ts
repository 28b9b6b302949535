/*
 * Serves the category list with drawn pictures, the visitor's preferred categories and the
 * attribute names, all mapped from the shared catalogue data to the field names on the wire.
 * Preferences are read through `visitor`, so a guest gets an empty list, where `customer` would
 * refuse the request.
 */
import { attributes, categories } from '../catalogue';
import { posterPicture } from '../pictures';
import { type Resources, get } from '../resource';

export const catalogue: Resources = {
  Categorias: get(['token'], () =>
    categories.map(({ code, name, icon, colour }) => ({
      id_categoria: code,
      descripcion: name,
      imagen: posterPicture({ icons: [icon], colour, width: 400, height: 400 }),
    })),
  ),

  CategoriasPreferidas: get(['id_usuario', 'token', 'id_categoria'], ({ visitor }) =>
    categories
      .filter(({ code }) => visitor?.interests.has(code))
      .map(({ code, name }) => ({ id_categoria: code, descripcion: name })),
  ),

  ConsultaAtributos: get(['token'], () =>
    attributes.map(({ id, name }) => ({ id_atributo: id, atributo: name })),
  ),
};
