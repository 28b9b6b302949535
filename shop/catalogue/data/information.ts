import type { Poster, Product } from '../types';

/** General information shown with every product. The product screen finds it by the id of its attribute. */
export interface Information {
  id: number;
  name: string;
  texts: string[];
}

export const informationOf = (product: Product): Information[] => [
  { id: 161, name: 'Entrega a domicilio', texts: deliveryOf(product) },
  { id: 162, name: 'Formas de pago', texts: paymentOf(product) },
  { id: 163, name: 'Garantía', texts: [warrantyOf(product)] },
  ...(product.category.supermarket ? [freshness] : []),
];

const freshness: Information = {
  id: 164,
  name: 'Frescura garantizada',
  texts: ['Si algo no llega como usted lo habría escogido, se lo cambiamos o le devolvemos su dinero'],
};

function deliveryOf({ category, externalSku }: Product): string[] {
  if (externalSku) return ['Sale de la bodega del distribuidor y llega en <b>5 a 8 días hábiles</b>'];
  if (category.supermarket)
    return [
      'En la Gran Área Metropolitana llega <b>el mismo día</b> si lo pide antes de las 11 a. m.',
      'Los productos fríos viajan en hielera',
    ];
  return [
    'Gran Área Metropolitana: 1 a 2 días hábiles',
    'Resto del país: 3 a 5 días hábiles',
    'También puede retirarlo en la sucursal de correos que prefiera.',
  ];
}

const paymentOf = ({ zeroInterest }: Product): string[] => [
  'Tarjeta de crédito o débito',
  'SINPE Móvil',
  'Efectivo contra entrega',
  ...(zeroInterest ? ['Cuotas mensuales con las entidades participantes'] : []),
];

function warrantyOf({ attributes }: Product): string {
  const warranty = attributes.find(({ name }) => name === 'Garantía')?.value;
  return warranty
    ? `${warranty} contra defectos de fábrica, con la factura electrónica como respaldo`
    : 'Tiene 30 días para cambiarlo si llega con un defecto';
}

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
