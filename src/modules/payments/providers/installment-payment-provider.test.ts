import { TestBed } from '@angular/core/testing';
import { Observable, of } from 'rxjs';
import { beforeEach, expect, it, vi } from 'vitest';
import { NativeHttp } from '@/platform/native-http';
import { RESTClient } from '@/util/rest-client';
import { InstallmentPaymentProvider } from './installment-payment-provider';

const get = vi.fn<(resource: string, query: string) => Observable<unknown>>(() => of([]));
const post = vi.fn();
let provider: InstallmentPaymentProvider;

beforeEach(() => {
  vi.clearAllMocks();
  TestBed.configureTestingModule({
    providers: [
      { provide: RESTClient, useValue: { get } },
      { provide: NativeHttp, useValue: { post } },
    ],
  });
  provider = TestBed.inject(InstallmentPaymentProvider);
});

it.each([
  ['XXXX-XXXX-XXXX-1111', undefined, 'XXXX-XXXX-XXXX-1111', 'success', ''],
  ['4111 1111 1111 1111', { codigo: '00' }, '', 'error', { codigo: '00' }],
  [null, { cvv: '123', mensaje: 'no' }, '', 'error', { mensaje: 'no' }],
])('logs a payment with %s and %o', (cardNumberMask, answer, tarjeta, estado, error) => {
  const order = { userId: 5, token: 77, orderId: 8, total: 900, card: { cardNumberMask } };
  provider.addLog('Credix', order, 'installmentCheckout-paymentConfirm', answer);
  const [resource, query] = get.mock.calls[0];
  const { descripcion, ...entry } = Object.fromEntries(new URLSearchParams(query));
  expect(resource).toBe('AgregarBitacoraCredix');
  expect(JSON.parse(descripcion)).toEqual({ usuarioId: 5, tarjeta, ordenId: 8, total: 900, error });
  expect(entry).toEqual({
    proceso_nombre: 'installmentCheckout-paymentConfirm',
    estado,
    usuario: '5',
    token: '77',
    entidad: 'CREDIX',
  });
});

it.each([
  ['payCredix', '/credix/v1/processOrder', 'text/json'],
  ['payBacSale', '/bac/v1/sale', 'application/json'],
] as const)('%s posts the charge as the lender reads it', (operation, path, type) => {
  const charge = { monto: 900 };
  void provider[operation](charge);
  const [url, body, { headers, timeoutMs }] = post.mock.calls[0];
  expect(url).toContain(path);
  expect(body).toBe(charge);
  expect(headers['Content-Type']).toBe(type);
  expect(timeoutMs).toBe(90_000);
});
