import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { PurchaseOrderMapper } from '@/modules/orders/model/purchase-order';
import { settle, setUpApp, signIn } from '@/testing/app';
import { TestShop } from '@/testing/shop';
import { FreightService } from './freight-service';
import { PurchaseOrderService } from './purchase-order-service';

let shop: TestShop;
let orders: PurchaseOrderService;

beforeEach(() => {
  ({ shop } = setUpApp());
  signIn();
  orders = TestBed.inject(PurchaseOrderService);
});
afterEach(() => vi.useRealTimers());

it('writes all 42 fields of an order into the request, also the empty ones', () => {
  const order = { userId: 5, orderStatus: 'REC', ccrTrackingCode: 'PY1', ccrSubsidiaryName: 'San José' };
  expect(PurchaseOrderMapper.convertModelToRequest(order)).toBe(
    'id_usuario=5&token=&estado=REC&fecinicio=&fecfin=&fechacreacion=&fechaconfirmacion=' +
      '&descuentocompratemprana=&moneda=&subtotal=&impuesto=&porcimpuesto=&descuento=&porcdescuento=' +
      '&costoentrega=&total=&id_direccion=&metodopago=&id_tarjeta=&cupon=&cantarticulos=&fechaentrega=' +
      '&id_ordencompra=&envia=&pagada=&numero_pago=&id_flete=&detalle_direccion=&alias_tc=&marca_tc=' +
      '&rastreoCCR=PY1&NumeroEnvio=PY1&ProvinciaCCR=&CantonCCR=&SucursalCCR=San%20Jos%C3%A9&CodigoCCR=' +
      '&TiempoVencido=&KountSession=&IA_Activo=&Texto_IA_1=&Texto_IA_2=&Fondo_IA=',
  );
});

it.each([
  [[{ estado: '1' }], 'La orden no se pudo guardar'],
  [[], 'Respuesta no es valida'],
  [null, 'Respuesta no es valida'],
  [[{ estado: 2 }], 'saved'],
  [[{ estado: 'REC' }], 'saved'],
])('a save answered with %j: %s', async (response, outcome) => {
  shop.on('ModificarOC', response);
  const saving = orders.modifyPurchaseOrder({ orderId: 8 });
  expect(await saving.then(() => 'saved').catch((error: Error) => error.message)).toBe(outcome);
});

it('reads the digits of a card and a flag whatever type the shop gives them', async () => {
  shop.on('ConsultaOC', [
    { alias_tc: 42, IA_Activo: true },
    { alias_tc: '0042', IA_Activo: 'N' },
  ]);
  const rows = await firstValueFrom(orders.getPurchaseOrders({}));
  expect(rows).toMatchObject([
    { creditCardAlias: '0042', IA_Activo: 'S' },
    { creditCardAlias: '0042', IA_Activo: 'N' },
  ]);
});

it('offers for a refund the lines of which something is left', async () => {
  shop.on('ConsultaDetOC', [
    { articulo: 'A', cantidad: 3, cant_devuelta: '3' },
    { articulo: 'B', cantidad: 3, cant_devuelta: 1, totallinea: 3390 },
    { articulo: 'C', cantidad: 0, totallinea: 10 },
  ]);
  expect(await firstValueFrom(orders.getPurchaseOrderDetailForRefund({ orderId: 8 }))).toMatchObject([
    { productCode: 'B', refundQuantity: 1, refundPrice: 1130 },
    { productCode: 'C', refundPrice: 0 },
  ]);
});

it("reads the shop's tracking and the postal service's", async () => {
  shop.on('SeguimientoOC', [
    { estado: 'RUTA', etiqueta: '' },
    { estado: 'X' },
    { estado: 'ENT', etiqueta: 'Listo' },
  ]);
  const steps = await firstValueFrom(orders.trackPurchaseOrder({}));
  expect(steps.map((step) => step.trackingStatusDescription)).toEqual(['Pedido en Ruta', 'X', 'Listo']);

  const rows = [
    { UNIDAD: 'Zapote', EVENTO: 'Admitido' },
    { EVENTO: 'Entregado', RECIBIDO_POR: 'Ana' },
  ];
  const response = { listadoField: JSON.stringify(rows) };
  shop.on('TrazabilidadPedidos', response, [response], { listadoField: '<html>' });
  const track = () => firstValueFrom(orders.trackPurchaseOrderViaCCR({}));
  const entries = [{ comment: 'Zapote. Admitido' }, { comment: 'Entregado', responsible: 'Ana' }];
  expect(await track()).toMatchObject(entries);
  expect(await track()).toMatchObject(entries);
  expect(await track()).toEqual([]);
});

it.each([
  [[{ estado: 'S' }], true],
  [[{ estado: 'N' }], false],
  [{ estado: 'S' }, false],
  [new Error('offline'), false],
])('after the response %o, the checkout on one screen is enabled: %s', async (response, isOn) => {
  shop.on('estadoFastChkoutQuobi', response);
  expect(await firstValueFrom(orders.fastCheckotenabled())).toBe(isOn);
});

it('logs a changed line without the token', async () => {
  shop.on('RegistraErrorBitacora', {});
  shop.on('ModificaDetOC', [{ estado: 0, mensaje: 'OK' }]);
  await orders.modifyPurchaseOrderDetail({ orderId: 8, productCode: 'A', quantity: 2 });
  await settle();
  expect(shop.sent('RegistraErrorBitacora')[0]?.['trama']).toBe(
    'id_usuario=5&id_ordencompra=8&articulo=A&secuencia=&cantidad=2&precio=&subtotal=&impuesto=&descuento=' +
      '&totallinea=(RESULTADO estado: 0 mensaje:OK)',
  );
});

it('dates a delivery option from today, and offers none without a number or a readable price', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2030, 0, 31, 10) });
  const option = { id_flete: '2', monto: '2500', impuesto: 288, moneda: 'CRC', fechaentrega: 3 };
  const notOffered = [
    { id_flete: null, moneda: 'CRC' },
    { ...option, monto: '2,500.00' },
  ];
  shop.on('ConsultaFletesV3', [option, ...notOffered], [{ id_flete: 0 }, option]);
  const consult = () =>
    firstValueFrom(TestBed.inject(FreightService).consultFreight({ orderId: 8, addressId: 1 }));
  expect(await consult()).toMatchObject([
    {
      freightId: 2,
      amountWithNoTax: 2212,
      currencySymbol: '₡',
      deliveryDate: new Date(2030, 1, 3, 10).getTime(),
      deliveryDateLabel: 'Domingo 3 de Febrero',
    },
  ]);
  expect(await consult()).toEqual([]);
  // An empty list is requested a second time before it counts, because it makes the customer choose another address.
  shop.on('ConsultaFletesV3', [], [option]);
  expect(await consult()).toHaveLength(1);
});
