import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { beforeEach, expect, it, vi } from 'vitest';
import { NativeHttp } from '@/platform/http/native-http';
import { settle, setUpApp, signIn, TestApp } from '@/testing/app';
import { at } from '@/testing/at';
import { InstallmentPaymentProvider } from './installment-payment-provider';

let shop: TestApp['shop'];
let provider: InstallmentPaymentProvider;

beforeEach(() => {
  ({ shop } = setUpApp());
  signIn();
  provider = TestBed.inject(InstallmentPaymentProvider);
});

it("asks with the customer's credentials and reads lenders and plans whatever their JSON types", async () => {
  shop.on('ConsultaCuotas', [{ id_config: '2', descripcion: 506 }]);
  shop.on('ConsultaCuotasDetXArt', [{ id_det_config: '0', cuota: '24', descripcion: 24 }, { cuota: 'x' }]);

  expect(await firstValueFrom(provider.getInstallmentPayments())).toEqual([
    { id_config: 2, descripcion: '506', img: null, programa: null },
  ]);
  expect(
    await firstValueFrom(provider.getInstallmentPaymentsDetails({ idConfig: 2, codarticulo: 'A1' })),
  ).toMatchObject([{ id_det_config: 0, cuota: 24, descripcion: '24' }, { cuota: null }]);
  expect(shop.requests.map(({ fields }) => fields)).toEqual([
    { medio: 'app', token: '77', idusuario: '5' },
    { idConfig: '2', token: '77', idusuario: '5', codarticulo: 'A1' },
  ]);
});

it.each([
  ['the masked number of the card', 'XXXX-XXXX-XXXX-1111', undefined, 'XXXX-XXXX-XXXX-1111', 'success', ''],
  ['no number that is not masked', '4111 1111 1111 1111', { codigo: '00' }, '', 'error', { codigo: '00' }],
  ['no security code', null, { cvv: '123', mensaje: 'no' }, '', 'error', { mensaje: 'no' }],
])('logs a payment with %s', async (_, cardNumberMask, answer, tarjeta, estado, error) => {
  shop.on('AgregarBitacoraCredix', null);
  const order = { orderId: 8, total: 900, card: { cardNumberMask } };
  provider.addLog('Credix', order, 'installmentCheckout-paymentConfirm', answer);
  await settle();
  const { descripcion, ...entry } = at(shop.sent('AgregarBitacoraCredix'), 0);
  expect(JSON.parse(descripcion as string)).toEqual({ usuarioId: 5, tarjeta, ordenId: 8, total: 900, error });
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
  ['cancelCredixNoID', '/lender/transaction/reversetransaction', 'text/json'],
  ['payBacSale', '/bac/v1/sale', 'application/json'],
  ['payBancoNacional', '/greenpay/v1/checkoutPlease', 'text/json'],
] as const)('%s posts the charge as the lender reads it', (operation, path, type) => {
  const post = vi.spyOn(TestBed.inject(NativeHttp), 'post').mockResolvedValue({ status: 200, body: {} });
  const charge = { monto: 900 };
  void provider[operation](charge);
  const [url, body, options] = at(post.mock.calls, 0);
  expect(url).toContain(path);
  expect(body).toBe(charge);
  expect(options).toMatchObject({ headers: { 'Content-Type': type }, timeoutMs: 90_000 });
});
