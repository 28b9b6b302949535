import { InstallmentMethod, InstallmentQuotaOption } from '@/modules/orders/model/installments';

/** A lender with its plans for one product. */
export interface Lender extends InstallmentMethod {
  details: InstallmentQuotaOption[];
  hasValidDetails: boolean;
  hasInterest: boolean;
}

/** Neither the single payment nor a blank row is a plan. */
export function withPlans(lender: InstallmentMethod, plans: readonly InstallmentQuotaOption[]): Lender {
  const details = plans.filter(({ id_det_config }) => Number(id_det_config));
  return {
    ...lender,
    details,
    hasValidDetails: details.length > 0,
    hasInterest: details.some(({ interes_estado }) => interes_estado === 'A'),
  };
}

export function longestPlan(lenders: readonly Lender[]): string {
  const months = lenders.flatMap(({ details }) => details.map(({ cuota }) => Number(cuota) || 0));
  const longest = Math.max(0, ...months);
  return longest ? String(longest) : 'Valor no disponible';
}
