import type { Route } from '@playwright/test';
import type { Command } from '../shop/steering';
import { comeBackInTheMorning, front, home, openAddress, pressBack, stack, tap } from './app';
import { expect, test } from './shop';

test('the start picture shows before any code is there, and makes way for the home', async ({ page }) => {
  let send = () => undefined as void;
  const mayCome = new Promise<void>((resolve) => (send = resolve));
  await page.route(/main-.*\.js/, async (route) => {
    await mayCome;
    await route.continue();
  });
  await page.goto('/', { waitUntil: 'commit' });
  const picture = page.getByRole('img', { name: 'Quobi' }).and(page.locator('#start-picture img'));
  await expect(picture).toBeVisible();
  send();
  await expect(home(page)).toBeVisible();
  await expect(picture).toHaveCount(0);
});

test('what the first screen waits for is requested while the app still loads, and only once', async ({
  page,
  shop,
}) => {
  let asked: string[] = [];
  page.on('request', (request) => {
    const [, resource] = /\/API\/(\w+)/.exec(request.url()) ?? [];
    if (resource) asked.push(resource);
  });
  let scripts: Route[] = [];
  let isHeld = true;
  await page.route(/app-.*\.js/, (route) => (isHeld ? void scripts.push(route) : route.continue()));
  const lists = [
    'ConsultaSecciones',
    'ConsultaDeTodoUnPoco',
    'CARRUSELPRINCIPAL',
    'CarruselPrincipalDeTodoUnPoco',
    'Categorias',
    'ConsultaAtributos',
  ];
  const start = async (early: string[]) => {
    asked = [];
    scripts = [];
    isHeld = true;
    await page.goto('/', { waitUntil: 'commit' });
    await expect.poll(() => asked).toEqual(early);
    isHeld = false;
    await Promise.all(scripts.map((script) => script.continue()));
    await expect(home(page)).toBeVisible();
    const repeated = [...early, ...lists].filter((name) => asked.indexOf(name) !== asked.lastIndexOf(name));
    expect(repeated).toEqual([]);
  };
  await start(lists);
  await shop.signIn();
  await start(['EstadoSesion']);
});

const down: { cause: string; commands: Command[]; up?: Command }[] = [
  {
    cause: 'E-D1',
    // The first answer decides on the code. So the sections fail late, after the health check has said "down".
    commands: [{ health: 'down' }, { resource: 'ConsultaSecciones', fail: 500, delayMs: 1500 }],
    up: { health: 'up' },
  },
  { cause: 'C01', commands: [{ resource: 'ConsultaSecciones', fail: 'blank' }] },
  { cause: 'C02', commands: [{ resource: 'ConsultaSecciones', fail: 500 }] },
  { cause: 'C02', commands: [{ resource: 'ConsultaSecciones', fail: 'notJson' }] },
];

for (const { cause, commands, up } of down) {
  test(`a start that fails shows its code, and a new try leads to the home: ${JSON.stringify(commands)}`, async ({
    page,
    shop,
  }) => {
    for (const command of commands) await shop.steer(command);
    await page.goto('/');
    await expect(page.getByText(`Cod. ${cause}`)).toBeVisible();

    if (up) await shop.steer(up);
    await tap(page.getByRole('button', { name: 'Reintentar' }));
    await expect(home(page)).toBeVisible();
  });
}

test('a start outlives a busy shop that turns some of its requests away', async ({ page, shop }) => {
  await shop.steer({ resource: 'ConsultaSecciones', fail: 503 });
  await shop.steer({ resource: 'Categorias', fail: 429, times: 2 });
  await page.goto('/');
  await expect(home(page)).toBeVisible({ timeout: 20_000 });
});

test('without a network the app says so, and starts when the network returns', async ({ page, context }) => {
  await page.addInitScript(() =>
    Object.defineProperty(navigator, 'onLine', { get: () => false, configurable: true }),
  );
  await page.goto('/');
  await expect(page.getByText('Cod. C03')).toBeVisible();
  await expect(page.getByText('¿Te quedaste sin internet?')).toBeVisible();

  await page.waitForTimeout(500);
  await context.setOffline(true);
  await context.setOffline(false);
  await expect(home(page)).toBeVisible({ timeout: 15_000 });
});

test('in the morning the app starts anew, once the customer is back on the home', async ({ page, shop }) => {
  await shop.signIn();
  await page.goto('/');
  await openAddress(page, 'faqs');
  await comeBackInTheMorning(page);
  await pressBack(page);
  await expect.poll(() => shop.sent('EstadoSesion')).toHaveLength(2);
  await expect(home(page)).toBeVisible();
  await expect(stack(page)).toHaveCount(1);
  expect(await shop.sent('ConsultaSecciones')).toHaveLength(2);
});

test('while the app starts anew, a tap on the old home opens no product', async ({ page, shop }) => {
  await shop.signIn();
  await page.goto('/');
  const picture = home(page).locator('app-product-tile .photo.loaded').first();
  await expect(picture).toBeVisible();
  const { x = 0, y = 0 } = (await picture.boundingBox()) ?? {};
  // On a slow phone, the old home shows for a while after its time has come.
  const leaving = page.evaluate(
    () =>
      new Promise<void>((resolve) => {
        const stack = document.querySelector('ion-nav') as HTMLIonNavElement;
        const setRoot = stack.setRoot.bind(stack);
        stack.setRoot = async (...root) => {
          resolve();
          await new Promise((wait) => setTimeout(wait, 1500));
          return setRoot(...root);
        };
      }),
  );
  await comeBackInTheMorning(page);
  await leaving;
  await page.waitForTimeout(700);
  await page.touchscreen.tap(x + 40, y + 40);
  await expect.poll(() => shop.sent('EstadoSesion')).toHaveLength(2);
  await expect(home(page)).toBeVisible();
  expect(await shop.sent('ConsultaIVG')).toEqual([]);
});

test("a customer's start outlives a failed session check and waits for no cart", async ({ page, shop }) => {
  await shop.signIn();
  await shop.steer({ resource: 'EstadoSesion', fail: 500 });
  await shop.steer({ resource: 'ConsultaOC', fail: 'never' });
  await page.goto('/');
  await expect(home(page)).toBeVisible();
  await tap(front(page).getByRole('button', { name: 'Menú' }));
  await expect(page.locator('ion-menu')).toContainText('MARIANA');
});

test('a customer stays signed in over a restart until the shop ends the session', async ({ page, shop }) => {
  const entries = async () => {
    await tap(front(page).getByRole('button', { name: 'Menú' }));
    const lines = page.locator('ion-menu li');
    await expect(lines.first()).toBeVisible();
    return lines.allInnerTexts();
  };
  await shop.signIn();
  await page.goto('/');
  expect(await entries()).toEqual([
    'Inicio',
    'Buscar',
    'Categorías',
    expect.stringContaining('amigo'),
    'Lista de Deseos',
    'Tarjetas de regalo',
    expect.stringMatching(/^Notificaciones/),
    'Historial de pedidos',
    'Evaluar Productos',
    'Vistos Recientemente',
    'Mis Intereses',
    'Devoluciones',
    'Preguntas frecuentes',
    'Contáctenos',
  ]);

  await shop.steer({ resource: 'EstadoSesion', answer: 'I' });
  await page.reload();
  expect(await entries()).toEqual([
    'Inicio',
    'Buscar',
    'Categorías',
    'Contáctenos',
    'Registrarme',
    'Entrar con mi cuenta',
  ]);
});
