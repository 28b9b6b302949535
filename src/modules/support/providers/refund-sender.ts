import { inject, Injectable } from '@angular/core';
import { firstValueFrom, map } from 'rxjs';
import { SessionService } from '@/modules/session/providers/session-service';
import { RefundOrder } from '@/modules/support/model/refund';
import { isSameProduct, isUnfinished, RefundItem } from '@/modules/support/model/refund-item';
import { confirmEmpty } from '@/util/confirm-empty';
import { DAY_MS } from '@/util/date-utils';
import { wasTurnedDown } from '@/util/request-error';
import { RefundService } from './refund-service';

const UNFINISHED = 'quobi-refunds';
const DRAFT = 'quobi-refund-draft';
/**
 * The numbers of the refunds that this phone has created. The key does not begin with `SESSION_PREFIX`, so the list
 * survives a sign-out, as the refunds at the shop do.
 */
const CREATED = 'refunds-created';

declare module '@/modules/session/model/session-keys' {
  interface StoredSessionValues {
    [UNFINISHED]: RefundItem[];
    [DRAFT]: RefundItem;
  }
  interface StoredLastingValues {
    [CREATED]: number[];
  }
}

/**
 * Sends requests to return a product. Each item records what the shop has received, and stays stored on the phone until
 * the shop has everything. So the next attempt sends only the rest, even if the customer has started the wizard again.
 */
@Injectable({ providedIn: 'root' })
export class RefundSender {
  private readonly refunds = inject(RefundService);
  private readonly session = inject(SessionService);

  async getUnfinished(): Promise<RefundItem[]> {
    return (await firstValueFrom(this.session.getItem(UNFINISHED)).catch(() => null)) ?? [];
  }

  /**
   * Stores the request while `work`, the camera, runs, and then puts the earlier draft back. When memory is short,
   * Android ends the app behind the camera: the next wizard then begins with the stored request.
   */
  async keepDuring<T>(item: RefundItem, work: () => Promise<T>): Promise<T> {
    const isCurrent = this.session.watch();
    const earlier = this.getDraft();
    void this.session.storeItem(DRAFT, item);
    try {
      return await work();
    } finally {
      // If the session has ended while the camera was open, its draft must not be stored again.
      void earlier.then((draft) => this.session.storeItem(DRAFT, isCurrent() ? draft : null));
    }
  }

  /**
   * Resolves to the request that `keepDuring` has stored. Reading does not delete it, as the wizard's first screen
   * reads it on every visit.
   */
  getDraft(): Promise<RefundItem | null> {
    return firstValueFrom(this.session.getItem(DRAFT)).catch(() => null);
  }

  /** Creates the refund and uploads its photos. */
  async send(item: RefundItem): Promise<void> {
    const isCurrent = this.session.watch();
    const keep = async () => {
      if (isCurrent()) await this.keep(item);
    };
    try {
      if (item.unanswered) await this.find(item, item.unanswered);
      if (!item.refundOrderId) await this.create(item);
      // The app may be closed during the upload.
      await keep();
      await this.upload(item, keep);
    } finally {
      await keep();
    }
  }

  /** Looks in the list of refunds for the one that an unanswered request may have created. */
  private async find(
    item: RefundItem,
    { date, ...sent }: NonNullable<RefundItem['unanswered']>,
  ): Promise<void> {
    // The shop may note the day alone, or go by a clock that differs from the phone's.
    const range = { startDate: date - DAY_MS, finishDate: Date.now() + DAY_MS };
    const listed = this.refunds.getRefundOrderList(range).pipe(
      map((refunds) => refunds.filter(({ refundId }) => refundId)),
      confirmEmpty(),
    );
    const refunds = await firstValueFrom(listed);
    const created = await this.getCreated();
    const found = refunds.find(
      (refund) =>
        refund.refundId &&
        !created.includes(refund.refundId) &&
        refund.quantity === sent.refundQuantity &&
        isSameProduct(refund, item),
    );
    if (found?.refundId) this.setCreated(Object.assign(item, sent), found.refundId);
  }

  private async create(item: RefundItem): Promise<void> {
    const { orderId, productCode, refundReason, refundComment, refundQuantity } = item;
    const date = Date.now();
    item.unanswered = { refundReason, refundComment, refundQuantity, date };
    await this.keep(item);
    const request = this.refunds.createRefundOrder({
      orderId,
      productCode,
      reasonId: refundReason?.reasonId,
      comments: refundComment,
      date,
      quantity: refundQuantity,
    });
    const { refundId } = await request.catch((failure: unknown): RefundOrder => {
      if (wasTurnedDown(failure)) return {};
      throw failure;
    });
    item.unanswered = undefined;
    if (!refundId || refundId < 0) throw new Error('The shop did not create the refund');
    this.setCreated(item, refundId);
  }

  private setCreated(item: RefundItem, refundId: number): void {
    item.refundOrderId = refundId;
    item.unanswered = undefined;
  }

  private async upload(
    { refundOrderId: refundId, refundPictures }: RefundItem,
    keep: () => Promise<void>,
  ): Promise<void> {
    const missing = refundPictures.filter(({ isSent }) => !isSent);
    // Waits for every upload: one that is still under way would be sent twice by the next attempt.
    await Promise.allSettled(
      missing.map(async (picture) => {
        await this.refunds.addRefundImage({ refundId, image: picture.image });
        picture.isSent = true;
        await keep();
      }),
    );
    if (missing.some(({ isSent }) => !isSent)) throw new Error('A photo was not uploaded');
  }

  private async getCreated(): Promise<number[]> {
    return (await firstValueFrom(this.session.getItem(CREATED)).catch(() => null)) ?? [];
  }

  private async keep(item: RefundItem): Promise<void> {
    // Compares created refunds by their numbers, as there may be two of one product: while the store cannot be read,
    // the wizard offers the product of an unfinished refund again.
    const others = (await this.getUnfinished()).filter((other) =>
      other.refundOrderId ? other.refundOrderId !== item.refundOrderId : !isSameProduct(other, item),
    );
    const items = isUnfinished(item) ? [item, ...others] : others;
    // What the store fails to write still holds while the app runs.
    await this.session.storeItem(UNFINISHED, items).catch(() => undefined);
    if (!item.refundOrderId) return;
    const draft = await this.getDraft();
    if (draft && isSameProduct(draft, item)) void this.session.removeItem(DRAFT);
    const created = new Set(await this.getCreated()).add(item.refundOrderId);
    await this.session.storeItem(CREATED, [...created]).catch(() => undefined);
  }
}
