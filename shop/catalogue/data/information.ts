/*
 * Builds the delivery, payment and warranty texts for a given product, and holds the tiles that
 * advertise the same topics. `informationOf` is the entry point: it passes the product to one
 * helper for each topic, and `isFood` switches the wording in two of them and adds a fourth entry.
 * The helpers keep no state, so a result depends only on the product and the imported delivery
 * times.
 */
import type { Poster, Product } from '../types';
import { deliveryTimes } from './delivery';

/** General information shown with every product. The product screen finds it by the id of its attribute. */
export interface Information {
  id: number;
  name: string;
  /**
   * A list even for a single sentence, which is why the warranty string gets wrapped in an array.
   */
  texts: string[];
}

/**
 * Gives three entries, or four for food. The helpers below are constants that are read only when
 * this runs, so it must not be called before the module has finished loading.
 */
export const informationOf = (product: Product): Information[] => [
  { id: 161, name: 'Entrega a domicilio', texts: deliveryOf(product) },
  { id: 162, name: 'Formas de pago', texts: paymentOf(product) },
  { id: 163, name: 'Garantía', texts: [warrantyOf(product)] },
  ...(isFood(product) ? [freshness] : []),
];

/**
 * Compares the displayed name of the category, so renaming that category would silently turn off
 * the food texts. A product of the category "Bebidas" does not count as food here, whatever its
 * table says in `supermarket`.
 */
const isFood = ({ category }: Product): boolean => category.name === 'Supermercado';

/**
 * One object shared by the results for all food products: changing it in place would change each
 * of them.
 */
const freshness: Information = {
  id: 164,
  name: 'Frescura garantizada',
  texts: ['Si algo no llega como usted lo habría escogido, se lo cambiamos o le devolvemos su dinero'],
};

const deliveryOf = (product: Product): string[] => [
  `Gran Área Metropolitana: ${deliveryTimes.metropolitan}`,
  `Resto del país: ${deliveryTimes.elsewhere}`,
  isFood(product)
    ? 'Los productos fríos viajan en hielera'
    : 'También puede retirarlo en la sucursal de correos que prefiera.',
];

/**
 * `zeroInterest` is also what `plansOf` checks, so the line about installments and the lenders'
 * monthly plans depend on the same flag.
 */
const paymentOf = ({ zeroInterest }: Product): string[] => [
  'Tarjeta de crédito o débito',
  'SINPE Móvil',
  'Efectivo contra entrega',
  ...(zeroInterest ? ['Cuotas mensuales con las entidades participantes'] : []),
];

function warrantyOf(product: Product): string {
  // Comes first so that food skips the attribute lookup, even if it has a warranty attribute.
  if (isFood(product)) return 'Si llega en mal estado, avísenos el mismo día';
  const warranty = product.attributes.find(({ name }) => name === 'Garantía')?.value;
  // A missing attribute and an empty value both lead to the 60 days. With "6 meses" the sentence
  // starts "6 meses contra defectos de fábrica".
  return warranty
    ? `${warranty} contra defectos de fábrica, con la factura electrónica como respaldo`
    : 'Tiene 60 días para cambiarlo si llega con un defecto';
}

/**
 * Has to stand above `reasons`, which calls it while the module loads.
 */
const tile = (headline: string, icon: string, colour: string): Poster => ({
  headline,
  icons: [icon],
  colour,
  width: 600,
  height: 300,
});

/** Why to buy here: each tile opens the information of its kind. */
export const reasons = [
  { kind: 'envio', picture: tile('Envío a todo el país', 'delivery-truck', '#cfe4f7') },
  { kind: 'pago', picture: tile('Pague como prefiera', 'credit-card', '#ffe7a8') },
  { kind: 'garantia', picture: tile('Con garantía', 'shield', '#d5f0d8') },
  { kind: 'satisfaccion', picture: tile('Satisfacción total', 'thumbs-up', '#fbd5dc') },
];
