import type { Product } from '../types';

/** A plan of monthly payments. The single payment that every lender also lists has the id 0 and no months. */
export interface Plan {
  id: number;
  months: number;
  programme: string;
  interest: boolean;
}

export interface Lender {
  id: number;
  name: string;
  programme: string;
  colour: string;
  plans: Plan[];
}

const oneTime: Plan = { id: 0, months: 0, programme: 'Contado', interest: false };

/** Plans of the months named, numbered from the lender's id: 301, 302, ... */
const plans = (lender: number, programme: string, months: number[], interest = false): Plan[] =>
  months.map((count) => ({ id: lender * 100 + count, months: count, programme, interest }));

export const lenders: Lender[] = [
  {
    id: 1,
    name: 'Banco Nacional',
    programme: 'Tasa Cero',
    colour: '#d5f0d8',
    plans: [oneTime, ...plans(1, 'Tasa Cero', [3, 6, 12])],
  },
  {
    id: 2,
    name: 'Credix',
    programme: 'Cuoticas',
    colour: '#cfe4f7',
    plans: [oneTime, ...plans(2, 'Sin intereses', [3, 6]), ...plans(2, 'Cuoticas', [12, 24], true)],
  },
  {
    id: 3,
    name: 'BAC',
    programme: 'Cuoticas',
    colour: '#fbd5dc',
    plans: [oneTime, ...plans(3, 'Tasa Cero', [3, 6, 10]), ...plans(3, 'Cuoticas', [18], true)],
  },
];

const LEAST_PAYMENT = 8_000;

/** Only products that are sold in installments have plans, and none with tiny payments. */
export const plansOf = ({ plans }: Lender, { zeroInterest }: Product, price: number): Plan[] =>
  plans.filter(({ id, months }) => id === 0 || (zeroInterest && price / months >= LEAST_PAYMENT));
