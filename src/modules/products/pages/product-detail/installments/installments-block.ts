import { Component, computed, inject, input, Signal } from '@angular/core';
import { Product } from '@/modules/products/model/product';
import { Picture } from '@/components/picture/picture';
import { Navigation } from '@/platform/navigation/navigation';
import { Lender, longestPlan } from '../record/lenders';

/** In how many months the product can be paid, and with whom. */
@Component({
  selector: 'product-installments',
  imports: [Picture],
  template: `
    <p>PAGO EN CUOTAS HASTA {{ months() }} MESES CON:</p>
    <div>
      @for (lender of lenders()(); track lender.id_config) {
        @if (lender.hasValidDetails) {
          <img
            [appPicture]="lender.img"
            [alt]="
              'Logo entidad bancaria financiamiento ' + lender.descripcion + ' programa ' + lender.programa
            "
          />
        }
      }
    </div>
    <button type="button" (click)="open()">Ver opciones disponibles</button>
  `,
  styleUrl: './installments-block.scss',
})
export class InstallmentsBlock {
  private readonly navigation = inject(Navigation);

  readonly product = input.required<Partial<Product>>();
  /** Handed on as a signal: plans may still arrive while they are shown. */
  readonly lenders = input.required<Signal<Lender[] | undefined>>();

  protected readonly months = computed(() => longestPlan(this.lenders()() ?? []));

  protected open(): void {
    void this.navigation.openModal('ProductDetailInstallmentDetailPage', {
      installments: this.lenders(),
      product: this.product(),
    });
  }
}
