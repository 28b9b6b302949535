/*
 * Ties each refund request to its endpoint and to the mapper that translates its fields. Reads
 * return observables, which send nothing until someone subscribes if they are cold, so callers
 * take their first value; the two writes return promises. All but the photo upload go through
 * `ShopClient`.
 */
import { inject, Injectable } from '@angular/core';
import { firstValueFrom, Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { SessionService } from '@/modules/session/providers/session-service';
import { ShopClient } from '@/modules/session/providers/shop-client';
import {
  RefundMapper,
  RefundOrder,
  RefundOrderMapper,
  RefundReason,
  RefundReasonMapper,
  RefundSubject,
} from '@/modules/support/model/refund';
import { NativeRESTClient } from '@/platform/http/native-rest-client';

@Injectable({ providedIn: 'root' })
export class RefundService {
  private readonly nativeRest = inject(NativeRESTClient);
  private readonly session = inject(SessionService);
  private readonly shop = inject(ShopClient);

  getSubjects(): Observable<RefundSubject[]> {
    return this.shop.list(RESTConfig.WS_REFUND_SUBJECT, RefundMapper);
  }

  /**
   * The details have the same shape as the subjects themselves, so both share `RefundMapper`.
   */
  getSubjectDetails({ subjectId }: RefundSubject): Observable<RefundSubject[]> {
    return this.shop.list(RESTConfig.WS_REFUND_SUBJECT_DETAIL, RefundMapper, { subjectId });
  }

  getRefundReasons(): Observable<RefundReason[]> {
    return this.shop.list(RESTConfig.WS_REFUND_REASONS, RefundReasonMapper);
  }

  /** The refund was created when its `refundId` is above 0. */
  createRefundOrder(refund: RefundOrder): Promise<RefundOrder> {
    return this.shop.write(RESTConfig.WS_REFUND_ORDER, RefundOrderMapper, refund);
  }

  getRefundOrderList(range: Pick<RefundOrder, 'startDate' | 'finishDate'>): Observable<RefundOrder[]> {
    return this.shop.list(RESTConfig.WS_REFUND_ORDER_LIST, RefundOrderMapper, range);
  }

  async addRefundImage(photo: Pick<RefundOrder, 'refundId' | 'image'>): Promise<void> {
    // This request bypasses `ShopClient`, so the session's fields are added here. `photo` is
    // spread last, so its values win over fields of the same name.
    const body = RefundOrderMapper.convertModelToPostRequest({ ...this.session.toModel(), ...photo });
    // Any answer counts as success, null too; only a failed request, or one that ends without a
    // value, rejects.
    await firstValueFrom(this.nativeRest.post(RESTConfig.WS_REFUND_ADD_IMAGE, body));
  }
}
