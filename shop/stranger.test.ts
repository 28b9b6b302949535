import { beforeEach, expect, test } from 'vitest';

import { type Row, testShop } from './test-client';

const openWorld = testShop();
let shop: ReturnType<typeof openWorld>;
let world = 0;

beforeEach(async () => {
  shop = openWorld(`stranger-${++world}`);
  await shop.steer({ reset: true, seed: 'one' });
});

const bodyOf = async (resource: string, values = {}) => (await shop.get(resource, values)).text();

test('a seed repeats its answers, whatever else is requested meanwhile', async () => {
  const answers = async (seed: string, other: string) => {
    await shop.steer({ reset: true, seed });
    const first = await bodyOf('CARRUSELPRINCIPAL');
    await bodyOf(other);
    return [first, await bodyOf('CARRUSELPRINCIPAL')];
  };
  const [first, second] = await answers('one', 'Categorias');
  expect(second).not.toBe(first);
  expect(await answers('one', 'ConsultaTemporadas')).toEqual([first, second]);
  expect(await answers('two', 'Categorias')).not.toContain(first);
});

test('with a seed, some numbers in a list are texts and some texts are numbers, and a blank row ends the list', async () => {
  const strange = await shop.rows('CARRUSELPRINCIPAL');
  await shop.steer({ reset: true });
  const own = await shop.rows('CARRUSELPRINCIPAL');

  const unused = [0, '', null];
  const meaning = (row: Row) =>
    Object.entries(row).map(([field, value]) => [
      field,
      unused.includes(value as null) ? '' : String(value).replace(/^0+/, ''),
    ]);
  expect(strange.slice(0, -1).map(meaning)).toEqual(own.map(meaning));
  expect(Object.values(strange.at(-1) ?? {}).filter((value) => !unused.includes(value as null))).toEqual([]);

  const values = new Set(strange.flatMap(({ id_imagen, articulo }) => [typeof id_imagen, typeof articulo]));
  expect(values).toEqual(new Set(['number', 'string', 'object']));
  expect(strange.map(({ marca }) => marca)).toEqual(expect.arrayContaining(unused));
});

test('a request that only reports something gets no body, and an answer that a test has set stays unchanged', async () => {
  const session = await shop.signIn();
  expect(await bodyOf('NavDescUsuario', { ...session, descripcion: 'café' })).toBe('');

  const answer = [{ id_seccion: 5, seccion: '2027' }];
  await shop.steer({ resource: 'ConsultaSecciones', answer });
  expect(await shop.rows('ConsultaSecciones')).toEqual(answer);
});

test('an open order has the amounts that were sent, until a code changes them', async () => {
  const session = await shop.signIn();
  const order = async () => (await shop.rows('ConsultaOC', { ...session, estado: 'REC' }))[0] ?? {};
  const own = { ...session, id_ordencompra: String((await order())['id_ordencompra']) };
  const discount = async () => Number((await order())['descuento']);

  await shop.get('ModificarOC', { ...own, estado: 'REC', descuento: 1234, total: 9000 });
  expect(await discount()).toBe(1234);
  await shop.get('APLICACUPON', { ...own, codCanje: 'A1B2C3' });
  expect(await discount()).toBe(5000);
});

test('a reservation of no units is accepted', async () => {
  const session = await shop.signIn();
  const [order] = await shop.rows('ConsultaOC', { ...session, estado: 'REC' });
  const own = { ...session, id_ordencompra: String(order?.['id_ordencompra']) };
  const [line] = await shop.rows('ConsultaDetOC', own);
  const none = { ...own, articulo: String(line?.['articulo']), cantidad: 0 };
  expect(Number((await shop.rows('ReservaArticulo', none))[0]?.['estado'])).toBe(0);
});
