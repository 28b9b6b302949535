import { SessionModel } from '@/modules/session/model/session-model';
import { asNumber, mapper, rowOf } from '@/util/wire';

/** A lender with whom purchases can be paid in monthly installments. */
export interface InstallmentMethod {
  id_config: number | null;
  descripcion: string | null;
  /** Its logo. */
  img: string | null;
  programa: string | null;
}

/** A lender's plan for one product. */
export interface InstallmentQuotaOption {
  /** 0 is the single payment. */
  id_det_config: number | null;
  id_config: number | null;
  /** The number of monthly payments. */
  cuota: number | null;
  descripcion: string | null;
  programa_cuota: string | null;
  /** "A" when the lender adds its interest. */
  interes_estado: string | null;
  estado: string | null;
}

/** A lender with its plans for one product. */
export interface Lender extends InstallmentMethod {
  details: InstallmentQuotaOption[];
  hasValidDetails: boolean;
  hasInterest: boolean;
}

export interface PlansRequest extends SessionModel {
  idConfig: InstallmentMethod['id_config'];
  codarticulo: string;
}

/** One step of an installment payment, for the shop's log. */
export interface InstallmentLogEntry extends SessionModel {
  proceso_nombre: string;
  /** JSON text. */
  descripcion: string;
  estado: 'success' | 'error';
  /** The lender's name in capitals. */
  entidad: string;
}

export const InstallmentMethodMapper = mapper<SessionModel & { medio: 'app' }, InstallmentMethod>(
  { medio: 'medio', token: 'token', userId: 'idusuario' },
  { id_config: asNumber('id_config'), descripcion: 'descripcion', img: 'img', programa: 'programa' },
);

const planMapper = mapper<PlansRequest, InstallmentQuotaOption>(
  { idConfig: 'idConfig', token: 'token', userId: 'idusuario', codarticulo: 'codarticulo' },
  {
    id_det_config: asNumber('id_det_config'),
    id_config: asNumber('id_config'),
    cuota: asNumber('cuota'),
    descripcion: 'descripcion',
    programa_cuota: 'programa_cuota',
    interes_estado: 'interes_estado',
    estado: 'estado',
  },
);

export const InstallmentQuotaOptionMapper: typeof planMapper = {
  ...planMapper,
  /**
   * Throws when the shop sends an error object instead of a list. The product would otherwise seem to have no plans,
   * and the customer would be charged for it in one payment.
   */
  convertResponseListToModelList: (rows) => {
    if (!Array.isArray(rows) && Object.keys(rowOf(rows)).length > 0)
      throw new Error('The response is no list of plans');
    return planMapper.convertResponseListToModelList(rows);
  },
};

export const InstallmentLogMapper = mapper<InstallmentLogEntry, object>(
  {
    proceso_nombre: 'proceso_nombre',
    descripcion: 'descripcion',
    estado: 'estado',
    userId: 'usuario',
    token: 'token',
    entidad: 'entidad',
  },
  {},
);

export const hasInterest = (plan?: InstallmentQuotaOption): boolean => plan?.interes_estado === 'A';

/** An order is paid at once, or in up to 24 months. */
export const isPayable = (months: number): boolean => Number.isInteger(months) && months >= 0 && months <= 24;

/** The shop can switch a plan off, but not the single payment. */
export const isOffered = ({ id_det_config, cuota, estado }: InstallmentQuotaOption): boolean =>
  id_det_config === 0 || (isPayable(cuota ?? 0) && (!estado || estado === 'A'));

/** Neither the single payment nor a blank row is a plan. */
export function withPlans(lender: InstallmentMethod, plans: readonly InstallmentQuotaOption[]): Lender {
  const details = plans.filter((plan) => plan.id_det_config && isOffered(plan));
  return {
    ...lender,
    details,
    hasValidDetails: details.length > 0,
    hasInterest: details.some(hasInterest),
  };
}

/** In months; 0 when no plan names any. */
export function longestPlan(lenders: readonly Lender[]): number {
  return Math.max(0, ...lenders.flatMap(({ details }) => details.map(({ cuota }) => cuota ?? 0)));
}
