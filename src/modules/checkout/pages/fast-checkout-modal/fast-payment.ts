import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { firstValueFrom } from 'rxjs';
import { AppConfig } from '@/config/config';
import { CartManagerService } from '@/modules/cart/providers/cart-manager-service';
import { DefaultPaymentOptions } from '@/modules/cart/providers/default-payment-options';
import { allowsCashPayment } from '@/modules/orders/model/delivery';
import { hasRealBankCards, lenderOf, listedOptions } from '@/modules/payments/model/payment-options';
import { CheckoutState } from '@/modules/checkout/providers/checkout-state';
import { InstallmentPlans } from '@/modules/checkout/providers/installment-plans';
import { InstallmentMethod } from '@/modules/orders/model/installments';
import { PaymentOptions } from '@/modules/payments/providers/payment-options';
import { Card } from '@/modules/profile/model/card';
import { isDefault } from '@/modules/profile/model/is-default';
import { Navigation } from '@/platform/navigation/navigation';
import { clean } from '@/util/clean';

/** The issuer of a card that was typed during this checkout. */
const TYPED = 'customer';

/** The ways to pay that the one-screen checkout lists, and the choice among them. */
@Injectable()
export class FastPayment {
  private readonly cart = inject(CartManagerService);
  private readonly defaults = inject(DefaultPaymentOptions);
  private readonly navigation = inject(Navigation);
  private readonly options = inject(PaymentOptions);
  private readonly plans = inject(InstallmentPlans);
  private readonly screen = inject(DestroyRef);
  private readonly state = inject(CheckoutState);

  private isFirstBuild = true;

  readonly cards = signal<readonly Card[]>([]);
  readonly lenders = signal<readonly InstallmentMethod[]>([]);
  readonly status = signal<'loading' | 'loaded' | 'failed'>('loading');
  readonly hasRealBankCards = signal(false);

  /** Once the delivery is chosen. A list that offers a choice stays as it is for another address. */
  async load(): Promise<void> {
    if (this.cards().length > 1) return;
    const lenders = this.plans.getInstallmentPayments().pipe(takeUntilDestroyed(this.screen));
    const valid = await firstValueFrom(lenders, { defaultValue: [] });
    this.lenders.set(this.cart.checkCartInstallment() ? valid : []);
    await this.fetchCards();
  }

  /** The choice stays while it is listed; otherwise the default is chosen, or cash. */
  async fetchCards(preferred?: Card['issuer']): Promise<void> {
    this.status.set('loading');
    // The cart may still be adding cash, SINPE Móvil or a lender.
    await this.defaults.idle();
    if (this.screen.destroyed) return;
    const saved = await firstValueFrom(this.options.list({ reload: this.isFirstBuild })).catch(
      (error: unknown) => console.error('Error al obtener métodos de pago:', clean(error)),
    );
    if (this.screen.destroyed) return;
    this.status.set(saved ? 'loaded' : 'failed');
    if (!saved) return;

    this.isFirstBuild = false;
    if (hasRealBankCards(saved)) this.hasRealBankCards.set(true);
    const cards = [
      ...listedOptions(saved, { freight: this.state.freight(), lenders: this.lenders() }, 'fast'),
      ...this.cards().filter(({ issuer }) => issuer === TYPED),
    ];
    this.cards.set(cards);
    const chosen = this.state.card();
    this.changeCard(
      cards.find(({ issuer }) => preferred && issuer === preferred) ??
        cards.find((card) => card === chosen || (card.cardId && card.cardId === chosen?.cardId)) ??
        cards.find(isDefault) ??
        cards.find(({ issuer }) => issuer === 'cash') ??
        null,
    );
  }

  changeCard(card: Card | null): void {
    this.state.chooseCard(card, card && lenderOf(card, this.lenders()));
    void this.plans.load();
  }

  async addNewPaymentMethod(): Promise<void> {
    const added = await this.navigation.openModal('EditPaymentOptionPage', {
      cardList: this.cards(),
      forceCashSectionHiding: !allowsCashPayment(this.state.freight()),
      newCart: true,
      newCheckout: true,
    });
    if (!added || this.screen.destroyed) return;
    if (added.issuer) return this.fetchCards(added.issuer);

    const card: Card = { ...added, description: null, default: AppConfig.app.defaultYES, issuer: TYPED };
    // Typed again, a card replaces its earlier attempt.
    const earlier = this.cards().find(
      ({ ccvCode, expirationDate }) => ccvCode === card.ccvCode && expirationDate === card.expirationDate,
    );
    this.cards.update((cards) =>
      earlier ? cards.map((one) => (one === earlier ? card : one)) : [...cards, card],
    );
    this.changeCard(card);
  }
}
