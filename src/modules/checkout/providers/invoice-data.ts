import { computed, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { firstValueFrom } from 'rxjs';
import { AppConfig } from '@/config/config';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { cartStep, PurchaseLog } from '@/modules/orders/providers/purchase-log';
import { hasTypedName, Receiver } from '@/modules/profile/model/invoice-receiver';
import { ProfileService } from '@/modules/profile/providers/profile-service';
import { UserService } from '@/modules/security/providers/user-service';
import { User } from '@/modules/session/model/user';
import { SessionService } from '@/modules/session/providers/session-service';
import { timeLimits } from '@/platform/http/native-http';
import { Navigation } from '@/platform/navigation/navigation';
import { Events } from '@/util/events';
import { withoutSeparators } from '@/util/masks';
import { StringUtils } from '@/util/string-utils';
import { within } from '@/util/within';
import { CheckoutState } from './checkout-state';

const { isEmpty } = StringUtils;

/** Whom the register is asked for: the customer, unless their invoices go to somebody else. */
const numberOf = ({ feIdentification, identification }: User) =>
  withoutSeparators((isEmpty(feIdentification) ? identification : feIdentification) ?? '');

/** Whom the order's electronic invoice names. */
@Injectable({ providedIn: 'root' })
export class InvoiceData {
  private readonly checkout = inject(CheckoutState);
  private readonly open = inject(OpenOrder);
  private readonly navigation = inject(Navigation);
  private readonly profile = inject(ProfileService);
  private readonly purchaseLog = inject(PurchaseLog);
  private readonly session = inject(SessionService);
  private readonly users = inject(UserService);
  private readonly viewUtils = inject(ViewUtils);

  /** What the shop does not have yet. */
  private readonly unsaved = signal<Receiver>({});
  /**
   * "unchecked": also after a check that got no answer. "unknown": the register has no such person. "confirmed":
   * by the register or the shop's own record. "edited": by the customer, and not saved yet.
   */
  private readonly state = signal<'unchecked' | 'unknown' | 'confirmed' | 'edited'>('unchecked');

  readonly user = computed<User>(() => ({ ...this.session.getPrincipal(), ...this.unsaved() }));
  readonly isFEInfoLoaded = computed(() => this.state() === 'confirmed' || this.state() === 'edited');
  readonly isUnknown = computed(() => this.state() === 'unknown');
  readonly isFEInfoChanged = computed(() => Object.keys(this.unsaved()).length > 0);

  constructor() {
    inject(Events)
      .on(AppConfig.event.SESSSION_RESET)
      .pipe(takeUntilDestroyed())
      .subscribe(() => {
        this.unsaved.set({});
        this.state.set('unchecked');
      });
  }

  /** Fills gaps from the profile and looks the receiver's name up. */
  async verifyFEInfo(): Promise<void> {
    if (this.state() === 'edited') return;
    this.state.set('unchecked');
    // Filled in by an earlier check, while the profile may have changed since.
    this.unsaved.set({});
    // The indicator appears while the shop is asked already, and stays until all is known: a finger would open the
    // editor without what is still to come.
    const search = this.findReceiver();
    await this.viewUtils.whileLoading(() => search, '');
  }

  async showFEInput(): Promise<void> {
    const closed = await this.navigation.openModal('EditProfileFEPage', { user: this.user() });
    if (!closed?.result) return;
    const { feIdentification, feIdentificationType, feFullName, feEmail } = closed.result;
    this.change({ feIdentification, feIdentificationType, feFullName, feEmail });
    this.state.set('edited');
  }

  /**
   * Whether the purchase may go on with this receiver; the customer is told when not. An order that is paid already
   * is only saved again, which nothing here may hold up.
   */
  async require(): Promise<boolean> {
    if (this.checkout.isSettled()) return true;
    if (this.state() === 'unchecked') await this.verifyFEInfo();
    if (this.isUnknown()) this.viewUtils.tell('messages.feDataRequired');
    return this.isFEInfoLoaded();
  }

  /** Saves a changed receiver. Resolves to whether the purchase may go on. */
  async saveUser(): Promise<boolean> {
    if (!this.isFEInfoChanged()) {
      this.log('CHECKOUT');
      return true;
    }
    this.log('CHECKOUT GUARDADO DE DATOS F.E');
    try {
      await this.viewUtils.whileLoading(() => this.profile.saveWithDefaults(this.unsaved()), '');
    } catch {
      this.viewUtils.tell('messages.dataNotSaved');
      return this.checkout.isSettled();
    }
    this.unsaved.set({});
    this.state.set('confirmed');
    this.log('CHECKOUT GUARDADO DE DATOS F.E, LISTO!');
    return true;
  }

  /** Installments need no confirmed receiver, but one that the customer has entered must not be lost. */
  async saveEdits(): Promise<boolean> {
    return this.state() !== 'edited' || this.saveUser();
  }

  private async findReceiver(): Promise<void> {
    const findName = (number: string) =>
      firstValueFrom(this.users.searchPersonNameById(number)).catch(() => undefined);
    // The profile mostly confirms the number that the phone has, so nobody waits for both in turn.
    const expected = numberOf(this.user());
    const early = findName(expected);
    await this.profile.read().catch(() => undefined);
    // What an incomplete record lacks would be taken for gaps, and replace what the shop has.
    if (!this.profile.isComplete()) return this.viewUtils.tell('messages.noAnswer');

    const user = this.user();
    if (isEmpty(user.feEmail)) this.change({ feEmail: user.email });
    if (isEmpty(user.feIdentificationType)) this.change({ feIdentificationType: user.identificationType });

    const isOwn = isEmpty(user.feIdentification);
    const isKnown = !isOwn && !isEmpty(user.feFullName);
    // Nobody can pay meanwhile, and a receiver that the shop has can do without the register.
    const limit = isKnown ? timeLimits.read : AppConfig.app.timeout;
    const number = numberOf(user);
    const lookUp = number === expected ? early : findName(number);
    const answer =
      isKnown && hasTypedName(this.user().feIdentificationType)
        ? user.feFullName
        : await within(limit, lookUp).catch(() => undefined);
    if (user.userId !== this.user().userId) return;
    if (answer === null) this.state.set('unknown');
    if (answer === undefined) this.viewUtils.tell('messages.noAnswer');
    const name = answer === undefined && isKnown ? user.feFullName : answer;
    if (!name) return;
    if (isOwn) {
      this.change({ feIdentification: user.identification, feIdentificationType: user.identificationType });
    }
    if (name !== user.feFullName) this.change({ feFullName: name });
    this.state.set('confirmed');
  }

  private change(receiver: Receiver): void {
    this.unsaved.update((unsaved) => ({ ...unsaved, ...receiver }));
  }

  private log(moment: string): void {
    const step = cartStep(this.open.order().orderId, `DATOS DE USUARIO (${moment})`);
    this.purchaseLog.addPurchaseLog(step, { ...this.user(), picture: null });
  }
}
