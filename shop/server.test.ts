/*
 * Tests the shop over its own requests: sessions, refusals, steered answers, and whether its
 * resources agree with the app's configuration and proxy. Before each test a new world is opened,
 * so that sessions, rules and complaints do not carry over. What a test cannot see in an answer it
 * reads from `/steer`, which returns the complaints and the requests that the world has recorded.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';

import { resources } from './resources';
import { testShop } from './test-client';

/**
 * Opened once for the whole file; the tests are kept apart by the name of their world, not by a
 * server of their own.
 */
const openWorld = testShop();
let shop: ReturnType<typeof openWorld>;
let world = 0;

beforeEach(() => {
  world += 1;
  shop = openWorld(`world-${world}`);
});

// In order: an unknown resource, a missing key, a key too many, keys in the wrong order, a key
// sent twice, a GET where a POST is due, and a token without a session.
test.each([
  ['/API/Categoria?token=', 404],
  ['/API/EstadoSesion?id_usuario=', 400],
  ['/API/EstadoSesion?id_usuario=&token=&pagina=', 400],
  ['/API/EstadoSesion?token=&id_usuario=', 400],
  ['/API/EstadoSesion?id_usuario=&token=&token=', 400],
  ['/API/ModificarUsuario', 400],
  ['/API/ConsultaMaestra?id_usuario=1001&token=5', 401],
])('refuses %s and remembers why', async (path, status) => {
  expect((await shop.request(path)).status).toBe(status);
  expect(await (await shop.request('/steer')).json()).toMatchObject({ complaints: [expect.any(String)] });
});

test('a session opens with the right password, serves its own customer, and ends', async () => {
  // A wrong password is no error status: the row comes back with an empty id and token.
  expect(await shop.signIn('cliente@quobi.test', 'Cliente2')).toEqual({ id_usuario: '', token: '' });

  const session = await shop.signIn('cliente@quobi.test', 'Cliente1');
  expect(await shop.rows('EstadoSesion', session)).toBe('A');
  // The token is valid but belongs to another customer than the id says, so the pair is refused.
  expect((await shop.get('ConsultaMaestra', { ...session, id_usuario: 1002 })).status).toBe(401);

  await shop.get('CerrarSesion', session);
  expect(await shop.rows('EstadoSesion', session)).toBe('I');
  expect((await shop.get('ConsultaPromociones', { ...session, tipo: 1, pagina: 1 })).status).toBe(401);
});

test('a request with a closed session is refused, and counts as a fault of the app only some time after the sign-out', async () => {
  const session = await shop.signIn();
  await shop.get('CerrarSesion', session);
  // The entries are awaited in order, so the complaints are read after the refused request has
  // been recorded.
  const ask = async () => [
    (await shop.get('ConsultaMaestra', session)).status,
    await (await shop.request('/steer')).json(),
  ];
  expect(await ask()).toMatchObject([401, { complaints: [] }]);

  // Moves the clock a minute on, past the time in which a late request is still excused. The real
  // clock is restored even when the test fails.
  vi.setSystemTime(Date.now() + 60_000);
  onTestFinished(() => void vi.useRealTimers());
  expect(await ask()).toMatchObject([401, { complaints: [expect.any(String)] }]);
});

test('the shop stores every field of the master data that it accepts, and refuses unknown ones', async () => {
  const session = await shop.signIn();
  // The keys are taken from the resource itself, so a field added there is tested without a change
  // here. Those of the session are left out, or the made-up values would overwrite the id and
  // token.
  const fields = resources['ModificarUsuario']?.keys.filter((key) => !(key in session)) ?? [];
  const changes = Object.fromEntries(fields.map((field) => [field, `${field}, nuevo`]));
  const save = async (more = {}) =>
    (await shop.post('/API/ModificarUsuario', { ...session, ...changes, ...more })).status;
  // The unknown field `apodo` is refused first; the same changes without it are then accepted.
  expect([await save({ apodo: 'Mari' }), await save()]).toEqual([400, 200]);
  expect(await shop.rows('ConsultaMaestra', session)).toMatchObject([changes]);
});

test("another customer's e-mail address is refused, which is no fault of the app", async () => {
  const session = await shop.signIn();
  // Sends every key, so that the refusal comes from the address, which belongs to another account,
  // and not from a missing field.
  const fields = Object.fromEntries((resources['ModificarUsuario']?.keys ?? []).map((field) => [field, '']));
  const changes = { ...fields, ...session, correo: 'nueva@quobi.test' };
  expect((await shop.post('/API/ModificarUsuario', changes)).status).toBe(400);
  expect(await (await shop.request('/steer')).json()).toMatchObject({ complaints: [] });
});

test("a session is unknown outside its world, which is one test's own copy of the shop's data", async () => {
  const session = await shop.signIn('nueva@quobi.test', 'Nueva123');
  expect(await shop.rows('EstadoSesion', session)).toBe('A');
  expect(await openWorld('elsewhere').rows('EstadoSesion', session)).toBe('I');
});

test('the next answers go as a test has ordered, then as usual', async () => {
  const resource = 'ConsultaSecciones';
  const read = async () => {
    const reply = await shop.get(resource);
    return [reply.status, await reply.text()];
  };
  // Read before any rule is set, to compare with the answer after the last rule is used up.
  const usual = await read();

  // Rules for one resource wait in line: this one covers two requests and each of the others one,
  // so the reads below must follow the same order.
  await shop.steer({ resource, times: 2, fail: 500 });
  await shop.steer({ resource, fail: 'noBody' });
  await shop.steer({ resource, fail: 'empty' });
  await shop.steer({ resource, answer: [{ seccion: 'Una' }] });
  expect((await read())[0]).toBe(500);
  expect((await read())[0]).toBe(500);
  expect(await read()).toEqual([200, '']);
  expect(await read()).toEqual([200, '[]']);
  expect(await read()).toEqual([200, '[{"seccion":"Una"}]']);

  await shop.steer({ resource, fail: 'blank' });
  // "blank" keeps the shape of the usual answer but leaves one row with empty fields.
  const [row, ...others] = JSON.parse(String((await read())[1]));
  expect(others).toEqual([]);
  expect(row).toMatchObject({ id_seccion: '', seccion: '' });
  expect(await read()).toEqual(usual);
});

test('a command for a resource that does not exist is refused', async () => {
  expect((await shop.steer({ resource: 'ConsultaSeccion', fail: 500 })).status).toBe(400);
});

// "lost" carries out the sign-out and then breaks the connection; "never" does neither, so the
// session stays active and the request stays open.
test.each([
  ['lost', 'I', 'failed'],
  ['never', 'A', 'open'],
] as const)(
  'after a sign-out steered to "%s", the session has the state "%s", and the request counts as %s',
  async (fail, state, end) => {
    const session = await shop.signIn();
    await shop.steer({ resource: 'CerrarSesion', fail });

    // The request is not awaited, as the one steered to "never" would hold up the test for good.
    // Its outcome is noted here when it settles.
    let outcome = 'open';
    shop.rows('CerrarSesion', session).then(
      () => (outcome = 'answered'),
      () => (outcome = 'failed'),
    );
    const notes = async () =>
      ((await (await shop.request('/steer')).json()) as { requests: unknown }).requests;
    // Waits until the shop has recorded the request, since only then is it certain whether the
    // sign-out was carried out. Status 0 marks an answer that was withheld.
    await expect.poll(notes).toContainEqual(
      expect.objectContaining({
        resource: 'CerrarSesion',
        fields: expect.objectContaining({ token: String(session.token) }),
        status: 0,
      }),
    );
    expect(await shop.rows('EstadoSesion', session)).toBe(state);
    await expect.poll(() => outcome).toBe(end);
  },
);

test('the shop knows every resource and address that the app names', async () => {
  const config = (name: string) => import(new URL(`../src/config/${name}.ts`, import.meta.url).href);
  const { ENDPOINT, VELMORA_ENDPOINT, ...named } = (await config('rest-config')).RESTConfig;
  const { storyScript, fraudCheckUrl } = (await config('settings')).settings;

  // A name with a leading slash resolves against the host, others below `/API/`, so both kinds of
  // resource become whole addresses that can be compared.
  const known = Object.keys(resources).map((name) => new URL(name, `${ENDPOINT}/`).href);
  // A name is known if it leads to a resource from either of the two base addresses; what remains
  // is listed by name when the test fails.
  const unknown = Object.values<string>({ ...named, storyScript, fraudCheckUrl }).filter(
    (name) => ![ENDPOINT, VELMORA_ENDPOINT].some((base) => known.includes(new URL(name, `${base}/`).href)),
  );
  expect(unknown).toEqual([]);
});

test('the development server passes every service on to the shop', async () => {
  const { default: proxy } = await import(new URL('../proxy.config.mjs', import.meta.url).href);
  // The first part of the path is the service: "/corporate/pirel/…" gives "/corporate". Names
  // without a slash belong to "/API".
  const services = Object.keys(resources).map((name) => /^\/[^/]+/.exec(name)?.[0] ?? '/API');
  // The proxy may have further entries; only a missing one fails.
  expect(Object.keys(proxy)).toEqual(expect.arrayContaining([...new Set(services)]));
});

test('pictures have whole addresses that answer', async () => {
  const [banner] = await shop.rows('CARRUSELPRINCIPAL');
  // `fetch` has no page to resolve a bare path against, so this works only if the shop has added
  // the host.
  const reply = await fetch(String(banner?.['imagen']));
  expect(reply.headers.get('content-type')).toBe('image/jpeg');
});
