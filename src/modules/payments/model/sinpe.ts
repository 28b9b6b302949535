import { asNumber, Field, fromRows, fromWire, readNumber, readText, ReplyTable } from '@/util/wire';

/** The integration service gets its ids and codes back with the JSON type in which they came. */
type Verbatim = string | number;

/** A transfer to the shop's SINPE Móvil number. */
export interface SinpePayment {
  codReferencia: Verbatim;
  codReferenciaBanco: string | null;
  /** The payer's identification, as the bank reports it. */
  idClienteOrigen: string | null;
  monto: number;
  fechaRecibido: number | null;
}

/** What the shop and the integration service say about SINPE Móvil; each response fills its own fields. */
export interface SinpeResponse {
  codRespuesta?: Verbatim | null;
  descripcionTransaccion?: string | null;
  pagosLista?: SinpePayment[] | null;
  /** The shop's till and cashier at the integration service. */
  idCaja?: Verbatim | null;
  idCajero?: Verbatim | null;
  username?: string | null;
  password?: string | null;
  telefonoSinpe?: string | null;
  token?: string | null;
  refreshToken?: string | null;
  expiresIn?: number | null;
  /** "A" while SINPE Móvil is offered, "I" while it is not. */
  estado?: string | null;
  /** By how much transfers may exceed the total before the payer is told. */
  toleranciaMas?: number | null;
  toleranciaMenos?: number | null;
}

export interface SinpeTokenRequest {
  username: string;
  password: string;
}

export interface Till {
  IdCaja: Verbatim | null;
  IdCajero: Verbatim | null;
  CodigoInterno: false;
}

export interface SinpeCheckPaymentRequest extends Till {
  idClienteOrigen: string;
  Moneda: 1;
  Monto: number;
}

export interface SinpePairPaymentRequest extends Till {
  codReferencia: Verbatim;
}

export interface SinpePairPaymentResponse {
  codRespuesta: Verbatim | null;
  descripcion: string | null;
}

export interface SinpeSaveTransactionRequest {
  codreferencia: Verbatim;
  codreferencia_banco: string | null;
  cliente_sinpe: string | null;
  monto: number;
  fecharecibo: string | null;
  idcliente_quobi: number | null;
  idordencompra: Verbatim;
  monto_orden: number;
  estarjetaregalo: 'S' | 'N';
  medio: 'APP';
  token?: number | null;
}

export interface SinpePaymentLogRequest {
  codReferencia: Verbatim;
  cliente_sinpe: string | null;
  monto: number;
  idOrden: number | null;
  cliente_quobi: number | null;
  mensaje: string;
  medio?: 'APP';
  token?: number | null;
}

/** Too little was received, too much, or a transfer was not found or not paired. */
export interface SinpeModalData {
  orderTotal?: number;
  paymentsTotal?: number;
  owedTotal?: number;
  overPayment?: number;
  error?: { code: Verbatim | null; description: string | null };
  codOrder?: number | null;
}

/** The steps that can fail, by the code that their alert ends in, with the key of its text. */
export const SINPE_FAILURES = {
  ERR01: 'messages.sinpeErrorGettingInfo',
  ERR02: 'messages.sinpeErrorGettingInfo',
  ERR03: 'messages.sinpeErrorGettingInfoFromBank',
  ERR04: 'messages.sinpeErrorGettingInfoFromBank',
  ERR05: 'messages.sinpePaymentNotFound',
  ERR08: 'messages.sinpePaymentNotFound',
} as const;

export type SinpeFailure = keyof typeof SINPE_FAILURES;

export const TRANSFER_NOT_FOUND = { code: '999', description: 'Pago no encontrado' };

const verbatim = (name: string): Field<Verbatim> => ({
  name,
  read: (value) => (typeof value === 'number' ? value : readText(value)),
});

const transfer: ReplyTable<SinpePayment> = {
  codReferencia: verbatim('codReferencia'),
  codReferenciaBanco: 'codReferenciaBanco',
  idClienteOrigen: 'idClienteOrigen',
  monto: asNumber('monto'),
  // The service does not commit to one way of writing a date.
  fechaRecibido: {
    name: 'fechaRecibido',
    read: (value) => readNumber(value) ?? readNumber(Date.parse(readText(value) ?? '')),
  },
};

/** A row without a reference or an amount is no transfer. */
const readTransfers = (rows: unknown): SinpePayment[] | null =>
  Array.isArray(rows)
    ? fromRows(rows, (row) => fromWire(row, transfer)).filter(
        ({ codReferencia, monto }) => readText(codReferencia)?.trim() && monto > 0,
      )
    : null;

const reader =
  <T extends object = SinpeResponse>(table: NoInfer<ReplyTable<T>>) =>
  (reply: unknown): T =>
    fromWire<T>(reply, table);

export const SinpeMapper = {
  status: reader({ estado: 'estado' }),
  phone: reader({ telefonoSinpe: 'telefono' }),
  info: reader({
    idCaja: verbatim('id_caja'),
    idCajero: verbatim('id_usuario'),
    username: 'usuario',
    password: 'usr_contrasena',
    toleranciaMas: asNumber('tolerancia_mas'),
    toleranciaMenos: asNumber('tolerancia_menos'),
  }),
  token: reader({
    idCaja: verbatim('caja_id'),
    token: 'access_token',
    refreshToken: 'refresh_token',
    expiresIn: asNumber('expires_in'),
  }),
  lookup: reader({
    codRespuesta: verbatim('codRespuesta'),
    descripcionTransaccion: 'descripcion',
    pagosLista: { name: 'pagos', read: readTransfers },
  }),
  pairing: reader<SinpePairPaymentResponse>({
    codRespuesta: verbatim('codRespuesta'),
    descripcion: 'descripcion',
  }),
};

/** "dd/MM/yyyy hh:mm:ss" in the phone's time zone. The shop expects the 12-hour clock, without AM or PM. */
export function receiptTime(time: number | null): string | null {
  if (time === null) return null;
  const date = new Date(time);
  const [day, month, hour, minute, second] = [
    date.getDate(),
    date.getMonth() + 1,
    date.getHours() % 12 || 12,
    date.getMinutes(),
    date.getSeconds(),
  ].map((part) => String(part).padStart(2, '0'));
  return `${day}/${month}/${date.getFullYear()} ${hour}:${minute}:${second}`;
}
