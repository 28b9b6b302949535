import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { InstallmentMethod, InstallmentQuotaOption } from '@/modules/orders/model/installments';
import { PurchaseOrder } from '@/modules/orders/model/purchase-order';
import { NativeHttp, NativeReply, timeLimits } from '@/platform/native-http';
import { clean } from '@/util/clean';
import { RESTClient } from '@/util/rest-client';
import { StringUtils } from '@/util/string-utils';

interface Customer {
  token: number | null;
  idusuario: number | null;
}

/** An order with the payment option that the customer has chosen for it. */
type PaidOrder = PurchaseOrder & { card?: { cardNumberMask?: string | null } | null };

/** The lenders, through the shop: their plans, charges, and the log of what became of them. */
@Injectable({ providedIn: 'root' })
export class InstallmentPaymentProvider {
  private readonly nativeHttp = inject(NativeHttp);
  private readonly rest = inject(RESTClient);

  getInstallmentPayments(request: Customer & { medio: 'app' }): Observable<InstallmentMethod[]> {
    return this.list('ConsultaCuotas', request);
  }

  getInstallmentPaymentsDetails(
    request: Customer & { idConfig: number; codarticulo: string },
  ): Observable<InstallmentQuotaOption[]> {
    return this.list('ConsultaCuotasDetXArt', request);
  }

  payCredix(charge: object): Promise<NativeReply> {
    return this.post(RESTConfig.WS_INSTALLMENT_PAY_CREDIX, charge, 'text/json');
  }

  cancelCredix(charge: object): Promise<NativeReply> {
    return this.post(RESTConfig.WS_INSTALLMENT_CANCEL_CREDIX, charge, 'text/json');
  }

  payBacSale(charge: object): Promise<NativeReply> {
    return this.post(RESTConfig.WS_INSTALLMENT_PAY_BAC_SALE, charge, 'application/json');
  }

  cancelBacVoid(charge: object): Promise<NativeReply> {
    return this.post(RESTConfig.WS_INSTALLMENT_PAY_BAC_VOID, charge, 'application/json');
  }

  cancelBancoNacionalVoid(charge: object): Promise<NativeReply> {
    return this.post(RESTConfig.WS_INSTALLMENT_PAY_BN_VOID, charge, 'text/json');
  }

  /** Nobody waits for the log. `error` is a failure or a lender's answer, a good one too. */
  addLog(lender: string, order: PaidOrder, process: string, error?: unknown): void {
    const { userId, token, orderId, total, card } = order;
    const mask = card?.cardNumberMask ?? '';
    const entry = {
      proceso_nombre: process,
      descripcion: JSON.stringify({
        usuarioId: userId,
        // Other payment options carry a text of their own there.
        tarjeta: mask.startsWith('XXXX') ? mask : '',
        ordenId: orderId,
        total,
        error: clean(error ?? ''),
      }),
      estado: error ? 'error' : 'success',
      usuario: userId,
      token,
      entidad: lender.toUpperCase(),
    };
    this.rest
      .get('AgregarBitacoraCredix', StringUtils.objectToQueryString(entry))
      .subscribe({ error: () => undefined });
  }

  private list<T>(resource: string, request: object): Observable<T[]> {
    return this.rest
      .get(resource, StringUtils.objectToQueryString(request))
      .pipe(map((rows) => (Array.isArray(rows) ? rows : [])));
  }

  private post(url: string, body: object, contentType: string): Promise<NativeReply> {
    return this.nativeHttp.post(url, body, {
      headers: { 'Content-Type': contentType, Accept: 'application/json' },
      timeoutMs: timeLimits.payment,
    });
  }
}
