import { computed, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { firstValueFrom } from 'rxjs';
import { AppConfig } from '@/config/config';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { cartStep, PurchaseLog } from '@/modules/orders/providers/purchase-log';
import { hasTypedName, isWhole, missingFrom, Receiver } from '@/modules/profile/model/invoice-receiver';
import { ProfileService } from '@/modules/profile/providers/profile-service';
import { UserService } from '@/modules/security/providers/user-service';
import { User } from '@/modules/session/model/user';
import { SessionService } from '@/modules/session/providers/session-service';
import { timeLimits } from '@/platform/http/native-http';
import { Navigation } from '@/platform/navigation/navigation';
import { Events } from '@/util/events';
import { registeredNumber } from '@/util/identification';
import { StringUtils } from '@/util/string-utils';
import { within } from '@/util/within';
import { CheckoutState } from './checkout-state';

const { isEmpty } = StringUtils;

/** Whom the order's electronic invoice names. */
@Injectable({ providedIn: 'root' })
export class InvoiceData {
  private readonly checkout = inject(CheckoutState);
  private readonly cart = inject(OpenOrder);
  private readonly navigation = inject(Navigation);
  private readonly profile = inject(ProfileService);
  private readonly purchaseLog = inject(PurchaseLog);
  private readonly session = inject(SessionService);
  private readonly users = inject(UserService);
  private readonly viewUtils = inject(ViewUtils);

  /** What the shop does not have yet. */
  private readonly unsaved = signal<Receiver>({});
  /**
   * "unchecked": also after a check that got no answer. "nameless": neither the register nor the shop has a name.
   * "confirmed": by one of them. "edited": by the customer, and not saved yet.
   */
  private readonly state = signal<'unchecked' | 'nameless' | 'confirmed' | 'edited'>('unchecked');
  /** Whom the register has named last. */
  private registered: Receiver = {};

  readonly user = computed<User>(() => ({ ...this.session.getPrincipal(), ...this.unsaved() }));
  readonly isFEInfoLoaded = computed(() => this.state() === 'confirmed' || this.state() === 'edited');
  /**
   * Whether the civil register does not know the receiver's number. False for passports and other documents: the
   * register does not have them, and the customer types the name.
   */
  readonly isUnknown = computed(
    () => this.state() === 'nameless' && !hasTypedName(this.user().feIdentificationType),
  );
  readonly isFEInfoChanged = computed(() => Object.keys(this.unsaved()).length > 0);

  constructor() {
    inject(Events)
      .on(AppConfig.event.SESSSION_RESET)
      .pipe(takeUntilDestroyed())
      .subscribe(() => {
        this.unsaved.set({});
        this.state.set('unchecked');
        this.registered = {};
      });
  }

  /** Fills gaps from the profile and looks the receiver's name up. */
  async verifyFEInfo(): Promise<void> {
    if (this.state() === 'edited') return;
    this.state.set('unchecked');
    // Filled in by an earlier check, while the profile may have changed since.
    this.unsaved.set({});
    // The requests start first, so that they do not wait for the indicator. It stays until the last response, because
    // the customer could otherwise open the editor while data is missing.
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
    // True if the app was in the background for long before the filled-in fields were saved. The customer may have
    // corrected the receiver on the web site meanwhile, so the data is checked again.
    const isDoubtful = this.isFEInfoChanged() && !this.profile.isComplete();
    if (this.state() === 'unchecked' || isDoubtful) await this.verifyFEInfo();
    if (this.state() === 'nameless') this.viewUtils.tell('messages.feDataRequired');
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
    const before = this.user();
    const expected = { ...before, ...missingFrom(before) };
    // Looks the name up while the profile loads, because the profile mostly has the same identification number. A
    // number without a type has to wait: it may be that of a passport, which the register does not have.
    const early = isEmpty(expected.feIdentificationType) ? null : this.findName(expected);
    // The loading indicator blocks the screen meanwhile. If the invoice data is complete, the app waits for the profile
    // only a short time and then goes on without it.
    const patience = isWhole(before) ? timeLimits.read : AppConfig.app.timeout;
    await within(patience, this.profile.read()).catch(() => undefined);
    if (before.userId !== this.user().userId) return;
    if (!this.profile.isComplete()) {
      // The profile could not be read. A field that is empty on the phone may have a value at the shop, which a value
      // filled in here would replace.
      if (isWhole(before)) this.state.set('confirmed');
      else this.viewUtils.tell('messages.noAnswer');
      return;
    }

    const stored = this.user();
    const isNamed = !isEmpty(stored.feIdentification) && !isEmpty(stored.feFullName);
    this.change(missingFrom(stored));
    const receiver = this.user();
    const known: Receiver = isNamed ? stored : isSame(receiver, this.registered) ? this.registered : {};
    const lookUp = (isSame(receiver, expected) && early) || this.findName(receiver);
    const limit = known.feFullName ? timeLimits.read : AppConfig.app.timeout;
    const answer = await within(limit, lookUp).catch(() => undefined);
    if (before.userId !== this.user().userId) return;
    if (answer) this.registered = { ...receiver, feFullName: answer };
    const name = answer ?? known.feFullName;
    if (name && name !== stored.feFullName) this.change({ feFullName: name });
    if (name) this.state.set('confirmed');
    else if (answer === null) this.state.set('nameless');
    else this.viewUtils.tell('messages.noAnswer');
  }

  /** Resolves to null for whom the register does not know, to undefined when it does not answer. */
  private async findName({ feIdentificationType, feIdentification }: Receiver) {
    if (hasTypedName(feIdentificationType)) return null;
    return firstValueFrom(this.users.searchPersonNameById(feIdentification)).catch(() => undefined);
  }

  private change(receiver: Receiver): void {
    this.unsaved.update((unsaved) => ({ ...unsaved, ...receiver }));
  }

  private log(moment: string): void {
    const step = cartStep(this.cart.order().orderId, `DATOS DE USUARIO (${moment})`);
    this.purchaseLog.addPurchaseLog(step, { ...this.user(), picture: null });
  }
}

const isSame = (one: Receiver, other: Receiver): boolean =>
  registeredNumber(one.feIdentification) === registeredNumber(other.feIdentification) &&
  one.feIdentificationType === other.feIdentificationType;
