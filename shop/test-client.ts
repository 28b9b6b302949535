import { createHash } from 'node:crypto';
import type { AddressInfo } from 'node:net';

import { afterAll, beforeAll, vi } from 'vitest';

import { resources } from './resources';
import { createShop } from './server';
import type { Command } from './steering';

export type Row = Record<string, unknown>;

type Values = Record<string, string | number>;

/** A shop of its own for a file of tests, and a caller that knows the keys of each resource. */
export function testShop() {
  const shop = createShop();
  let address = '';

  beforeAll(async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    await new Promise<void>((listening) => shop.listen(0, listening));
    address = `http://localhost:${(shop.address() as AddressInfo).port}`;
  });
  afterAll(() => shop.close().closeAllConnections());

  /** Each world is a shop in which nothing has happened yet. */
  return (world: string) => {
    const request = (path: string, init: RequestInit = {}) =>
      fetch(address + path, { ...init, headers: { cookie: `shop-world=${world}` } });

    /** Sends what is given under the keys of the resource, and the others empty. */
    const get = (resource: string, values: Values = {}) => {
      const keys = resources[resource]?.keys ?? Object.keys(values);
      const query = keys.map((key) => `${key}=${encodeURIComponent(values[key] ?? '')}`).join('&');
      return request(`/API/${resource}?${query}`);
    };

    const rows = async <T = Row>(resource: string, values?: Values): Promise<T[]> =>
      (await (await get(resource, values)).json()) as T[];

    const post = (path: string, body: object) =>
      request(path, { method: 'POST', body: JSON.stringify(body) });

    return {
      request,
      get,
      rows,
      post,
      steer: (command: Command) => post('/steer', command),

      /** The credentials of a customer; none when the shop refuses. */
      async signIn(correo = 'cliente@quobi.test', password = 'Cliente1') {
        const digest = createHash('md5').update(password).digest('hex');
        const values = { metodoacceso: 'email', correo, password: digest };
        const [row] = await rows<{ id_usuario: number; token: number }>('AutenticaUsuario', values);
        return { id_usuario: row?.id_usuario ?? '', token: row?.token ?? '' };
      },

      /** All rows of a list, page after page until the blank row. */
      async everyPage(resource: string, values: Values): Promise<Row[]> {
        const list: Row[] = [];
        for (let pagina = 1; ; pagina += 1) {
          const search = list[0]?.['id_busqueda'];
          const page = await rows(resource, {
            ...values,
            pagina,
            ...(search ? { id_busqueda: String(search) } : {}),
          });
          if (!page[0]?.['articulo']) return list;
          list.push(...page);
        }
      },
    };
  };
}
