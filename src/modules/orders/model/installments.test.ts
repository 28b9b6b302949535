import { expect, it } from 'vitest';
import { InstallmentMethod, InstallmentQuotaOptionMapper, longestPlan, withPlans } from './installments';

it('names the longest plan that the lenders offer, the single payment left out', () => {
  const lender = (...plans: [id: number | string, months: number | string | null, estado?: string][]) =>
    withPlans(
      {} as InstallmentMethod,
      InstallmentQuotaOptionMapper.convertResponseListToModelList(
        plans.map(([id_det_config, cuota, estado]) => ({ id_det_config, cuota, estado })),
      ),
    );
  expect(longestPlan([lender([1, 3], [2, 12]), lender([0, 36], [3, '24'], [4, 'x'], [5, null])])).toBe(24);
  expect(longestPlan([lender([1, 3, 'A'], [2, 12, 'I'])])).toBe(3);
  expect(lender([0, 1]).hasValidDetails).toBe(false);
  expect(lender(['', '']).hasValidDetails).toBe(false);
  expect(longestPlan([lender([0, 1])])).toBe(0);
});
