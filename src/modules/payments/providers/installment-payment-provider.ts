import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import {
  InstallmentLogEntry,
  InstallmentLogMapper,
  InstallmentMethod,
  InstallmentMethodMapper,
  InstallmentQuotaOption,
  InstallmentQuotaOptionMapper,
  PlansRequest,
} from '@/modules/orders/model/installments';
import { PurchaseOrder } from '@/modules/orders/model/purchase-order';
import { SessionService } from '@/modules/session/providers/session-service';
import { Request, ShopClient } from '@/modules/session/providers/shop-client';
import { NativeHttp, NativeReply, timeLimits } from '@/platform/http/native-http';
import { clean } from '@/util/clean';

/** What the log keeps of an order and of the payment option chosen for it. */
type LoggedOrder = Pick<PurchaseOrder, 'orderId' | 'total' | 'card'>;

/** The lenders, through the shop: their plans, charges and voids, and the log of each payment. */
@Injectable({ providedIn: 'root' })
export class InstallmentPaymentProvider {
  private readonly nativeHttp = inject(NativeHttp);
  private readonly session = inject(SessionService);
  private readonly shop = inject(ShopClient);

  getInstallmentPayments(): Observable<InstallmentMethod[]> {
    return this.shop.list(RESTConfig.WS_INSTALLMENT_METHODS, InstallmentMethodMapper, { medio: 'app' });
  }

  getInstallmentPaymentsDetails(request: Request<PlansRequest>): Observable<InstallmentQuotaOption[]> {
    return this.shop.list(RESTConfig.WS_INSTALLMENT_PLANS, InstallmentQuotaOptionMapper, request);
  }

  payCredix(charge: object): Promise<NativeReply> {
    return this.post(RESTConfig.WS_INSTALLMENT_PAY_CREDIX, charge, 'text/json');
  }

  cancelCredix(charge: object, timeoutMs: number): Promise<NativeReply> {
    return this.post(RESTConfig.WS_INSTALLMENT_CANCEL_CREDIX, charge, 'text/json', timeoutMs);
  }

  /** Nothing calls it. For a charge with neither an authorization code nor an order reference. */
  cancelCredixNoID(charge: object): Promise<NativeReply> {
    return this.post(RESTConfig.WS_INSTALLMENT_CANCEL_CREDIX_NO_ID, charge, 'text/json');
  }

  payBacSale(charge: object): Promise<NativeReply> {
    return this.post(RESTConfig.WS_INSTALLMENT_PAY_BAC_SALE, charge, 'application/json');
  }

  cancelBacVoid(charge: object, timeoutMs: number): Promise<NativeReply> {
    return this.post(RESTConfig.WS_INSTALLMENT_PAY_BAC_VOID, charge, 'application/json', timeoutMs);
  }

  /** Nothing calls it, and nothing may but a `PaymentMethod`: the ledger would not know of the charge. */
  payBancoNacional(charge: object): Promise<NativeReply> {
    return this.post(RESTConfig.WS_INSTALLMENT_PAY_BN, charge, 'text/json');
  }

  cancelBancoNacionalVoid(charge: object): Promise<NativeReply> {
    return this.post(RESTConfig.WS_INSTALLMENT_PAY_BN_VOID, charge, 'text/json');
  }

  /** Never fails. `error` is a failure or a lender's response, a successful one too. */
  addLog(lender: string, { orderId, total, card }: LoggedOrder, process: string, error?: unknown): void {
    const mask = card?.cardNumberMask ?? '';
    const entry: Request<InstallmentLogEntry> = {
      proceso_nombre: process,
      descripcion: JSON.stringify({
        usuarioId: this.session.toModel().userId,
        // Other payment options carry a text of their own there.
        tarjeta: mask.startsWith('XXXX') ? mask : '',
        ordenId: orderId,
        total,
        error: clean(error ?? ''),
      }),
      estado: error ? 'error' : 'success',
      entidad: lender.toUpperCase(),
    };
    this.addCreditoLog(entry).catch(() => undefined);
  }

  addCreditoLog(entry: Request<InstallmentLogEntry>): Promise<void> {
    return this.shop.send(RESTConfig.WS_INSTALLMENT_LOG, InstallmentLogMapper, entry);
  }

  private post(
    url: string,
    body: object,
    contentType: string,
    timeoutMs: number = timeLimits.payment,
  ): Promise<NativeReply> {
    const headers = { 'Content-Type': contentType, Accept: 'application/json' };
    return this.nativeHttp.post(url, body, { headers, timeoutMs });
  }
}
