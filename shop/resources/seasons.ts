/*
 * Lists the seasons of the catalogue, each with a poster made from its icon, colour and shape, and
 * pages through the listed products of one season. A `temporada` that names no season matches
 * nothing, so `productPage` then receives an empty list.
 */
import { listed, seasons as known } from '../catalogue';
import { posterPicture } from '../pictures';
import { type Resources, get } from '../resource';
import { productPage } from './product-page';

export const seasons: Resources = {
  ConsultaTemporadas: get(['token'], () =>
    known.map(({ id, name, description, icon, colour, shape }) => ({
      id_temporada: id,
      nombre: name,
      descripcion: description,
      imagen: posterPicture({ headline: description, icons: [icon], colour, ...shape }),
      multimedio: 'imagen',
    })),
  ),

  ConsultaArtsXTemporada: get(['id_usuario', 'token', 'temporada', 'pagina', 'registros'], (context) =>
    productPage(
      listed.filter(({ season }) => season?.id === Number(context.query.temporada)),
      context,
    ),
  ),
};
