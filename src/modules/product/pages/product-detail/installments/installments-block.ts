import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Picture } from '@/components/picture/picture';
import { Navigation } from '@/platform/navigation/navigation';
import { longestPlan } from '../record/lenders';
import { ProductRecord } from '../record/product-record';

/** In how many months the product can be paid, and with whom. */
@Component({
  selector: 'product-installments',
  imports: [Picture],
  template: `
    @if (awaited()) {
      <i class="to-come"></i>
    } @else {
      <p>PAGO EN CUOTAS HASTA {{ months() }} MESES CON:</p>
      <div>
        @for (lender of willing(); track $index) {
          <img
            [appPicture]="lender.img"
            [alt]="
              'Logo entidad bancaria financiamiento ' + lender.descripcion + ' programa ' + lender.programa
            "
          />
        }
      </div>
    }
    <button type="button" (click)="open()">Ver opciones disponibles</button>
  `,
  styleUrl: './installments-block.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InstallmentsBlock {
  private readonly navigation = inject(Navigation);

  readonly record = input.required<ProductRecord>();

  protected readonly willing = computed(() =>
    (this.record().lenders.value() ?? []).filter(({ hasValidDetails }) => hasValidDetails),
  );
  protected readonly months = computed(() => longestPlan(this.willing()));
  protected readonly awaited = computed(() => {
    const { lenders, failed } = this.record();
    return !this.willing().length && !failed() && lenders.state() !== 'ready';
  });

  protected open(): void {
    const { lenders, product } = this.record();
    void this.navigation.openModal('ProductDetailInstallmentDetailPage', {
      // The signal itself: plans may still arrive while they are shown.
      installments: lenders.value,
      product: { price: product().price ?? 0 },
    });
  }
}
