import { ChangeDetectionStrategy, Component, computed, effect, inject, input } from '@angular/core';
import { FormControl } from '@angular/forms';
import { Select } from '@/components/form/select';
import { InstallmentPlans } from '@/modules/checkout/providers/installment-plans';
import { hasInterest } from '@/modules/orders/model/installments';
import { PurchaseOrderDetail } from '@/modules/orders/model/purchase-order-detail';
import { useMoney } from '@/modules/session/providers/use-money';

/** Chooses in how many months a line is paid, and tells what that comes to each month. */
@Component({
  selector: 'app-plan-select',
  imports: [Select],
  template: `
    @if (options().length) {
      <app-select
        label="Cuotas:"
        [control]="months"
        [options]="options()"
        (chosen)="plans.updateInstallmentMonths(line(), $event)"
      />
    }
    <p>
      Pago mensual: <b>{{ monthly() }}</b>
    </p>
    @if (hasInterest()) {
      <small
        >La cuota no incluye el interés bancario, consulte con el banco el interés correspondiente.</small
      >
    }
  `,
  styleUrl: './plan-select.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PlanSelect {
  private readonly money = useMoney();
  protected readonly plans = inject(InstallmentPlans);

  readonly line = input.required<PurchaseOrderDetail>();

  protected readonly months = new FormControl(0, { nonNullable: true });
  protected readonly options = computed(() =>
    (this.plans.plansOf(this.line()) ?? []).map((plan) => ({
      value: plan.cuota ?? 0,
      label: [plan.descripcion, hasInterest(plan) && plan.programa_cuota].filter(Boolean).join(' - '),
    })),
  );
  protected readonly monthly = computed(() =>
    this.money(this.plans.calculateMonthlyInstallment(this.line())),
  );
  protected readonly hasInterest = computed(() => hasInterest(this.plans.chosenPlan(this.line())));

  constructor() {
    effect(() => this.months.setValue(this.plans.monthsOf(this.line())));
  }
}
