import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  output,
} from '@angular/core';
import { rxResource, toSignal } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { check, FormChecks, Problem } from '@/components/form/form-checks';
import { IdentificationField } from '@/components/form/identification-field';
import { Submit } from '@/components/form/submit';
import { Icon } from '@/components/icon/icon';
import { AppConfig } from '@/config/config';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { PaymentReceived } from '@/modules/payments/components/payment-received/payment-received';
import { Payer } from '@/modules/payments/providers/methods/sinpe-movil';
import { SinpeCheckout } from '@/modules/payments/providers/sinpe-checkout';
import { UserService } from '@/modules/security/providers/user-service';
import { useMoney } from '@/modules/session/providers/use-money';
import { identificationType, identificationTypes } from '@/util/identification';
import { textOf } from '@/util/texts';

const { app } = AppConfig;

const hints: Partial<Record<string, string>> = {
  [app.idTypePerson]: 'El formato válido es: #-####-####',
  [app.idTypeLegal]: 'El formato válido es: #-###-######',
  [app.idTypeResident]: 'El formato válido es: ################',
};

/**
 * How to pay by SINPE Móvil, and the identification of the account that has paid. Its screen provides
 * `SinpeCheckout`; a further warning may stand between the tags.
 */
@Component({
  selector: 'app-sinpe-form',
  imports: [Icon, IdentificationField, IonSpinner, PaymentReceived, ReactiveFormsModule, Submit],
  templateUrl: './sinpe-form.html',
  styleUrl: './sinpe-form.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SinpeForm {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly users = inject(UserService);
  private readonly viewUtils = inject(ViewUtils);
  protected readonly money = useMoney();
  private readonly checks = new FormChecks();

  readonly completed = output();

  protected readonly checkout = inject(SinpeCheckout);
  /** Blank until it is known what is due. */
  protected readonly amount = computed(() => {
    const due = this.checkout.totalToPay();
    return due === null ? '' : this.money(due);
  });
  protected readonly form = inject(NonNullableFormBuilder).group({ type: '', identification: '' });
  private readonly entered = toSignal(this.form.valueChanges);

  /**
   * The name of the account's holder. The form stays usable while the name loads: a residence number is looked up from
   * its 11th digit on, but may have a 12th.
   */
  protected readonly holder = rxResource({
    params: () => {
      const { type, identification } = this.entered() ?? {};
      return identificationType(type)?.format && !this.problem() ? identification : undefined;
    },
    stream: ({ params: number }) => this.users.searchPersonNameById(number),
  });
  protected readonly identificationName = computed(() =>
    this.holder.hasValue() ? this.holder.value() : null,
  );
  protected readonly types = computed(() =>
    identificationTypes
      .filter(({ code }) => code !== app.idTypePassport)
      .map((type) => ({
        ...type,
        hint: this.identificationName() || this.holder.isLoading() ? undefined : hints[type.code],
      })),
  );

  /** Asks whether to go on. Resolves to the payer, unless the customer declines or the number is refused. */
  async confirm(question = textOf('messages.checkoutConfirmation')): Promise<Payer | undefined> {
    const confirmed = await this.viewUtils.showConfirm(question);
    if (!confirmed || !(this.checkout.isPaid() || this.checks.pass(this.problem()))) return undefined;
    const { type, identification } = this.form.getRawValue();
    // A keyboard's suggestion and a copied number bring blanks along, also some that nobody sees.
    return { type, identification: identification.replace(/\p{Cf}/gu, '').trim() };
  }

  protected setIdType(type: string): void {
    if (type !== app.idTypeOther) return;
    afterNextRender(() => this.host.querySelector('input')?.focus(), { injector: this.injector });
  }

  /**
   * Hides the error mark when the customer enters the input. After a dialog, the focus returns to the element around
   * the input, and the mark stays.
   */
  protected enter({ target }: FocusEvent): void {
    if (target instanceof HTMLInputElement) this.showIdValidation(false);
  }

  protected showIdValidation(shown: boolean): void {
    this.form.controls.identification.setErrors(shown && this.problem() ? { refused: true } : null);
  }

  private problem(): Problem | undefined {
    const { type, identification } = this.form.controls;
    return (
      check.filled([identification], 'messages.sinpeIdentificationMissing') ??
      check.identification(type, identification)
    );
  }
}
