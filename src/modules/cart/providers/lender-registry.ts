import { Injectable } from '@angular/core';
import { AppConfig } from '@/config/config';
import type { InstallmentMethod } from '@/modules/orders/model/installments';

const KEY = AppConfig.session.INSTALLMENT_PAYMENT_REGISTERED;

/** The lenders for which this phone has given the customer a payment option already. */
@Injectable({ providedIn: 'root' })
export class LenderRegistry {
  isInstallmentPaymentRegistered({ id_config }: InstallmentMethod): boolean {
    return this.read().some((lender) => String(lender.id_config) === String(id_config));
  }

  setInstallmentMethodRegistered(lender: InstallmentMethod): void {
    this.write([...this.read(), lender]);
  }

  /** For a removed payment option, which carries its lender's name: the cart will add it again. */
  unregister(name: string): void {
    this.write(this.read().filter(({ descripcion }) => descripcion !== name));
  }

  clear(): void {
    this.write([]);
  }

  private read(): InstallmentMethod[] {
    try {
      const lenders: unknown = JSON.parse(localStorage.getItem(KEY) ?? '[]');
      return Array.isArray(lenders) ? (lenders as InstallmentMethod[]) : [];
    } catch {
      return [];
    }
  }

  private write(lenders: InstallmentMethod[]): void {
    try {
      if (lenders.length > 0) localStorage.setItem(KEY, JSON.stringify(lenders));
      else localStorage.removeItem(KEY);
    } catch {
      // The customer's own list of options still tells which lenders they have.
    }
  }
}
