/*
 * Lists the reviews of a product and takes new ones. Those written by customers live in
 * `world.reviews`, the latest first, and come before those that the catalogue carries, which are
 * brought into the same shape at each request. Both resources look the article up with
 * `productNamed`, so an unknown code ends in its 404.
 */
import type { Product } from '../catalogue';
import { DAY, OPENED } from '../clock';
import { posterPicture } from '../pictures';
import { pick, seeded } from '../random';
import { type Resources, Refusal, get } from '../resource';
import type { Review } from '../state/reviews';
import { accepted, productNamed } from './rows';

const KEYS = ['token', 'id_usuario', 'articulo', 'fecha', 'estrellas', 'detalle'] as const;

/** What reviewers show in place of their face; some show nothing. */
const FACES = ['dog-face', 'cat-face', 'sloth', 'parrot', 'frog', 'butterfly', ''];

export const reviews: Resources = {
  ConsultaRecomendacion: get(KEYS, ({ query, world }) => {
    const product = productNamed(query.articulo);
    const written = world.reviews.filter(({ articulo }) => articulo === product.code);
    return [...written, ...earlierReviews(product)];
  }),

  AgregaRecomendacion: get(KEYS, ({ customer: { profile }, query, world }) => {
    const [date, stars] = [Number(query.fecha), Number(query.estrellas)];
    if (!(date > 0)) throw new Refusal(400, '"fecha" is the time in milliseconds');
    if (!(stars >= 0 && stars <= 5)) throw new Refusal(400, '"estrellas" goes from 1 to 5');
    // The name and the picture are copied from the profile now, so a later change of the profile
    // does not alter reviews already written.
    const review: Review = {
      articulo: productNamed(query.articulo).code,
      fecha: date,
      estrellas: stars,
      detalle: query.detalle,
      nombre: String(profile.nombre),
      imagen: String(profile.imagen ?? ''),
    };
    // Put at the front, because the listing filters without sorting and relies on this order.
    world.reviews.unshift(review);
    return [{ ...accepted, ...review }];
  }),
};

/**
 * Dates count back from the fixed `OPENED`: a review with `daysAgo` 3 is dated three times `DAY`
 * before it, whenever it is asked for.
 */
const earlierReviews = ({ code, reviews }: Product): Review[] =>
  reviews.map(({ name, stars, text, daysAgo }) => {
    // Seeded with the name, so a reviewer shows the same face at every request and beside every
    // product. For the blank entry of `FACES`, the `&&` below passes the empty text on and no
    // picture is made.
    const face = pick(seeded(name), FACES);
    return {
      articulo: code,
      fecha: OPENED - daysAgo * DAY,
      estrellas: stars,
      detalle: text,
      nombre: name,
      imagen: face && posterPicture({ icons: [face], colour: '#cfe4f7', width: 120, height: 120 }),
    };
  });
