import { type Random, between, pick, seeded } from './random';
import { Lost, Page } from './resource';

const SLOWEST_MS = 300;

/** Writes after which nobody has anything to read: marks, logs and the events of the search. */
const SILENT = new Set([
  'AgregaImagenOrdenDev',
  'AgregaRecomendacion',
  'AgregarBitacoraCredix',
  'AgregarCategoria',
  'AplicaSinpeQuobi',
  'BitSinpe_Quobi',
  'EliminarCategoria',
  'EnviaCorreoRC',
  'MarcaLeidaNotif',
  'MarcaLeidaOferta',
  'NavDescUsuario',
  'RegistraErrorBitacora',
  'RegistraIMEI',
  '/velmora/API/CambiaTipoEntUsr',
  '/web/api/search/v1/click',
  '/web/api/search/v1/conversion',
  '/web/api/search/v1/decrease-stock',
  '/web/api/search/v1/view',
  '/corporate/pirel/order/v1/updateStockAlgProductsByIdOrder',
]);

/** The app shows every row of these, so that a blank one would stand among the questions. */
const WITHOUT_BLANK_ROW = ['ConsultaPregFrec', 'ConsultaTopicos'];

/** Gateways, lenders and banks, whose own protocols fix every type. */
const PROTOCOL =
  /^\/(gateway|lender|integration|web\/api\/gp|corporate\/pirel\/(greenpay|credix|payments))\//;

/** Where 0 says "none", as a blank does. In other fields it is a number or a text like any other. */
const CODE =
  /^(id_.+|articulo|marca|proveedor|lista_articulos|criteriogrupo|pasillo|seccion|sku|cupon|finalizapromo)$/;

/** Texts that may be sent as numbers: they have no zeros in front that would get lost. */
const NUMERIC = /^(0|[1-9]\d{0,14})$/;
/** A code loses its zeros in front where a list holds it as a number. */
const NUMERIC_CODE = /^\d{1,15}$/;

type Row = Record<string, unknown>;

/**
 * Gives the random numbers for `inOtherWords`. They depend only on the test's seed, the resource and the number of the
 * request, so other requests in between change nothing.
 */
export class Stranger {
  private readonly requests = new Map<string, number>();

  constructor(private readonly seed: string) {}

  next(resource: string): Random {
    const number = (this.requests.get(resource) ?? 0) + 1;
    this.requests.set(resource, number);
    return seeded(`${this.seed} ${resource} ${number}`);
  }
}

/** So that two requests sent together are answered in either order. */
export const answerTime = (random: Random): number => between(random, 0, SLOWEST_MS);

/**
 * Returns the shop's answer as another maker's back end might give it: with the same values, but some numbers as texts
 * and some texts as numbers, and with a blank row at the end of a list.
 */
export function inOtherWords(resource: string, answer: unknown, random: Random): unknown {
  if (answer instanceof Page || answer instanceof Lost || PROTOCOL.test(resource)) return answer;
  if (SILENT.has(resource)) return undefined;
  return retyped(WITHOUT_BLANK_ROW.includes(resource) ? answer : withBlankRow(answer), random);
}

const isRow = (value: unknown): value is Row => typeof value === 'object' && value !== null;

const isUnused = (value: unknown): boolean => value === null || value === undefined || value === '';

/** A list of rows ends with one whose fields are all unused; one that says "nothing" is such a row already. */
function withBlankRow(answer: unknown): unknown {
  const last: unknown = Array.isArray(answer) ? answer.at(-1) : undefined;
  if (!isRow(last) || Object.values(last).every(isUnused)) return answer;
  return [...(answer as Row[]), Object.fromEntries(Object.keys(last).map((field) => [field, null]))];
}

/** Numbers as text, numeric texts as numbers, and unused fields with whatever stands for "none", each at random. */
function retyped(value: unknown, random: Random, field = ''): unknown {
  if (isUnused(value)) return pick(random, CODE.test(field) ? [0, '', null] : ['', null]);
  if (Array.isArray(value)) return value.map((entry) => retyped(entry, random));
  if (isRow(value))
    return Object.fromEntries(Object.entries(value).map(([name, own]) => [name, retyped(own, random, name)]));
  if (random() < 0.5) return value;
  if (typeof value === 'number') return String(value);
  const numeric = CODE.test(field) ? NUMERIC_CODE : NUMERIC;
  return typeof value === 'string' && numeric.test(value) ? Number(value) : value;
}
