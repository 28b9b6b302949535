import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { firstValueFrom, map, Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import {
  SinpeCheckPaymentRequest,
  SinpeMapper,
  SinpePairPaymentRequest,
  SinpePairPaymentResponse,
  SinpePaymentLogRequest,
  SinpeResponse,
  SinpeSaveTransactionRequest,
  SinpeTokenRequest,
} from '@/modules/payments/model/sinpe';
import { RESTClient } from '@/platform/http/rest-client';
import { failWithError } from '@/util/request-error';
import { StringUtils } from '@/util/string-utils';

export type SinpeHeaders = Record<'Authorization', string>;

/** The shop's SINPE Móvil resources, and the integration service that knows the transfers. It keeps nothing. */
@Injectable({ providedIn: 'root' })
export class SinpeService {
  private readonly http = inject(HttpClient);
  private readonly rest = inject(RESTClient);

  verifySinpeServiceStatus(): Observable<SinpeResponse> {
    return this.rest.getFirst(RESTConfig.WS_SINPE_GET_STATUS).pipe(map(SinpeMapper.status));
  }

  getSinpePhone(): Observable<SinpeResponse> {
    return this.rest.getFirst(RESTConfig.WS_SINPE_GET_PHONE_NUMBER).pipe(map(SinpeMapper.phone));
  }

  getSinpeInfo(): Observable<SinpeResponse> {
    return this.rest.getFirst(RESTConfig.WS_SINPE_GET_INFO).pipe(map(SinpeMapper.info));
  }

  getToken(params: SinpeTokenRequest): Observable<SinpeResponse> {
    return this.rest.postExternal(RESTConfig.WS_SINPE_GET_TOKEN, params).pipe(map(SinpeMapper.token));
  }

  checkSinpePayment(params: SinpeCheckPaymentRequest, headers: SinpeHeaders): Observable<SinpeResponse> {
    return this.rest
      .postExternal(RESTConfig.WS_SINPE_CONSULTA_PAGO, params, headers)
      .pipe(map(SinpeMapper.lookup));
  }

  /** Ties a transfer to the shop's till, for good. */
  async pairSinpePayment(
    params: SinpePairPaymentRequest,
    headers: SinpeHeaders,
  ): Promise<SinpePairPaymentResponse> {
    const request = this.http
      .post(RESTConfig.WS_SINPE_VINCULAR_PAGO, params, { headers })
      .pipe(failWithError());
    return SinpeMapper.pairing(await firstValueFrom(request));
  }

  SaveSinpePayment(params: SinpeSaveTransactionRequest): Promise<void> {
    return this.tell(RESTConfig.WS_SINPE_SAVE_TRANSACTION, params);
  }

  SaveSinpePaymentLog(params: SinpePaymentLogRequest): Promise<void> {
    return this.tell(RESTConfig.WS_SINPE_SAVE_TRANSACTION_LOG, params);
  }

  private async tell(resource: string, params: object): Promise<void> {
    await firstValueFrom(this.rest.get(resource, StringUtils.objectToQueryString(params)));
  }
}
