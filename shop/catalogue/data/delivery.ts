/**
 * Defines the ways an order can be delivered, the promised times and the postal branches. The
 * times are worked out from the options when the module loads, so a change of days there also
 * changes the texts. Branches are built in the same way from a short table of places, whose order
 * decides their codes and telephone numbers.
 */
export interface DeliveryOption {
  id: number;
  name: string;
  /** Colones with tax. */
  amount: number;
  carrier: 'QUOBI' | 'CCR';
  /** Working days from today. */
  days: number;
  /**
   * Options of the postal service leave this out, so it is undefined there rather than false.
   */
  takesCash?: boolean;
  pickup?: boolean;
  /** Offered under "another date" and not among the first choices. */
  later?: boolean;
  tag?: string;
}

/** The shop's own vans serve the provinces of the central valley; the postal service goes everywhere. */
export const OWN_DELIVERY_PROVINCES = ['01', '02', '03', '04'];

/**
 * Without "as const" the carrier would widen to string and no longer fit DeliveryOption. Spread it
 * first in an option, so that the express delivery can override takesCash with false.
 */
const own = { carrier: 'QUOBI', takesCash: true } as const;

export const deliveryOptions: DeliveryOption[] = [
  { ...own, id: 1, name: 'Entrega a domicilio', amount: 2500, days: 2, tag: 'Entrega regular' },
  { ...own, id: 2, name: 'Entrega exprés', amount: 4500, days: 1, takesCash: false, tag: 'Lo más rápido' },
  { ...own, id: 3, name: 'Entrega sin costo', amount: 0, days: 3, tag: 'Entrega sin costo' },
  {
    id: 4,
    name: 'Correos de Costa Rica a domicilio',
    amount: 3390,
    carrier: 'CCR',
    days: 4,
    tag: 'Correos a domicilio',
  },
  {
    id: 5,
    name: 'Retiro en sucursal de Correos',
    amount: 1695,
    carrier: 'CCR',
    days: 3,
    pickup: true,
    tag: 'Retiro en sucursal',
  },
  { ...own, id: 6, name: 'Entrega programada en cinco días hábiles', amount: 2000, days: 5, later: true },
  { ...own, id: 7, name: 'Entrega programada en seis días hábiles', amount: 1500, days: 6, later: true },
];

/** How long a carrier's regular options take to the customer's address, for the texts that promise it. */
const regularDays = (carrier: DeliveryOption['carrier']): string => {
  // Pickup is left out because it does not reach the address: its 3 days would otherwise turn the
  // postal '4' into '3 a 4'.
  const regular = deliveryOptions.filter(
    (option) => option.carrier === carrier && !option.later && !option.pickup,
  );
  const days = regular.map(({ days }) => days);
  // The set merges equal ends: 2, 1 and 3 days give '1 a 3 días hábiles', a single 4 gives '4 días
  // hábiles'. A carrier needs at least one regular option, since the minimum of nothing is
  // Infinity.
  return `${[...new Set([Math.min(...days), Math.max(...days)])].join(' a ')} días hábiles`;
};

export const deliveryTimes = { metropolitan: regularDays('QUOBI'), elsewhere: regularDays('CCR') };

/**
 * Add new places at the end. Codes follow from the position, 1010 for the first and 1120 for the
 * twelfth, so a row put in between would renumber all that come after it.
 */
const places: [province: string, canton: string, district: string, address: string][] = [
  ['San José', 'San José', 'Zapote', 'Costado oeste de la rotonda'],
  ['San José', 'San José', 'Pavas', '200 metros sur del parque'],
  ['San José', 'Escazú', 'San Rafael', 'Centro comercial El Cruce, local 4'],
  ['San José', 'Desamparados', 'Desamparados', 'Frente al costado norte de la iglesia'],
  ['Alajuela', 'Alajuela', 'Alajuela', 'Avenida 5, calle 1'],
  ['Alajuela', 'San Carlos', 'Quesada', '100 metros este del mercado'],
  ['Cartago', 'Cartago', 'Oriental', 'Diagonal a la estación del tren'],
  ['Heredia', 'Heredia', 'Heredia', 'Esquina noroeste del parque central'],
  ['Heredia', 'Belén', 'San Antonio', 'Contiguo a la municipalidad'],
  ['Guanacaste', 'Liberia', 'Liberia', 'Avenida 3, calle 8'],
  ['Puntarenas', 'Puntarenas', 'Puntarenas', 'Frente a la Casa de la Cultura'],
  ['Limón', 'Pococí', 'Guápiles', '50 metros norte de la terminal'],
];

/** The postal branches, under their wire names. */
export const branches = places.map(([provincia, canton, distrito, direccion], index) => ({
  provincia,
  canton,
  distrito,
  codigo: String(1010 + index * 10),
  sucursal: distrito,
  direccion,
  telefono: `2202-29${String(index).padStart(2, '0')}`,
  horario: 'Lunes a sábado de 8:00 a 17:00',
}));
