/*
 * Has the customer pick a postal branch and hands it to the shared checkout state. The picker
 * writes the chosen branch and the missed mark back through two-way bindings, and the hint under
 * it depends on its canton and on whether that has branches. Going on without a branch sets the
 * mark and tells the customer; with one, it is stored and the payment step opens.
 */
import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { ListState } from '@/components/list-state/list-state';
import { BranchPicker } from '@/modules/checkout/components/branch-picker/branch-picker';
import { Step } from '@/modules/checkout/components/step/step';
import { StepFrame } from '@/modules/checkout/components/step/step-frame';
import { CheckoutState } from '@/modules/checkout/providers/checkout-state';
import { Subsidiary } from '@/modules/orders/model/subsidiary';
import { Navigation } from '@/platform/navigation/navigation';

/** The postal branch at which the customer picks the order up. */
@Component({
  selector: 'page-payment-step2-subsidiary',
  imports: [BranchPicker, ListState, StepFrame],
  template: `
    <app-step-frame subheading="CORREOS DE COSTA RICA" [name]="title()" (next)="saveCartAndGoNext()">
      <span slot="heading">ELIGE UNA SUCURSAL</span>
      <app-branch-picker #picker [(branch)]="branch" [(isMissed)]="isBranchMissed">
        @if (!picker.canton()) {
          <app-list-state animation="assets/lottie/map_loc.json">
            Seleccione la ubicación para mostrar las sucursales de Correos de Costa Rica.
          </app-list-state>
        } @else if (picker.branches()?.length === 0) {
          <app-list-state icon="warning">No hay sucursales disponibles para la ubicación.</app-list-state>
        }
      </app-branch-picker>
    </app-step-frame>
  `,
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentStep2SubsidiaryPage {
  private readonly navigation = inject(Navigation);
  private readonly state = inject(CheckoutState);
  private readonly step = new Step();

  readonly title = input.required<string>();

  /**
   * Stays local to the screen until "next" succeeds, so a branch that is only tried out does not
   * reach the checkout state.
   */
  protected readonly branch = signal<Subsidiary | null>(null);
  protected readonly isBranchMissed = signal(false);

  ionViewDidEnter(): void {
    this.step.isOnline();
  }

  protected saveCartAndGoNext(): Promise<void> {
    return this.step.presses.run(async () => {
      if (!this.step.isOnline()) return;
      // Set on each attempt and not only on failure, so a mark left by an earlier press goes away
      // once a branch is there.
      this.isBranchMissed.set(!this.branch());
      if (!this.branch()) return this.step.tell('messages.cartDeliveryCCR');
      this.state.branch.set(this.branch());
      // This screen was itself "Paso 3", so the payment step becomes "Paso 4". Without a branch to
      // pick, the step before opens it as "Paso 3".
      await this.navigation.push('PaymentStep3Page', { title: 'Paso 4' });
    });
  }
}
