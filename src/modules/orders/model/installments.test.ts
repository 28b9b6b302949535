import { expect, it } from 'vitest';
import { InstallmentMethod, InstallmentQuotaOptionMapper, longestPlan, withPlans } from './installments';

it('names the longest plan of all lenders, the single payment left out', () => {
  const lender = (...plans: [id: number | string, months: number | string | null][]) =>
    withPlans(
      {} as InstallmentMethod,
      InstallmentQuotaOptionMapper.convertResponseListToModelList(
        plans.map(([id_det_config, cuota]) => ({ id_det_config, cuota })),
      ),
    );
  expect(longestPlan([lender([1, 3], [2, 12]), lender([0, 36], [3, '24'], [4, 'x'], [5, null])])).toBe(24);
  expect(lender([0, 1]).hasValidDetails).toBe(false);
  expect(lender(['', '']).hasValidDetails).toBe(false);
  expect(longestPlan([lender([0, 1])])).toBe(0);
});
