import { inject } from '@angular/core';
import { InstallmentMethod, InstallmentQuotaOption } from '@/modules/orders/model/installments';
import { PurchaseOrder } from '@/modules/orders/model/purchase-order';
import { PurchaseLog } from '@/modules/orders/providers/purchase-log';
import { CheckoutVariant } from '@/modules/payments/model/checkout-variant';
import { GreenPayTokenInfo } from '@/modules/payments/model/gateway';
import { LogLine, logLines, LogStep } from '@/modules/payments/model/log-lines';
import { Notice } from '@/modules/payments/model/notice';
import { Card } from '@/modules/profile/model/card';
import { SessionService } from '@/modules/session/providers/session-service';
import { clean } from '@/util/clean';
import { RequestError } from '@/util/request-error';
import { InstallmentPaymentProvider } from './installment-payment-provider';

/** The lender of a payment in installments, with the plans that it offers for the order's products. */
export interface Financing {
  lender: InstallmentMethod;
  plans: readonly InstallmentQuotaOption[];
}

/** One attempt to pay an order: all that its method may know. Create it in an injection context. */
export class Attempt {
  private readonly installments = inject(InstallmentPaymentProvider);
  private readonly purchaseLog = inject(PurchaseLog);

  readonly user = inject(SessionService).getPrincipal() ?? {};
  /** What the gateway makes of a typed card that has paid during this attempt; undefined when it fails. */
  tokenized?: Promise<GreenPayTokenInfo | undefined>;

  constructor(
    readonly order: PurchaseOrder,
    readonly card: Card,
    readonly variant: CheckoutVariant,
    readonly financing?: Financing,
    /** What keeps the order from being charged right now. */
    readonly objection: () => Promise<Notice | undefined> = async () => undefined,
  ) {}

  /** The lender's id, and that of its plan for so many months. */
  planIds(months: number): { idConfig?: number; idDetConfig: number | null } {
    const idConfig = this.financing?.lender.id_config ?? undefined;
    const plan = this.financing?.plans.find(
      ({ id_config, cuota }) => id_config === idConfig && cuota === months,
    );
    return { idConfig, idDetConfig: plan?.id_det_config ?? null };
  }

  /**
   * Writes a step to the purchase log and, for installments in the step-by-step checkout, to the lenders' log. In the
   * lenders' log, a step with a `detail` is marked as an error, unless `isGood`.
   */
  log(step: LogStep, detail?: unknown, { isGood = false } = {}): void {
    const line: LogLine = logLines[step];
    const lender = this.financing?.lender.descripcion ?? '';
    const failure = detail instanceof Error ? detail : undefined;
    const cleaned = clean(failure && !(failure instanceof RequestError) ? failure.message : (detail ?? ''));
    const written = typeof cleaned === 'string' ? cleaned : JSON.stringify(cleaned);
    const values: Record<string, string> = {
      '': written,
      lender,
      stack: clean(failure?.stack ?? 'No disponible'),
    };
    const fill = (text: string) => text.replace(/\{(\w*)\}/g, (place, name: string) => values[name] ?? place);

    const text = line[this.variant.name] ?? line.both;
    if (text) this.purchaseLog.addPurchaseLog(`CARRITO ${this.order.orderId}${fill(text)}`, this.order);
    if (line.process && lender && this.variant.name === 'steps') {
      this.installments.addLog(lender, this.order, fill(line.process), isGood ? undefined : detail);
    }
  }
}
