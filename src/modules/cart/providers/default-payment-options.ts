import { inject, Injectable, signal } from '@angular/core';
import { firstValueFrom, Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { InstallmentMethod } from '@/modules/orders/model/installments';
import { Card } from '@/modules/profile/model/card';
import { WayToPay, wayToPay } from '@/modules/profile/model/way-to-pay';
import { CardService } from '@/modules/profile/providers/card-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Events } from '@/util/events';
import { textOf } from '@/util/texts';
import { LenderRegistry } from './lender-registry';

const { event } = AppConfig;
const { PAYMENT_OPTION } = AppConfig.session;

/** The card data that the shop stores for a payment option without a card, such as cash. */
export const NO_CARD: Card = { cardNumber: '0000', expirationDate: '00-0000', ccvCode: '000', default: 'N' };

/** The ways that are open to everybody, and the event that tells that one has been saved. */
const OPEN_WAYS = {
  cash: event.SHOPPING_CART_CASH_ADDED,
  sinpe: event.SHOPPING_CART_SINPE_ADDED,
} as const satisfies Record<Exclude<WayToPay, 'card' | 'installment'>, string>;
type OpenWay = keyof typeof OPEN_WAYS;

/** The checkout lists only saved payment options, so cash, SINPE Móvil and each lender are saved as one. */
@Injectable({ providedIn: 'root' })
export class DefaultPaymentOptions {
  private readonly cards = inject(CardService);
  private readonly events = inject(Events);
  private readonly lenderRegistry = inject(LenderRegistry);
  private readonly sessionManager = inject(SessionManagerService);

  /** Whether cash or SINPE Móvil may still join the customer's options. */
  readonly isAdding = signal(false);
  private own: Promise<Card[] | null> = Promise.resolve(null);
  private financed = Promise.resolve();

  /** Adds those that are missing. No two checks add at the same time, or both would add the same option. */
  async checkForDefaultPaymentMethods(lenders$: Observable<InstallmentMethod[]>): Promise<void> {
    const isCurrent = this.sessionManager.getSession().watch();
    this.own = this.own.then(() => this.ensureOwn());
    const options = await this.own;
    // The lenders may be slow to answer, and hold up nothing but their own options.
    const lenders = options && (await firstValueFrom(lenders$).catch(() => []));
    if (!lenders) return;
    this.financed = this.financed.then(async () => {
      if (isCurrent()) await Promise.all(lenders.map((lender) => this.ensureLender(lender, options)));
    });
    await this.financed;
  }

  /** Cash and SINPE Móvil. Resolves to the options from before; to null when they cannot be read. */
  private async ensureOwn(): Promise<Card[] | null> {
    const isCurrent = this.sessionManager.getSession().watch();
    if (!this.sessionManager.isAuthenticated()) return null;
    this.isAdding.set(true);
    try {
      const options = await firstValueFrom(this.sessionManager.getDataSet(PAYMENT_OPTION)).catch(() => null);
      if (!options || !isCurrent()) return null;
      await Promise.all((Object.keys(OPEN_WAYS) as OpenWay[]).map((way) => this.ensure(way, options)));
      return options;
    } finally {
      this.isAdding.set(false);
    }
  }

  private async ensure(way: OpenWay, options: Card[]): Promise<void> {
    if (options.some((option) => wayToPay(option) === way)) return;
    await this.add({ issuer: way, cardName: textOf(`paymentMethod.${way}`) });
    this.events.publish(OPEN_WAYS[way]);
  }

  private async ensureLender(lender: InstallmentMethod, options: Card[]): Promise<void> {
    const { descripcion: name } = lender;
    if (!name || this.lenderRegistry.isInstallmentPaymentRegistered(lender)) return;
    if (options.some((option) => wayToPay(option) === 'installment' && option.cardName === name)) {
      this.lenderRegistry.setInstallmentMethodRegistered(lender);
      return;
    }
    if (await this.add({ issuer: 'installment', cardName: name })) {
      this.lenderRegistry.setInstallmentMethodRegistered(lender);
    }
    // Lenders have no event of their own.
    this.events.publish(event.SHOPPING_CART_SINPE_ADDED);
  }

  /** Resolves to whether the customer who is signed in has the option now. */
  private async add(option: Card): Promise<boolean> {
    const isCurrent = this.sessionManager.getSession().watch();
    const added = await this.cards.addCard({ ...NO_CARD, ...option }).catch(() => null);
    if (!isCurrent()) return false;
    // The shop may have saved the option although the request failed. Without a fresh list, the next check would add
    // it a second time.
    await this.sessionManager.reloadDataSet(PAYMENT_OPTION, () => []);
    return !!added && isCurrent();
  }
}
