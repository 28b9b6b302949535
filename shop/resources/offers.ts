import { productLists } from '../catalogue';
import { offers as known } from '../catalogue/data/offers';
import { posterPicture } from '../pictures';
import { type Resources, Refusal, get } from '../resource';
import { NOTICE_KEYS } from './notices';
import { productPage } from './product-page';
import { accepted, productRows } from './rows';

/** What the shop offers its customers, and the products behind each offer. */
export const offers: Resources = {
  Ofertas: get(['token', 'id_oferta', 'id_usuario'], ({ customer, query }) =>
    known
      .filter(({ id }) => query.id_oferta === '' || id === Number(query.id_oferta))
      .map(({ id, title, text, picture }) => ({
        id_oferta: id,
        titulo: title,
        // The shop's editor wraps some texts.
        descripcion: id % 2 === 0 ? JSON.stringify(text) : text,
        imagen: posterPicture(picture),
        leida: customer.read.has(id) ? 'S' : 'N',
      })),
  ),

  ArtsXOferta: get(['token', 'id_oferta', 'id_usuario', 'pagina'], (context) => {
    const products = productLists[offerNamed(context.query.id_oferta).list] ?? [];
    // Without a page, the first few that stand under the offer.
    return context.query.pagina === ''
      ? productRows(products.slice(0, 12), context)
      : productPage(products, context);
  }),

  MarcaLeidaOferta: get(NOTICE_KEYS, ({ customer, query }) => {
    customer.read.add(offerNamed(query.id_oferta).id);
    return [accepted];
  }),
};

function offerNamed(id: string) {
  const offer = known.find((offer) => offer.id === Number(id));
  if (!offer) throw new Refusal(404, `there is no offer "${id}"`);
  return offer;
}
