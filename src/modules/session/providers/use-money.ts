import { inject } from '@angular/core';
import { formatAmount } from '@/util/amount';
import { SessionManagerService } from './session-manager-service';

/**
 * Writes amounts in the customer's currency: "₡12,500", or `spaced` "₡ 12,500", which never breaks in two. Call it
 * where a component is constructed.
 */
export function useMoney({ spaced = false } = {}): (amount: number | null | undefined) => string {
  const sessionManager = inject(SessionManagerService);
  return (amount) => formatAmount(amount, sessionManager.getCurrencySymbol() + (spaced ? '\u00a0' : ''));
}
