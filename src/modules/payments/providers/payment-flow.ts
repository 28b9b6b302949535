import { computed, inject, Injectable } from '@angular/core';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import {
  Charge,
  heldCharges,
  isSettled,
  LedgerEntry,
  nextStep,
  restOf,
  sumOf,
} from '@/modules/ledger/model/charge';
import { Account } from '@/modules/ledger/providers/account';
import { Ledger } from '@/modules/ledger/providers/ledger';
import { PaymentStage, PaymentTurn } from '@/modules/ledger/providers/payment-turn';
import {
  Group,
  Outcome,
  Payment,
  PaymentMethod,
  PaymentResult,
  Pending,
  Purchase,
  Send,
} from '@/modules/payments/model/payment';
import {
  PAY_AGAIN,
  PAYMENT_UNKNOWN,
  receivedText,
  RETURN_FAILED,
} from '@/modules/payments/model/payment-messages';
import { succeeds } from '@/util/succeeds';
import { BankPages } from './bank-pages';

const CANCELLED = { kind: 'cancelled' } as const;
const UNKNOWN = { kind: 'unknown' } as const;

type Refusal<Reason> = Extract<PaymentResult<unknown, Reason>, { kind: 'refused' }>;

/**
 * The one road for money: finish what the ledger holds, charge each group, place the purchase, or return
 * everything. It knows no way to pay and no screen.
 */
@Injectable({ providedIn: 'root' })
export class PaymentFlow {
  private readonly bankPages = inject(BankPages);
  private readonly ledger = inject(Ledger);
  private readonly turn = inject(PaymentTurn);
  private readonly viewUtils = inject(ViewUtils);

  /** Purchases whose follow-up runs. */
  private readonly followed = new Set<string>();

  /** Purchases that this phone could not place. Their save may still arrive. */
  private readonly unplaced = new Set<string>();

  /** "bank": the customer is on their bank's page. */
  readonly progress = computed<PaymentStage | 'bank'>(() =>
    this.bankPages.isShowing() ? 'bank' : this.turn.stage(),
  );

  /**
   * One press of a pay button. `prepare` makes the screen's checks, asks its question, and resolves to what
   * is to be paid. A press while another payment runs is cancelled.
   */
  pay<T, Reason>(
    prepare: () => Promise<Payment<T, Reason> | Refusal<Reason> | undefined>,
  ): Promise<PaymentResult<T, Reason>> {
    return this.alone(async () => {
      const payment = await prepare();
      if (!payment) return CANCELLED;
      if ('kind' in payment) return payment;
      this.turn.stage.set('paying');
      const result = await this.finishAndCharge(payment);
      await payment.ended?.(result);
      return result;
    });
  }

  /**
   * Finishes what an earlier payment has left, and charges nothing: a settled purchase is placed, a part of one is
   * returned, and what can be neither is told. `onRepeat` runs before the save is repeated.
   */
  resume<T>(purchase: Purchase<T>, onRepeat?: () => void): Promise<PaymentResult<T, never>> {
    return this.alone<T, never>(async () => {
      const stored = await this.ledger.read<T>(purchase.id);
      if (!stored || !isUnfinished(stored)) return CANCELLED;
      this.turn.stage.set('paying');
      const account = new Account(this.ledger, stored);
      const ending = await this.complete(purchase, account, onRepeat);
      if (ending) return ending;
      await this.giveBack(purchase, account);
      const unreturned = account.charges.some(isUnreturned);
      const markTold = this.news(account);
      return markTold ? { kind: 'unknown', unreturned, markTold } : CANCELLED;
    });
  }

  private alone<T, Reason>(work: () => Promise<PaymentResult<T, Reason>>): Promise<PaymentResult<T, Reason>> {
    const payment = () =>
      work().catch((failure: unknown) => ({ kind: 'failed', failure, unreturned: false }) as const);
    return this.turn.take(payment) ?? Promise.resolve(CANCELLED);
  }

  private async finishAndCharge<T, Reason>(payment: Payment<T, Reason>): Promise<PaymentResult<T, Reason>> {
    const { purchase, record, method, groups } = payment;
    const terms = { method: method.name, total: sumOf(groups), record };
    if (!groups.every(({ amount }) => amount >= 0)) throw new Error('There is no such amount');

    const userId = this.ledger.userId();
    const stored = await this.ledger.read<T>(purchase.id);
    const account = new Account(
      this.ledger,
      stored ?? { orderId: purchase.id, userId, revision: 0, charges: [], ...terms },
    );
    const ending = await this.complete(purchase, account, (authorization) => method.covered?.(authorization));
    if (ending) return ending;
    await this.giveBack(purchase, account);
    if (!(await this.mayCharge(account, method))) return CANCELLED;
    await account.begin(terms);

    const reason = account.entry.authorization ? undefined : await payment.check?.();
    if (reason !== undefined) return { kind: 'refused', reason, unreturned: false };
    const stop = await this.chargeGroups(payment, account).catch(
      (failure: unknown) => ({ kind: 'failed', failure }) as const,
    );
    // What covers the total is placed, whatever went wrong after the last charge.
    if (!stop || account.entry.authorization) return this.place(purchase, account, false);

    const charged = sumOf(heldCharges(account.entry));
    await this.giveBack(purchase, account);
    const returned = restOf(charged, heldCharges(account.entry));
    return {
      ...stop,
      unreturned: account.charges.some(isUnreturned),
      returned,
      markTold: this.news(account),
    };
  }

  /** Resolves to the outcome that has stopped the payment, if one has. */
  private async chargeGroups<T, Reason>({ method, groups }: Payment<T, Reason>, account: Account<T>) {
    if (!method.charge) return undefined;
    for (const group of groups.filter(({ amount }) => amount > 0)) {
      if (account.entry.authorization) return undefined;
      const send = this.sender(account, method, group);
      const outcome = await method.charge(group, send, heldCharges(account.entry));
      if (outcome.waiting) {
        const { payer, sent } = outcome.waiting;
        await account.setWaiting(payer, sent, { method: method.name, months: group.months });
      }
      if (outcome.kind !== 'accepted') return outcome;
    }
    if (account.entry.total > 0 && !account.entry.authorization) throw new Error('The charges fall short');
    return undefined;
  }

  private sender<T>(account: Account<T>, method: PaymentMethod, { months }: Group): Send {
    const returnable = method.returns !== 'none';
    return async <Reason, Step = never>(
      { amount, receipt = {} }: Parameters<Send>[0],
      request: () => Promise<Outcome<Reason> | Pending<Step>>,
    ): Promise<Outcome<Reason> | Pending<Step>> => {
      const id = await account.note({
        method: method.name,
        amount,
        months,
        receipt,
        returnable: method.returns === 'all',
      });
      const outcome = await request().catch(() => UNKNOWN);
      switch (outcome.kind) {
        case 'accepted': {
          const { authorization } = outcome;
          // The money may have been taken, but nothing proves to the shop that it was.
          if (!authorization.trim()) return UNKNOWN;
          const answered = { ...receipt, ...outcome.receipt };
          await account.update(id, { state: 'accepted', returnable, authorization, receipt: answered });
          break;
        }
        case 'refused':
          if (outcome.receipt) {
            const answered = { ...receipt, ...outcome.receipt };
            await account.update(id, { state: 'disputed', returnable, receipt: answered });
          } else await account.forget(id);
          break;
        case 'pending':
          await account.forget(id);
      }
      return outcome;
    };
  }

  private async giveBack<T>(purchase: Purchase<T>, account: Account<T>): Promise<void> {
    const open = account.charges.filter(isUnreturned);
    const giveBack = async (charge: Charge) => !!purchase.refund && succeeds(purchase.refund(charge));
    // A `told` charge could not be returned before. Such returns are repeated all at once, so that the customer waits
    // less.
    const repeated = new Map(open.filter(isTold).map((charge) => [charge, giveBack(charge)]));
    for (const charge of open)
      if (await (repeated.get(charge) ?? giveBack(charge))) await account.forget(charge.id);
  }

  /**
   * Returns a function that marks the open charges as `told`, to be called once the customer has been told of them.
   * Undefined if there is no open charge that the customer has not heard of.
   */
  private news<T>({ charges, entry }: Account<T>): (() => Promise<void>) | undefined {
    const isNews = (charge: Charge) =>
      charge.state !== 'told' && ['return', 'tell'].includes(nextStep(charge));
    const ids = charges.filter(isNews).map(({ id }) => id);
    if (ids.length === 0) return undefined;
    return this.later<T>(entry, async (account) => {
      for (const id of ids) await account.update(id, { state: 'told' });
    });
  }

  /**
   * For a purchase that is paid, but that the shop has cancelled or placed with another payment. The app does not give
   * the money back: it tells the customer to call the call centre.
   */
  private giveUp<T>(purchase: Purchase<T>, { entry }: Account<T>): PaymentResult<T, never> {
    purchase.givenUp?.(entry.record);
    const markTold = this.later<T>(entry, async (account) => {
      for (const { id } of account.charges) await account.update(id, { state: 'told', returnable: false });
      await account.setStage();
    });
    return { kind: 'unknown', unreturned: false, markTold };
  }

  private later<T>(
    { orderId }: LedgerEntry<T>,
    change: (account: Account<T>) => Promise<void>,
  ): () => Promise<void> {
    return async () => {
      await this.turn.take(async () => {
        const latest = await this.ledger.read<T>(orderId).catch(() => null);
        if (latest) await change(new Account(this.ledger, latest));
      });
    };
  }

  /**
   * Resolves to whether the payment may go on. Asks the customer first if they might pay twice: an earlier charge may
   * have been taken and not returned, or they have sent SINPE Móvil transfers and now pay in another way.
   */
  private async mayCharge<T>(account: Account<T>, method: PaymentMethod): Promise<boolean> {
    const doubtful = account.charges.filter((charge) => ['return', 'tell', 'ask'].includes(nextStep(charge)));
    const received = receivedText(
      account.charges.filter((charge) => charge.method !== method.name && !doubtful.includes(charge)),
    );
    if (!received && doubtful.length === 0) return true;

    const problem = doubtful.some(isUnreturned) ? RETURN_FAILED : PAYMENT_UNKNOWN;
    this.turn.stage.set('asking');
    const question = received + (doubtful.length > 0 ? `${problem}. ` : '') + PAY_AGAIN;
    if (!(await this.viewUtils.showConfirm(question))) return false;
    this.turn.stage.set('paying');
    // Transfers that were received keep their state: they count if the customer goes back to SINPE Móvil.
    for (const { id } of doubtful) await account.update(id, { state: 'waived' });
    return true;
  }

  /** Ends a settled purchase without charging it; resolves to nothing for any other. */
  private async complete<T>(
    purchase: Purchase<T>,
    account: Account<T>,
    onRepeat?: (authorization: string) => void,
  ): Promise<PaymentResult<T, never> | undefined> {
    const { authorization, stage, record } = account.entry;
    if (stage === 'placed') {
      void this.followUp(purchase, account);
      return CANCELLED;
    }
    const mayBePlaced = stage === 'placing' || (!stage && this.unplaced.has(purchase.id));
    if (!authorization && !mayBePlaced) return undefined;
    const state = await purchase.state(record, authorization).catch((failure: unknown) => ({ failure }));
    if (state === 'placed') return this.finish(purchase, account, true);
    // Until the shop has answered, nothing may be paid or saved.
    if (typeof state === 'object')
      return { kind: 'unplaced', record, authorization, repeated: true, ...state };
    if (!authorization) {
      await account.setStage();
      return undefined;
    }
    if (state === 'gone') return this.giveUp(purchase, account);
    onRepeat?.(authorization);
    return this.place(purchase, account, true);
  }

  private async place<T>(
    purchase: Purchase<T>,
    account: Account<T>,
    repeated: boolean,
  ): Promise<PaymentResult<T, never>> {
    const { record, authorization } = account.entry;
    const receipt = heldCharges(account.entry).at(-1)?.receipt;
    await account.setStage('placing');
    try {
      await purchase.place(record, { authorization, receipt, repeated });
    } catch (failure) {
      // The save may have arrived although it failed, and a repeated one is refused when the first did.
      const state = await purchase.state(record, authorization).catch(() => undefined);
      if (state === 'gone' && authorization) return this.giveUp(purchase, account);
      if (state !== 'placed') {
        if (state === 'open') await account.setStage();
        this.unplaced.add(purchase.id);
        return { kind: 'unplaced', record, failure, authorization, repeated };
      }
    }
    return this.finish(purchase, account, repeated);
  }

  private async finish<T>(
    purchase: Purchase<T>,
    account: Account<T>,
    repeated: boolean,
  ): Promise<PaymentResult<T, never>> {
    const { record, authorization } = account.entry;
    const waiting = account.charges.filter(
      ({ state, method }) => state === 'waiting' && method === account.entry.method,
    );
    const paid = sumOf([...heldCharges(account.entry), ...waiting]);
    await account.setStage('placed');
    purchase.placed?.(record);
    void this.followUp(purchase, account);
    return { kind: 'placed', record, paid, authorization, repeated };
  }

  /** For a purchase that may have been placed earlier. Unlike `resume` it holds up no payment. */
  async repeatFollowUp<T>(purchase: Purchase<T>): Promise<void> {
    const stored = await this.ledger.read<T>(purchase.id);
    if (stored?.stage === 'placed') await this.followUp(purchase, new Account(this.ledger, stored));
  }

  /** Nobody waits for it. The entry stays until it has been closed, and leads to the next try. */
  private async followUp<T>(purchase: Purchase<T>, account: Account<T>): Promise<void> {
    if (!purchase.followUp) return account.close();
    if (this.followed.has(purchase.id)) return;
    this.followed.add(purchase.id);
    await purchase.followUp(account.entry.record, () => account.close());
    this.followed.delete(purchase.id);
  }
}

/** Money that could be given back and has not been. */
const isUnreturned = (charge: Charge) => nextStep(charge) === 'return';

const isTold = ({ state }: Charge) => state === 'told';

const isUnfinished = (entry: LedgerEntry) =>
  (isSettled(entry) && entry.stage !== 'closed') ||
  entry.charges.some((charge) => ['return', 'tell'].includes(nextStep(charge)));
