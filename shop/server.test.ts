import { createHash } from 'node:crypto';
import type { AddressInfo } from 'node:net';

import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';

import { createShop } from './server';

const shop = createShop();
let address = '';
let world = 0;

beforeAll(async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  await new Promise<void>((listening) => shop.listen(0, listening));
  address = `http://localhost:${(shop.address() as AddressInfo).port}`;
});
afterAll(() => shop.close());
beforeEach(() => {
  world += 1;
});

const ask = (path: string, init: RequestInit = {}, name = `world-${world}`) =>
  fetch(address + path, { ...init, headers: { cookie: `shop-world=${name}` } });

const json = async <T>(path: string, name?: string) => (await (await ask(path, {}, name)).json()) as T;

type Row = Record<string, string>;

const steer = (order: object) => ask('/steer', { method: 'POST', body: JSON.stringify(order) });

async function signIn(email: string, password: string, name?: string) {
  const digest = createHash('md5').update(password).digest('hex');
  const query = `metodoacceso=email&correo=${encodeURIComponent(email)}&password=${digest}&usuario_rs=&pais=CR&modelo=&plataforma=&moneda=CRC&uuid=`;
  const [row = {}] = await json<Row[]>(`/API/AutenticaUsuario?${query}`, name);
  return row;
}

test.each([
  ['/API/Categoria?token=', 404],
  ['/API/EstadoSesion?id_usuario=', 400],
  ['/API/EstadoSesion?id_usuario=&token=&pagina=', 400],
  ['/API/EstadoSesion?token=&id_usuario=', 400],
  ['/API/EstadoSesion?id_usuario=&token=&token=', 400],
  ['/API/ModificarUsuario', 400],
  ['/API/ConsultaMaestra?id_usuario=1001&token=5', 401],
])('refuses %s and remembers why', async (path, status) => {
  expect((await ask(path)).status).toBe(status);
  expect((await json<{ complaints: string[] }>('/steer')).complaints).toHaveLength(1);
});

test('a session opens with the right password, serves its own customer, and ends', async () => {
  expect(await signIn('cliente@quobi.test', 'Cliente2')).not.toHaveProperty('id_usuario');

  const { id_usuario: id, token } = await signIn('cliente@quobi.test', 'Cliente1');
  const status = `/API/EstadoSesion?id_usuario=${id}&token=${token}`;
  expect(await json(status)).toBe('A');
  expect((await ask(`/API/ConsultaMaestra?id_usuario=1002&token=${token}`)).status).toBe(401);

  await ask(`/API/CerrarSesion?id_usuario=${id}&token=${token}`);
  expect(await json(status)).toBe('I');
});

test('what happens in one world is unknown in another', async () => {
  const { id_usuario: id, token } = await signIn('nueva@quobi.test', 'Nueva123', 'here');
  const status = `/API/EstadoSesion?id_usuario=${id}&token=${token}`;
  expect([await json(status, 'here'), await json(status, 'there')]).toEqual(['A', 'I']);
});

test('the next answers go as a test has ordered, then as usual', async () => {
  const read = async () => {
    const reply = await ask('/API/ConsultaSecciones?token=');
    return [reply.status, await reply.text()];
  };
  const usual = await read();

  const resource = 'ConsultaSecciones';
  await steer({ resource, times: 2, fail: 500 });
  await steer({ resource, fail: 'noBody' });
  await steer({ resource, fail: 'empty' });
  await steer({ resource, answer: [{ seccion: 'Una' }] });
  expect((await read())[0]).toBe(500);
  expect((await read())[0]).toBe(500);
  expect(await read()).toEqual([200, '']);
  expect(await read()).toEqual([200, '[]']);
  expect(await read()).toEqual([200, '[{"seccion":"Una"}]']);

  await steer({ resource, fail: 'blank' });
  const [row, ...others] = JSON.parse(String((await read())[1]));
  expect(others).toEqual([]);
  expect(row).toMatchObject({ id_seccion: '', seccion: '' });
  expect(await read()).toEqual(usual);
});

test('pictures have whole addresses that answer', async () => {
  const [banner] = await json<Row[]>('/API/CARRUSELPRINCIPAL?token=&id_usuario=');
  const reply = await fetch(banner?.['imagen'] ?? '');
  expect(reply.headers.get('content-type')).toBe('image/svg+xml');
});
