import { computed, inject, Injectable } from '@angular/core';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import {
  Charge,
  heldCharges,
  isToReturn,
  isUnknown,
  isUnreturned,
  LedgerEntry,
  sumOf,
} from '@/modules/ledger/model/charge';
import { Group, Outcome, Payment, PaymentResult, Purchase, Send } from '@/modules/payments/model/payment';
import { PAY_AGAIN, PAYMENT_UNKNOWN, RETURN_FAILED } from '@/modules/payments/model/payment-texts';
import { BankPages } from './bank-pages';
import { Account, Ledger } from '@/modules/ledger/providers/ledger';
import { PaymentTurn } from '@/modules/ledger/providers/payment-turn';

/** "asking": the customer answers the app's questions; "bank": they are on their bank's page. */
export type PaymentProgress = 'idle' | 'asking' | 'paying' | 'bank';

const CANCELLED = { kind: 'cancelled' } as const;

/**
 * The one road for money: settle what the ledger holds, charge each group, place the purchase, or return
 * everything. It knows no way to pay and no screen.
 */
@Injectable({ providedIn: 'root' })
export class PaymentFlow {
  private readonly bankPages = inject(BankPages);
  private readonly ledger = inject(Ledger);
  private readonly turn = inject(PaymentTurn);
  private readonly viewUtils = inject(ViewUtils);

  /** Purchases whose save failed without a charge to remember it by; the shop may have them all the same. */
  private readonly unconfirmed = new Map<string, unknown>();

  readonly progress = computed<PaymentProgress>(() =>
    this.bankPages.isShowing() ? 'bank' : this.turn.stage(),
  );

  /**
   * One press of a pay button. `prepare` makes the screen's checks, asks its question, and resolves to what
   * is to be paid. A press while another payment runs is cancelled.
   */
  pay<T, Reason>(prepare: () => Promise<Payment<T, Reason> | undefined>): Promise<PaymentResult<T, Reason>> {
    return this.alone(async () => {
      const payment = await prepare();
      if (!payment) return CANCELLED;
      this.turn.stage.set('paying');
      const result = await this.settleAndCharge(payment);
      await payment.ended?.(result);
      return result;
    });
  }

  /**
   * Finishes what an earlier payment has left, and charges nothing: a covered purchase is placed, a part of
   * one is returned. `onCovered` runs before the save is repeated.
   */
  resume<T>(purchase: Purchase<T>, onCovered?: () => void): Promise<PaymentResult<T, never>> {
    return this.alone<T, never>(async () => {
      const stored = await this.ledger.read<T>(purchase.id);
      if (!stored?.authorization && !stored?.charges.some(isToReturn)) return CANCELLED;
      this.turn.stage.set('paying');
      if (stored.authorization) {
        onCovered?.();
        return this.place(purchase, stored, true);
      }
      const account = new Account(this.ledger, stored);
      await this.giveBack(purchase, account);
      const unreported = account.charges.filter((charge) => isUnreturned(charge) && !charge.reported);
      for (const { id } of unreported) await account.update(id, { reported: true });
      return unreported.length > 0 ? { kind: 'unknown', unreturned: true } : CANCELLED;
    });
  }

  private alone<T, Reason>(work: () => Promise<PaymentResult<T, Reason>>): Promise<PaymentResult<T, Reason>> {
    const payment = () =>
      work().catch((failure: unknown) => ({ kind: 'failed', failure, unreturned: false }) as const);
    return this.turn.take(payment) ?? Promise.resolve(CANCELLED);
  }

  private async settleAndCharge<T, Reason>(payment: Payment<T, Reason>): Promise<PaymentResult<T, Reason>> {
    const { purchase, record, method, groups } = payment;
    const attempt = { method: method.name, total: sumOf(groups), record };
    if (!groups.every(({ amount }) => amount >= 0)) throw new Error('There is no such amount');

    const userId = this.ledger.userId();
    const stored = await this.ledger.read<T>(purchase.id);
    if (stored?.authorization) {
      method.covered?.(stored.authorization);
      return this.place(purchase, stored, true);
    }
    const account = new Account(
      this.ledger,
      stored ?? { orderId: purchase.id, userId, revision: 0, charges: [], ...attempt },
    );

    if (this.unconfirmed.has(purchase.id) && (await purchase.isPlaced?.())) {
      return this.finish(
        purchase,
        { ...account.entry, record: this.unconfirmed.get(purchase.id) as T },
        true,
      );
    }
    await this.giveBack(purchase, account);
    if (!(await this.mayChargeAgain(account))) return CANCELLED;
    await account.begin(attempt);

    const reason = account.entry.authorization ? undefined : await payment.check?.();
    if (reason !== undefined) return { kind: 'refused', reason, unreturned: false };
    const stop = await this.chargeGroups(payment, account).catch(
      (failure: unknown) => ({ kind: 'failed', failure }) as const,
    );
    // What covers the total is placed, whatever went wrong after the last charge.
    if (!stop || account.entry.authorization) return this.place(purchase, account.entry, false);

    await this.giveBack(purchase, account);
    return { ...stop, unreturned: account.charges.some(isUnreturned) };
  }

  /** Resolves to the outcome that has stopped the payment, if one has. */
  private async chargeGroups<T, Reason>({ method, groups }: Payment<T, Reason>, account: Account<T>) {
    if (!method.charge) return undefined;
    for (const group of groups.filter(({ amount }) => amount > 0)) {
      if (account.entry.authorization) return undefined;
      const send = this.sender(account, { method: method.name, returns: method.returns }, group);
      const outcome = await method.charge(group, send, heldCharges(account.entry));
      if (outcome.kind !== 'accepted') return outcome;
    }
    if (account.entry.total > 0 && !account.entry.authorization) throw new Error('The charges fall short');
    return undefined;
  }

  private sender<T>(account: Account<T>, kind: Pick<Charge, 'method' | 'returns'>, { months }: Group): Send {
    return async <Reason>(
      { amount, receipt = {} }: Parameters<Send>[0],
      request: () => Promise<Outcome<Reason>>,
    ): Promise<Outcome<Reason>> => {
      const id = await account.note({ ...kind, amount, months, receipt });
      const answer = await request().catch((): Outcome<Reason> => ({ kind: 'unknown' }));
      const outcome: Outcome<Reason> =
        answer.kind === 'accepted' && !answer.authorization.trim() ? { kind: 'unknown' } : answer;
      if (outcome.kind === 'accepted') {
        const { authorization } = outcome;
        await account.update(id, {
          state: 'accepted',
          authorization,
          receipt: { ...receipt, ...outcome.receipt },
        });
      } else if (outcome.kind === 'refused') {
        if (outcome.receipt)
          await account.update(id, { state: 'disputed', receipt: { ...receipt, ...outcome.receipt } });
        else await account.forget(id);
      }
      return outcome;
    };
  }

  private async giveBack<T>(purchase: Purchase<T>, account: Account<T>): Promise<void> {
    for (const charge of account.charges.filter(isToReturn)) {
      const returned = await purchase.refund?.(charge).then(
        () => true,
        () => false,
      );
      if (returned) await account.update(charge.id, { returned: true });
    }
  }

  /** While money of an earlier attempt may still be with the bank, only the customer can decide to pay again. */
  private async mayChargeAgain<T>(account: Account<T>): Promise<boolean> {
    const doubtful = account.charges.filter((charge) => isUnknown(charge) || isUnreturned(charge));
    if (doubtful.length === 0) return true;
    this.turn.stage.set('asking');
    const problem = doubtful.some(isUnreturned) ? RETURN_FAILED : PAYMENT_UNKNOWN;
    if (!(await this.viewUtils.showConfirm(`${problem}. ${PAY_AGAIN}`))) return false;
    this.turn.stage.set('paying');
    for (const { id } of doubtful) await account.update(id, { waived: true });
    return true;
  }

  private async place<T>(
    purchase: Purchase<T>,
    entry: LedgerEntry<T>,
    repeated: boolean,
  ): Promise<PaymentResult<T, never>> {
    const { record, authorization } = entry;
    try {
      await purchase.place(record, { authorization, repeated });
    } catch (failure) {
      // The shop may refuse a repeated save because the first one did arrive.
      if (!repeated || !(await purchase.isPlaced?.().catch(() => false))) {
        if (!authorization) this.unconfirmed.set(purchase.id, record);
        return { kind: 'unplaced', record, failure, authorization, repeated };
      }
    }
    return this.finish(purchase, entry, repeated);
  }

  private async finish<T>(
    purchase: Purchase<T>,
    entry: LedgerEntry<T>,
    repeated: boolean,
  ): Promise<PaymentResult<T, never>> {
    const { record, authorization } = entry;
    this.unconfirmed.delete(purchase.id);
    await this.ledger.remove(purchase.id);
    purchase.placed?.(record);
    return { kind: 'placed', record, paid: sumOf(heldCharges(entry)), authorization, repeated };
  }
}
