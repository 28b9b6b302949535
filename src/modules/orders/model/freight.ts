import { AppConfig } from '@/config/config';
import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { DateUtils } from '@/util/date-utils';
import { asFlag, asNumber, fromWire, isUnreadableNumber, mapper, ReplyTable, rowOf } from '@/util/wire';

interface FreightRow {
  freightId: number | null;
  description: string | null;
  /** The ways to pay that it allows: holds "TARJETA", "EFECTIVO" or both. */
  paymentMethod: string | null;
  /** With tax. */
  amount: number | null;
  tax: number | null;
  currency: string | null;
  /** "CCR" is the postal service. */
  deliveryCompany: string | null;
  deliveryDays: string | null;
  deliveryNaturalDays: number | null;
  /** Not empty for a pickup at a postal branch. */
  deliverySubsidiary: string | null;
  habilDays: number | null;
  labelDays: string | null;
  deliveryOption: string | null;
  tag: string | null;
  /** "S" when the shop delivers itself, on a day of the customer's choice. */
  quobiAvailable: string | null;
}

/** A delivery option. */
export interface Freight extends FreightRow {
  /** NaN when the shop's value is not a number. Such an option is not offered: with 0 it would look free. */
  amount: number;
  tax: number;
  amountWithNoTax: number;
  total: number;
  currencySymbol?: string;
  deliveryDate: number;
  deliveryDateLabel: string;
}

export interface FreightRequest {
  orderId?: number | null;
  addressId?: number | null;
}

const reply: ReplyTable<FreightRow> = {
  freightId: asNumber('id_flete'),
  description: 'descripcion',
  paymentMethod: 'metodopago',
  amount: asNumber('monto'),
  tax: asNumber('impuesto'),
  currency: 'moneda',
  deliveryCompany: 'envia',
  deliveryDays: 'entrega',
  deliveryNaturalDays: asNumber('fechaentrega'),
  deliverySubsidiary: 'sucursal',
  habilDays: asNumber('diasHabiles'),
  labelDays: 'etiquetaDias',
  deliveryOption: 'opcionEntrega',
  tag: 'etiqueta',
  quobiAvailable: asFlag('quobiDisponible'),
};

const { app } = AppConfig;
const SYMBOLS = new Map<string | null, string>([
  [app.currencyCRC, app.currencyCRCSymbol],
  [app.currencyUSD, app.currencyUSDSymbol],
]);

function readFreight(row: unknown): Freight {
  const freight = fromWire(row, reply);
  const amount = isUnreadableNumber(rowOf(row)['monto']) ? NaN : (freight.amount ?? 0);
  const tax = freight.tax ?? 0;
  const date = new Date();
  date.setDate(date.getDate() + Math.max(0, freight.deliveryNaturalDays ?? 0));
  return {
    ...freight,
    amount,
    tax,
    amountWithNoTax: amount - tax,
    total: amount + tax,
    currencySymbol: SYMBOLS.get(freight.currency),
    deliveryDate: date.getTime(),
    deliveryDateLabel: DateUtils.getLongDateFormat(date),
  };
}

export const FreightMapper = mapper<FreightRequest & SessionModel, Freight>(
  { ...credentials, orderId: 'id_ordencompra', addressId: 'id_direccion' },
  readFreight,
);
