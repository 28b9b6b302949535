import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { Icon } from '@/components/icon/icon';
import { User } from '@/modules/session/model/user';
import { identificationType } from '@/util/identification';

/**
 * Whom an order's electronic invoice names, as both checkouts show it. Its button is to open `EditProfileFEPage`.
 *
 * ```html
 * <app-invoice-receiver
 *   action="Editar"
 *   [user]="user()"
 *   [confirmed]="isConfirmed()"
 *   [unknown]="isUnknown()"
 *   (edit)="editReceiver()"
 * />
 * ```
 */
@Component({
  selector: 'app-invoice-receiver',
  imports: [Icon],
  templateUrl: './invoice-receiver.html',
  styleUrl: './invoice-receiver.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvoiceReceiver {
  readonly user = input.required<User | null>();
  /** Whether the receiver's name was found or the customer has entered it; otherwise a warning shows. */
  readonly confirmed = input.required<boolean>();
  /** Whether nobody has the identification of the customer's profile. */
  readonly unknown = input.required<boolean>();
  readonly action = input.required<string>();

  readonly edit = output();

  protected readonly type = computed(() => identificationType(this.user()?.feIdentificationType)?.label);
}
