import { type Banner, banners, sections } from '../catalogue';
import { posterPicture } from '../pictures';
import { type Resources, get } from '../resource';

export const home: Resources = {
  ConsultaSecciones: get(['token'], () =>
    sections.map(({ id, name, colour, kind, template, hidden }, index) => ({
      id_seccion: id,
      seccion: name,
      orden_mostrar: index + 1,
      color: colour,
      visible: hidden ? 'N' : 'S',
      tipo: kind ?? 'PLANTILLA',
      plantilla: template ? 'S' : 'N',
      tipo_plantilla: template ?? null,
    })),
  ),

  CARRUSELPRINCIPAL: get(['token', 'id_usuario'], () => banners.map(bannerRow)),
};

export function bannerRow({ id, picture, target }: Banner) {
  return {
    id_imagen: id,
    descripcion: picture.headline ?? '',
    imagen: posterPicture(picture),
    multimedio: 'imagen',
    articulo: target.product ?? null,
    id_categoria: target.category ?? null,
    id_familia: target.family ?? null,
    id_subfamilia: target.subfamily ?? null,
    lista_articulos: target.list ?? null,
    marca: target.brand ?? null,
    proveedor: target.provider ?? null,
  };
}
