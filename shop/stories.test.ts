/*
 * Plays customers' journeys through the shop's test client and checks what comes back, from
 * searches and wish lists to payments that are undone. Before each test `shop` is replaced by a
 * client for a world with a name of its own, so the tests share no more than that variable and the
 * counter behind the names. Within a test the order of calls matters: an id, a facet or a token
 * from one answer goes into the next request. Many checks first make sure that a list is not
 * empty, since an empty one would pass the check that follows.
 */
import { beforeEach, expect, test } from 'vitest';

import { productByCode, products } from './catalogue';
import { type Row, testShop } from './test-client';

const openWorld = testShop();
let shop: ReturnType<typeof openWorld>;
let world = 0;

beforeEach(() => {
  // Raised before the name is built, so the worlds are "story-1", "story-2" and so on; each case
  // of a `test.each` gets its own too.
  world += 1;
  shop = openWorld(`story-${world}`);
});

const codesOf = (rows: readonly Row[]) => rows.map(({ articulo }) => articulo);

test('a search ignores accents, and its pages hold every result once', async () => {
  const search = { criterio: 'CAFE', registros: 20 };
  const found = await shop.everyPage('BusquedaArts', search);

  // With 20 rows asked for at a time, more than 20 results mean that several pages were joined,
  // which is where doubles or gaps could arise.
  expect(found.length).toBeGreaterThan(20);
  expect(new Set(codesOf(found)).size).toBe(found.length);
  expect(found[0]).toMatchObject({ cantidadRegistros: found.length });
  expect(codesOf(await shop.everyPage('BusquedaArts', { ...search, criterio: 'café' }))).toEqual(
    codesOf(found),
  );

  const later = { ...search, pagina: 2 };
  // A later page depends on the number of its search: leaving it out makes the request itself
  // wrong (400), while a number that the shop does not know is not found (404).
  expect((await shop.get('BusquedaArts', later)).status).toBe(400);
  expect((await shop.get('BusquedaArts', { ...later, id_busqueda: 'B5' })).status).toBe(404);
});

test('a search is narrowed by the values that its attributes offer, and ordered', async () => {
  const [first] = await shop.rows('BusquedaArts', { criterio: 'celular', pagina: 1 });
  const search = { id_busqueda: String(first?.['id_busqueda']), resultado: 'celular' };

  const attributes = await shop.rows<{ id_atributo: number; atributo: string }>(
    'ConsultaAtributosXBusqueda',
    search,
  );
  // Attribute ids are looked up by name in the answer, so the test does not depend on how the shop
  // numbers them.
  const colour = attributes.find(({ atributo }) => atributo === 'Color')?.id_atributo ?? 0;
  const colours = await shop.rows('ConsultaValoresXAtributoBusq', { ...search, id_atributo: colour });
  expect(colours).toContainEqual({ detalle: 'azul' });

  // The filter is the attribute's id and the value, each followed by a dollar sign: id 7 would
  // give "7$azul$".
  const blue = { ...search, id_atributo: `${colour}$azul$`, ordenar: 'precioasc' };
  const found = await shop.everyPage('ConsultaArtsXAtribBusqueda', blue);
  expect(found.length).toBeGreaterThan(0);
  expect(found.filter(({ valoragrupa }) => valoragrupa !== 'azul')).toEqual([]);
  const prices = found.map(({ precio }) => Number(precio));
  // Sorts a copy, because `sort` works in place and would otherwise compare the list with itself.
  // The comparison function is needed as well: by default 1000 would come before 900, as texts do.
  expect(prices).toEqual([...prices].sort((a, b) => a - b));
});

test.each(['guest', 'customer'])(
  'the suggestions for a %s go on for long, without doubles, and end',
  async (who) => {
    const session = who === 'customer' ? await shop.signIn() : {};
    // A guest has no list of their own, so only the general one is checked for them.
    const own =
      who === 'customer' ? await shop.everyPage('ConsultaDeTodoUnPocoMI', { ...session, registros: 50 }) : [];
    const general = await shop.everyPage('ConsultaDeTodoUnPoco', { ...session, registros: 50 });

    // Both lists are joined before counting, so a product that is in the customer's own list and
    // again in the general one counts as a double.
    const codes = codesOf([...own, ...general]);
    expect(codes.length).toBeGreaterThan(1500);
    expect(new Set(codes).size).toBe(codes.length);
  },
);

test('what a customer wishes for is marked wherever it shows, for this customer alone', async () => {
  // This account starts without wish lists, which the first "N" and the exact list of favourites
  // below rely on.
  const session = await shop.signIn('nueva@quobi.test', 'Nueva123');
  const product = { pagina: 1, articulo: '1300012' };
  const isWished = async (who: object) =>
    (await shop.rows('ConsultaArticuloswebv2', { ...product, ...who }))[0]?.['deseo'];
  expect(await isWished(session)).toBe('N');

  const [list] = await shop.rows('AgregarListaDeseos', { ...session, nombre: 'Despensa' });
  const wish = { ...session, articulo: product.articulo, id_listadeseos: String(list?.['id_listadeseos']) };
  await shop.get('AgregarArtsListaDeseos', wish);
  // The same product is asked for twice, with the session and as a guest; only the first answer
  // may have changed.
  expect([await isWished(session), await isWished({})]).toEqual(['S', 'N']);
  expect(codesOf(await shop.everyPage('ConsultaFavoritos', session))).toEqual([product.articulo]);

  await shop.get('EliminaArtsListaDeseos', wish);
  expect(await isWished(session)).toBe('N');
});

test('every banner leads to products', async () => {
  const carousels = [
    'CARRUSELPRINCIPAL',
    'CarruselPrincipalDeTodoUnPoco',
    'CarruselDestacadosDeTodoUnPoco',
    'CarruselNuevosDeTodoUnPoco',
  ];
  const banners = (
    await Promise.all(carousels.map((name) => shop.rows<Record<string, string>>(name)))
  ).flat();

  // Failures are collected and compared at the end, so that a failing run shows every banner that
  // leads nowhere and not just the first.
  const empty = [];
  for (const banner of banners) {
    const { articulo, marca, lista_articulos: list, proveedor, id_categoria: category } = banner;
    const target = { marca: marca ?? '', id_lista: list ?? '', id_proveedor: proveedor ?? '', pagina: 1 };
    const codes = {
      categoria: category ?? '',
      familia: banner['id_familia'] ?? '',
      subfamilia: banner['id_subfamilia'] ?? '',
    };
    // The first target that is filled in decides, from product down to category: a banner with
    // both a product and a brand is tried by its product only. One without a target gets a made-up
    // row, so it does not count as empty.
    const [first] = articulo
      ? await shop.rows('ConsultaArticuloswebv2', { articulo })
      : marca
        ? await shop.rows('ConsultaMarcaArtsBanner', target)
        : list
          ? await shop.rows('ConsultaListaArtsBanner', target)
          : proveedor
            ? await shop.rows('ConsultaProvArtsBanner', target)
            : category
              ? await shop.rows('ConsultaArtsXCFS', { ...codes, pagina: 1 })
              : [{ articulo: 'opens nothing' }];
    if (!first?.['articulo']) empty.push(banner);
  }
  expect(empty).toEqual([]);
});

test('the website’s search counts what it finds, and narrows by its own facets', async () => {
  const path = '/web/api/search/v1/search';
  const request = { q: 'camisa', priceRange: { min: 0, max: 5_000_000 }, hitsPerPage: 1000 };
  interface Found {
    results: {
      hits: { brand: string }[];
      nbHits: number;
      facets: { title: string; items: { key: string; value: number }[] }[];
    };
  }
  const search = async (more: object) =>
    ((await (await shop.post(path, { ...request, ...more })).json()) as Found).results;

  const all = await search({});
  const brand = all.facets.find(({ title }) => title === 'brand')?.items[0];
  const some = await search({ brands: { values: [brand?.key], operator: 'OR' } });
  const sizes = all.facets.find(({ title }) => title === 'attributes.Talla')?.items;
  const large = await search({ attributes: { Talla: { values: ['L'], operator: 'OR' } } });
  // Holds only while all hits fit on one page, hence the 1000 hits per page in the request.
  expect(all.nbHits).toBe(all.hits.length);
  // The count beside a facet is a promise: narrowing by that brand must find exactly as many
  // products as the unfiltered search announced for it.
  expect(some.nbHits).toBe(brand?.value);
  expect(sizes).toContainEqual({ key: 'L', value: large.nbHits });
  expect(some.hits.every((hit) => hit.brand === brand?.key)).toBe(true);
  // The key here is `brand`, not `brands`: a field that the search does not know must be refused,
  // not ignored.
  expect((await shop.post(path, { ...request, brand: [] })).status).toBe(400);
});

test('what is related to a product is no other size of it', async () => {
  // Looks for a product that shares its model with another one, since only then is there a sibling
  // that could wrongly turn up.
  const product = products.find(
    (one) => !one.variants && products.some((other) => other !== one && other.model === one.model),
  );
  const { code = '', model } = product ?? {};
  const similar = await shop.rows('ConsultaSimilares', { articulo: code });
  const recommendations = await shop.post('/web/api/search/v1/recommendations', {
    objectID: code,
    numberOfResults: 500,
    brands: {},
    families_id: {},
  });
  const { hits } = (await recommendations.json()) as { hits: Row[] };
  for (const codes of [codesOf(similar), hits.map(({ objectID }) => objectID)]) {
    expect(codes.length).toBeGreaterThan(0);
    expect(codes.filter((other) => productByCode(String(other))?.model === model)).toEqual([]);
  }
});

test('all promotions are also those of the day and of the last hours', async () => {
  const promotions = async (tipo: number) =>
    codesOf(await shop.everyPage('ConsultaPromociones', { tipo, registros: 500 }));
  const some = [...(await promotions(1)), ...(await promotions(2))];
  expect(some.length).toBeGreaterThan(0);
  // Type 3 may hold more than the other two and in another order; it must only lack none of
  // theirs.
  expect(await promotions(3)).toEqual(expect.arrayContaining(some));
});

test('a notice that was read stays read', async () => {
  const session = await shop.signIn();
  const unread = async () => {
    const notices = await shop.rows('ConsultaNotificaciones', {
      ...session,
      fecinicio: 1,
      fecfin: Date.now(),
    });
    return notices.filter(({ leida }) => leida === 'N').map(({ id_notificacion: id }) => Number(id));
  };
  const [first = 0, ...others] = await unread();
  await shop.get('MarcaLeidaNotif', { ...session, id_notificacion: first, id_oferta: first, leida: 'N' });
  // Without other unread notices the last check could not tell marking one from marking all.
  expect(others.length).toBeGreaterThan(0);
  expect(await unread()).toEqual(others);
});

test('Banco Nacional authorizes a charge with an amount, and Credix returns none that it did not take', async () => {
  const charge = (amount: unknown) =>
    shop.post('/corporate/pirel/greenpay/v1/checkoutPlease', {
      orderReference: 8,
      amount,
      quota: 3,
      sources: 'quobi',
    });
  expect(await (await charge(900)).json()).toMatchObject({
    status: 200,
    authorization: expect.stringMatching(/\d/) as string,
  });
  // The same amount as a text is refused; only a number is accepted.
  expect((await charge('900')).status).toBe(400);

  const card = { cardNum: '4111111111111111', expDate: '01-2030', cvv: '123', track: '' };
  const sender = { cashUser: 'Cajero', channel: 109, source: 'quobi', medio: 'app' };
  const reversal = { ...card, ...sender, amount: 900, currencyType: 188, movementType: 16 };
  const response = await shop.post('/lender/transaction/reversetransaction', reversal);
  // No charge came before this reversal at the same service, and the refusal is read from the
  // body, not from the HTTP status.
  expect(await response.json()).toMatchObject({ data: { type: 'error' } });
});

test("a BAC sale that is voided while the customer is on the bank's page charges nothing any more", async () => {
  const sale = {
    TransactionIdentifier: 'sale-1',
    OrderIdentifier: '8-3-quobiAPP-1',
    Quota: 3,
    TotalAmount: 900,
    CurrencyCode: 188,
    ThreeDSecure: true,
    Sources: 'quobi',
    Medio: 'app',
    IdConfig: 3,
    IdDetConfig: 303,
    Source: { CardPan: '4111111111111111', CardCvv: '123', CardExpiration: '4001' },
    BillingAddress: {},
    ExtendedData: {},
  };
  const bac = async (step: string, body: object) =>
    (await shop.post(`/corporate/pirel/payments/bac/v1/${step}`, body)).json();
  const { RedirectData } = (await bac('sale', sale)) as { RedirectData: string };
  // The form comes as escaped HTML, so the token ends at the next "&", where the closing quote
  // begins: `value=&quot;abc&quot;` yields "abc".
  const JWT = /name=&quot;JWT&quot; value=&quot;([^&]+)/.exec(RedirectData)?.[1] ?? '';
  const reversal = {
    TransactionIdentifier: 'sale-1',
    Quota: 3,
    OrderReference: 8,
    TerminalCode: '',
    TerminalSerialNumber: '',
    AutoReversal: false,
  };
  // The void has to come between the sale and the bank's form, and names the sale by the same
  // `TransactionIdentifier`.
  expect(await bac('void', reversal)).toMatchObject({ Approved: true, IsoResponseCode: '00' });

  const body = new URLSearchParams({ JWT, code: '1234' });
  // The token was issued before the void, yet finishing the bank's page with it must fail, and the
  // world's list of bookings must stay empty.
  expect((await shop.request('/bank/done', { method: 'POST', body })).status).toBe(404);
  expect(await (await shop.request('/steer')).json()).toMatchObject({ bookings: [] });
});
