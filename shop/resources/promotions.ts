import { type Product, listed } from '../catalogue';
import { type Resources, Refusal, get } from '../resource';
import { productPage } from './product-page';
import { PRODUCT_KEYS } from './rows';

/** By type, as the home titles them. */
export const promotionTitles = [
  { type: 1, title: 'Últimas horas' },
  { type: 2, title: 'Oferta del día' },
  { type: 3, title: 'Todas las promociones' },
];

const promoted = get(PRODUCT_KEYS, (context) =>
  productPage(onPromotion(listed, context.query.tipo), context),
);

export const promotions: Resources = {
  ConsultaTipoPromociones: get(['token', 'id_usuario'], () =>
    promotionTitles.map(({ type, title }) => ({ tipo_promo: type, descripcion: title })),
  ),
  ConsultaPromociones: promoted,
  ConsultaPromocionesIni: promoted,
};

/** Those of one type, the shortest promotions first. */
export function onPromotion(products: readonly Product[], type: string): Product[] {
  if (!promotionTitles.some((known) => String(known.type) === type))
    throw new Refusal(400, `there is no promotion type "${type}"`);
  return products
    .filter(({ promotion }) => String(promotion?.type) === type)
    .sort((a, b) => (a.promotion?.hours ?? 0) - (b.promotion?.hours ?? 0));
}
