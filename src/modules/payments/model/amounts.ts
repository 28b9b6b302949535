import { AppConfig } from '@/config/config';
import { sumOf } from '@/modules/ledger/model/charge';
import { isPayable } from '@/modules/orders/model/installments';
import { linesOf, OrderChoices, totalsOf } from '@/modules/orders/model/order-choices';
import { PurchaseOrder } from '@/modules/orders/model/purchase-order';
import { PurchaseOrderDetail } from '@/modules/orders/model/purchase-order-detail';
import { calculatePartialOrder } from '@/modules/orders/model/totals';
import { formatAmount } from '@/util/amount';
import { textOf } from '@/util/texts';
import { Group, SINGLE_PAYMENT } from './payment';

/** The chosen number of months, by the lines' keys; 0 is paid at once. */
export type Months = Readonly<Record<string, number | undefined>>;

/**
 * What is charged, group by group; the groups add up to the order's total. Without `months` that is one
 * payment. Null when a line that is paid in installments has no plan.
 */
export function groupsOf(order: PurchaseOrder, choices: OrderChoices, months?: Months): Group[] | null {
  const { total } = totalsOf(order, choices);
  if (!months) return [{ months: SINGLE_PAYMENT, amount: total }];

  const division = divideInstallmentOrder(linesOf(order, choices), months);
  if (!division) return null;
  const groups = [...division]
    .map(([months, lines]) => ({
      months,
      amount: calculatePartialOrder({ lines, freight: choices.freight, reserved: true }, months).total,
    }))
    .filter(({ amount }) => amount !== 0)
    .sort((one, other) => one.months - other.months);

  // A code that is worth more than the goods leaves only a part of the delivery, which is paid at once.
  if (groups.some(({ amount }) => amount < 0)) return [{ months: 0, amount: total }];
  // Each group is rounded by itself.
  const last = groups.pop() ?? { months: 0 };
  return [...groups, { months: last.months, amount: total - sumOf(groups) }];
}

/** What the customer is asked before the payment. The bank asks for each of several amounts by itself. */
export function paymentQuestion(groups: readonly Group[] | null): string {
  const question = textOf('messages.checkoutConfirmation');
  if (!groups || groups.length < 2) return question;
  const amounts = groups.map(({ amount, months }) =>
    textOf(months ? 'messages.chargeInMonths' : 'messages.chargeAtOnce', {
      amount: formatAmount(amount),
      months,
    }),
  );
  const list = `${amounts.slice(0, -1).join(', ')} y ${amounts.at(-1)}`;
  return `${textOf('messages.severalCharges', { count: groups.length, list })} ${question}`;
}

/** Group 0 is always there: it carries the delivery. */
function divideInstallmentOrder(lines: readonly PurchaseOrderDetail[], chosen: Months) {
  const division = new Map<number, PurchaseOrderDetail[]>([[0, []]]);
  for (const line of lines.filter(({ quantity }) => quantity)) {
    const months = line.installment === AppConfig.app.defaultYES ? chosen[line.key ?? ''] : 0;
    if (months === undefined || !isPayable(months)) return null;
    division.set(months, [...(division.get(months) ?? []), line]);
  }
  return division;
}
