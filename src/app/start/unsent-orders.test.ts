import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { Ledger } from '@/modules/ledger/providers/ledger';
import { setUpApp, signIn } from '@/testing/app';
import { ORDER } from '@/testing/payments';
import { Events } from '@/util/events';
import { UnsentOrders } from './unsent-orders';

it('tells a distributor of a paid order at the next start or return at which it answers', async () => {
  const { shop } = setUpApp();
  signIn();
  shop
    .on(RESTConfig.WS_CONSULT_ARTICLES_BUNDLE_EXTERNAL, new Error('busy'), { status: 'success', data: [{}] })
    .on(RESTConfig.WS_PLACE_ORDER_EXTERNAL, {});
  const distributorLines = [{ sku: 'X1', quantity: 1, provider: '2', amount: 1130 }];
  const record = { order: ORDER, productCodes: [], distributorLines };
  const entry = { userId: 5, method: 'cash', total: 0, revision: 0, charges: [], stage: 'placed' as const };
  await TestBed.inject(Ledger).write({ ...entry, orderId: String(ORDER.orderId), record }).stored;

  vi.useFakeTimers({ toFake: ['setTimeout'] });
  TestBed.inject(UnsentOrders).sendSoon();
  vi.advanceTimersByTime(5000);
  vi.useRealTimers();
  const sent = (resource: string) => expect.poll(() => shop.sent(resource).length);
  await sent(RESTConfig.WS_CONSULT_ARTICLES_BUNDLE_EXTERNAL).toBe(1);

  vi.useFakeTimers({ toFake: ['setTimeout'] });
  TestBed.inject(Events).publish(AppConfig.event.APP_PLATFORM_RESUME, 1000);
  vi.advanceTimersByTime(5000);
  vi.useRealTimers();
  await sent(RESTConfig.WS_PLACE_ORDER_EXTERNAL).toBe(1);
});
