import { TestBed } from '@angular/core/testing';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { Row } from '@/util/wire';
import { TestShop } from './shop';

export const OPEN_ORDER = { id_ordencompra: 8, estado: 'REC' };

/** A line of the order, and its product, at 1,000 colones and 130 of tax a unit. */
export const lineRow = (articulo: string, cantidad: number, rest: Row = {}): Row => ({
  articulo,
  descripcion: `Producto ${articulo}`,
  cantidad,
  precio: 1000,
  impuesto: 130 * cantidad,
  totallinea: 1130 * cantidad,
  ...rest,
});

export const productRow = (articulo: string, rest: Row = {}): Row => ({
  articulo,
  descripcion: `Producto ${articulo}`,
  precio: 1130,
  precio_siv: 1000,
  impuesto: 130,
  udsdisponibles: 20,
  ...rest,
});

/** The shop holds order 8 with these lines and agrees to every change. `products` tell what is special of them. */
export function answerCart(shop: TestShop, lines: Row[], products: Record<string, Row | Error> = {}): void {
  const writes = ['AgregaOC', 'ModificarOC', 'AgregaDetOC', 'ModificaDetOC', 'EliminaDetOC'];
  for (const resource of [...writes, 'ReservaArticulo', 'LiberaArticulo', 'RegistraErrorBitacora']) {
    shop.on(resource, [{ estado: 0, mensaje: '' }]);
  }
  shop.on('ConsultaOC', [OPEN_ORDER]).on('ConsultaDetOC', lines);
  shop.on('ConsultaArticuloswebv2', ({ articulo }: Row) => {
    const special = products[articulo as string];
    return special instanceof Error ? special : [productRow(articulo as string, special)];
  });
}

/** Loads the cart of the signed-in customer, as the start of the app does. */
export async function loadCart(): Promise<OpenOrder> {
  const cart = TestBed.inject(OpenOrder);
  await cart.fetchActiveOrder();
  return cart;
}
