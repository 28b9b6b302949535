import { posterPicture } from '../pictures';
import { pick, seeded } from '../random';
import { type Resources, Refusal, get } from '../resource';
import type { WrittenReview } from '../state/reviews';
import type { Review } from '../catalogue';
import { accepted, productNamed } from './rows';

const KEYS = ['token', 'id_usuario', 'articulo', 'fecha', 'estrellas', 'detalle'] as const;

const DAY = 86_400_000;
const OPENED = Date.now();

/** What reviewers show in place of their face; some show nothing. */
const AVATARS = ['dog-face', 'cat-face', 'sloth', 'parrot', 'frog', 'butterfly', ''];

export const reviews: Resources = {
  ConsultaRecomendacion: get(KEYS, ({ query, world }) => {
    const product = productNamed(query.articulo);
    const written = world.reviews.filter((review) => review.product === product.code);
    const earlier = product.reviews.map((review) => fromCatalogue(product.code, review));
    return [...written, ...earlier].map(reviewRow);
  }),

  AgregaRecomendacion: get(KEYS, ({ customer: { profile }, query, world }) => {
    const stars = Number(query.estrellas);
    if (!(Number(query.fecha) > 0) || !(stars >= 0 && stars <= 5))
      throw new Refusal(400, '"fecha" is a time, and "estrellas" from 1 to 5');
    const review: WrittenReview = {
      product: productNamed(query.articulo).code,
      date: Number(query.fecha),
      stars,
      text: query.detalle,
      name: String(profile.nombre),
      avatar: profile.imagen as string | null,
    };
    world.reviews.unshift(review);
    return [{ ...accepted, ...reviewRow(review) }];
  }),
};

function fromCatalogue(product: string, { name, stars, text, daysAgo }: Review): WrittenReview {
  const icon = pick(seeded(name), AVATARS);
  const face = { icons: [icon], colour: '#cfe4f7', width: 120, height: 120 };
  return {
    product,
    date: OPENED - daysAgo * DAY,
    stars,
    text,
    name,
    avatar: icon && posterPicture(face),
  };
}

const reviewRow = ({ product, date, stars, text, name, avatar }: WrittenReview) => ({
  articulo: product,
  fecha: date,
  estrellas: stars,
  detalle: text,
  nombre: name,
  imagen: avatar,
});
