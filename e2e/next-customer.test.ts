/*
 * Checks that after one customer leaves, the next one on the same page sees nothing of the
 * former's data. The table of screens drives the visits: a pass as the first customer matches
 * `shows`, one of the ways in `departures` ends that customer's stay, and a pass as the next one
 * matches `empty` and searches the whole page for leftovers. Each departure gets two tests, one
 * with answers that came in time and one with answers held back until the next customer is in. The
 * last test asks the same of the badges.
 */
import type { Locator, Page } from '@playwright/test';
import { signIn } from './account';
import { front, home, idle, openAddress, press, pressBack } from './app';
import { expect, test } from './shop';

/**
 * The screens that show something of a customer. `shows` is what the first customer sees there, `empty` what
 * the next one, who has no past, sees once it has loaded; `resource` fills it.
 */
const screens: { address: string; resource: string; shows: RegExp; empty: RegExp }[] = [
  {
    address: 'edit-profile',
    resource: 'ConsultaMaestra',
    shows: /Quirós|1-1234-0567|8811-2233/i,
    empty: /Daniel/i,
  },
  { address: 'profile', resource: 'ConsultaMaestra', shows: /Mariana|cliente@quobi/i, empty: /Daniel Mora/ },
  {
    address: 'address-book',
    resource: 'ConsultaDireccionEnvio',
    shows: /Aranjuez/i,
    empty: /No tienes direcciones/,
  },
  {
    address: 'address-book-selection',
    resource: 'ConsultaDireccionEnvio',
    shows: /Aranjuez/i,
    empty: /No tienes direcciones/,
  },
  {
    address: 'wishlist',
    resource: 'ConsultaListaDeseos',
    shows: /Para la casa nueva/i,
    empty: /No tienes Listas de Deseos/,
  },
  {
    address: 'refund-list',
    resource: 'ConsultaDetOrdDev',
    shows: /Devolución # \d/,
    empty: /No encontramos información de pedidos/,
  },
  { address: 'orders', resource: 'ConsultaOC', shows: /PEDIDO #800097/, empty: /No encontramos información/ },
  {
    address: 'review-order',
    resource: 'ConsultaOC',
    shows: /PEDIDO #800094/,
    empty: /No encontramos información/,
  },
  {
    address: 'ref-friend',
    resource: 'ConsultaCodigoRA',
    shows: /AMIGO1001|MENOS2000/,
    empty: /AMIGO\d.*No hay códigos activos/s,
  },
  {
    address: 'notifications-orders',
    resource: 'ConsultaNotificacionesOC',
    shows: /Su pedido \d/,
    empty: /no tienes notificaciones/,
  },
];

/** The text and the fields' values, of covered screens and the menu too. */
const contents = (within: Locator) =>
  within.evaluate((element) =>
    [element.textContent, ...[...element.querySelectorAll('input')].map(({ value }) => value)].join(' '),
  );

async function close(page: Page) {
  await idle(page);
  await pressBack(page);
}

/**
 * The keys end up in the test titles. The last way only opens the sign-in screen, without signing
 * out, so the next sign-in happens while the first customer is still signed in.
 */
const departures = {
  async 'a sign-out'(page: Page) {
    await openAddress(page, 'profile');
    await press(page, 'Cerrar sesión');
    await press(page, 'Aceptar');
  },
  async 'a closed account'(page: Page) {
    await openAddress(page, 'close-account');
    await page.getByRole('switch').check();
    await press(page, 'Eliminar mi cuenta');
    await press(page, 'Aceptar');
  },
  'a sign-in as someone else': (page: Page) => openAddress(page, 'login'),
};

async function signInAsNext(page: Page) {
  await signIn(page, 'nueva@quobi.test', 'Nueva123');
  await expect(home(page)).toBeVisible();
}

async function expectNothingLeft(page: Page) {
  for (const { address, empty } of screens) {
    await openAddress(page, address);
    // Waiting for the `empty` text comes first: a screen that is still loading holds nothing of
    // the former customer either, and the search below would pass too soon.
    await expect.poll(() => contents(front(page)), address).toMatch(empty);
    const everything = await contents(page.locator('body'));
    // The patterns of the other screens count here too, as data may turn up away from its own
    // screen.
    for (const { shows } of screens) expect(everything, address).not.toMatch(shows);
    await close(page);
  }
}

test.beforeEach(async ({ page, shop }) => {
  test.slow();
  // With a security question, the next customer's sign-in leads straight to the home.
  await shop.steer({
    resource: 'TraePreguntasSeguridadUsuario',
    answer: [{ id_pregunta: 1, respuesta: 'Luna' }],
  });
  await shop.signIn();
  await page.goto('/');
});

for (const [name, leave] of Object.entries(departures)) {
  test(`nothing of the former customer shows after ${name}`, async ({ page }) => {
    // This pass shows that the patterns do match while the first customer is in, so their absence
    // later means something.
    for (const { address, shows } of screens) {
      await openAddress(page, address);
      await expect.poll(() => contents(front(page)), address).toMatch(shows);
      await close(page);
    }
    await leave(page);
    await signInAsNext(page);
    await expectNothingLeft(page);
  });

  test(`after ${name}, late responses for the former customer do not show to the next one`, async ({
    page,
  }) => {
    // The shop answers at once, for the first customer; the app gets the answers once the next one has signed in.
    let isHolding = true;
    const held: (() => Promise<void>)[] = [];
    // The question mark ends the name, so `/ConsultaOC?` does not also catch a longer resource
    // name that starts alike.
    await page.route(
      new RegExp(screens.map(({ resource }) => `/${resource}\\?`).join('|')),
      async (route) => {
        if (!isHolding) return route.continue();
        // Fetched now, while the first customer is signed in, so the answer is that customer's;
        // only its delivery to the app is put off.
        const response = await route.fetch();
        held.push(() => route.fulfill({ response }));
      },
    );
    // The page was loaded before the route was set, so it starts again under it.
    await page.reload();
    // An editor's indicator would cover the screen until its answer comes.
    for (const { address } of screens.filter(({ address }) => !address.startsWith('edit-'))) {
      await openAddress(page, address);
      await close(page);
    }
    await leave(page);
    // Ends the holding before the sign-in, or the next customer's own answers would be held as
    // well.
    isHolding = false;
    await signInAsNext(page);
    // Without held answers the release below would do nothing and the test would prove nothing.
    expect(held.length).toBeGreaterThan(1);
    await Promise.all(held.map((release) => release()));
    await expectNothingLeft(page);
  });
}

test("the badges count the next customer's notices alone", async ({ page, shop }) => {
  const badges = page.locator('page-home-flex .notices, app-side-menu .badge');
  await expect(badges).toHaveCount(2, { timeout: 20_000 });
  await departures['a sign-out'](page);
  await expect(badges).toHaveCount(0);

  await shop.steer({ resource: 'ConsultaNotificaciones', answer: [{ id_notificacion: 1, leida: 'N' }] });
  await shop.steer({ resource: 'Ofertas', answer: [], times: 2 });
  await signInAsNext(page);
  // One unread notice and no offers make 1, in the home's badge and in the menu's.
  await expect(badges).toHaveText(['1', '1'], { timeout: 20_000 });
});
