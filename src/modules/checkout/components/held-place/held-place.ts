import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { InstallmentPlans } from '@/modules/checkout/providers/installment-plans';

/** Stands in a list where a lender's option will be, and stays empty when that lender finances nothing. */
@Component({
  selector: 'app-held-place',
  template: '<span class="skeleton"></span>',
  styleUrl: './held-place.scss',
  host: { '[class.empty]': '!plans.awaitsLenders()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HeldPlace {
  protected readonly plans = inject(InstallmentPlans);
}
