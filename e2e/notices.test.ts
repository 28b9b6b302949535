/*
 * Covers the notification centre and the screens near it: the counts and tabs, the markup of
 * notices and deals on a narrow screen, gestures, settings, points and referral codes. The
 * customer is signed in before each test, and prepared answers are set with `shop.steer` before
 * the page is opened, so that the app's first requests already get them; where something changes
 * while the app runs, the shop is steered again midway. What the app did is then read from the
 * page or from `shop.sent`. The layout checks run inside the browser and hand back plain values to
 * compare.
 */
import type { Locator } from '@playwright/test';
import {
  arriveAt,
  button,
  front,
  home,
  openAddress,
  press,
  pressBack,
  swipe,
  tab,
  tap,
  tapTwice,
} from './app';
import { expect, test } from './shop';

test.beforeEach(({ shop }) => shop.signIn());

test('the badge leads to the first tab with news, follows what was seen, and a deal opens its products', async ({
  page,
  shop,
}) => {
  const seen = { id_notificacion: 101, leida: 'S', mensaje: 'Hola' };
  await shop.steer({ resource: 'ConsultaNotificaciones', answer: [seen] });
  // The shop's own order notices come and go with the age of its sample orders.
  await shop.steer({
    resource: 'ConsultaNotificacionesOC',
    times: 2,
    answer: [8000973, 8000944].map((id) => ({ id_notificacion: id, leida: 'N', mensaje: `Aviso ${id}` })),
  });
  await page.goto('/');
  const badge = page.locator('page-home-flex .notices');
  // Two order notices and three deals are unread, which makes 5; the notice with `leida` 'S' does
  // not count.
  await expect(badge).toHaveText('5', { timeout: 20_000 });
  // This notice arrives while the app is open.
  const news = { id_notificacion: 102, leida: 'N', mensaje: 'Tu tarjeta de regalo fue usada' };
  await shop.steer({ resource: 'ConsultaNotificaciones', answer: [news, seen] });
  await tap(badge);
  await expect(page.getByRole('tab', { name: 'NOVEDADES Y PROMOS' })).toHaveAttribute(
    'aria-selected',
    'true',
  );
  await expect(page.getByText('Solo por estos días')).toBeInViewport();
  // The three deals are seen now, so 5 - 3 leaves the two order notices, and the new notice makes
  // 3.
  await expect(badge).toHaveText('3');
  expect(await shop.sent('MarcaLeidaOferta')).toHaveLength(3);
  // The tab of the new notice has not been shown yet, so it must not be reported as read.
  expect(await shop.sent('MarcaLeidaNotif')).toEqual([]);

  await tap(page.getByText('Solo por estos días'));
  await expect(page.locator('page-product-listing app-product-tile').first()).toBeVisible();
  expect(await shop.sent('ArtsXOferta')).toContainEqual(
    expect.objectContaining({ id_oferta: '41', pagina: '1' }),
  );

  await tap(front(page).getByRole('button', { name: 'Atrás' }));
  await tap(page.getByRole('tab', { name: 'PEDIDOS' }));
  // Opening the orders' tab takes off its two notices, and only the new one is left.
  await expect(badge).toHaveText('1');
  await tap(page.getByRole('tab', { name: 'NOTICIAS' }));
  await expect(page.getByText(news.mensaje)).toBeInViewport();
  await expect(badge).toHaveCount(0);
});

test('whatever an editor has pasted, it fits the screen, and its pictures keep their shape', async ({
  page,
  shop,
}) => {
  const text = 'Un texto que en la pantalla ancha de quien lo escribió ocupa una sola línea.';
  // The repeated part is 96 characters without a space; its hyphens are the places where a line
  // may end.
  const address = `https://www.quobi.test/${'promociones-'.repeat(8)}`;
  const photo = 'src="/pictures/rararuzararodururari/0100001_1_600.jpg" alt="Celular"';
  const wide = 'width: 600px; min-width: 600px; white-space: nowrap';
  const cells = (...all: string[]) => `<tr>${all.map((cell) => `<td>${cell}</td>`).join('')}</tr>`;
  // The order of the list matters below: the first eleven messages are compared by their columns,
  // the expected picture sizes follow the pictures from top to bottom, and the last message is
  // found by its place. A new message fits in after the eleventh and before the last, and if it
  // has a picture, its size has to join the expected ones.
  const messages = [
    `<table width="600"><tr><td width="300">${text}</td><td width="300" style="${wide}">${text}</td></tr></table>`,
    `<table style="${wide}"><tr><td><div style="${wide}">${text}</div></td></tr></table>`,
    `<table>${cells(address, address, address, address)}</table>`,
    `<p style="${wide}">${text}</p><pre>${text}</pre><p>${address}</p>`,
    `<table width="600"><tr><td><img ${photo} width="580" height="200"></td></tr></table>`,
    `<table width="600"><tr><td><img ${photo} height="32"></td><td>${text}</td></tr></table>`,
    `<p>${text} <img ${photo} style="width: 20px; height: 40px"></p>`,
    `<table width="600" cellpadding="10"><tr><td><img ${photo} width="300"></td><td><img ${photo}></td></tr><tr><td>Uno</td><td>${text}</td></tr></table>`,
    `<div>${['Uno', text, text, 'Dos'].map((half) => `<div style="width: 50%; float: left">${half}</div>`).join('')}</div>`,
    // A newsletter's rows are often tables of their own.
    ...[
      (cell: string) =>
        `<table width="600"><tr><td width="40"><img ${photo} width="32"></td><td width="460">${cell}</td><td width="100">Hoy</td></tr></table>`,
      (cell: string) => `<table><tr><td><img ${photo} width="200"></td><td>${cell}</td></tr></table>`,
    ].map((row) => row('Uno') + row(text)),
    `<a href="${address}" style="display: inline-block; width: 100%; margin: 8px">Comprar</a>`,
    `<table border="1">${cells('Electrodomésticos', 'Refrigeradoras', 'Computadoras', 'Herramientas')}</table>`,
    `<div>${`<div style="width: 25%; float: left; padding: 8px">Electrodomésticos</div>`.repeat(4)}</div>`,
    `<table width="600"><tr><td>${text}</td><td><table><tr><td><img ${photo} width="280"></td></tr></table></td></tr></table>`,
    `<table>${['Talla', '36', '38'].map((size) => cells(size, ...Array<string>(7).fill('₡1,245'))).join('')}</table>`,
    // Its pictures make it wider when they come, but not higher.
    `<table>${cells(...Array<string>(5).fill(`<img ${photo} height="80">`))}</table>`,
    // Wider than the screen, but no figures.
    `<table cellpadding="30" style="font-size: 22px">${cells('', 'Computadoras', '').repeat(3)}</table>`,
    `<table style="font-size: 26px">${cells('Refrigeradoras', 'Computadoras').repeat(3)}</table>`,
    `<table width="600"><tr><td height="200"><table width="580">${cells(text)}</table></td></tr></table>`,
    `<table bgcolor="navy" style="background: url(https://www.quobi.test/sea.png)"><tr><td style="color: white">${text}</td></tr></table>`,
  ];
  await shop.steer({
    resource: 'ConsultaNotificaciones',
    answer: messages.map((mensaje, index) => ({ id_notificacion: 900 + index, leida: 'S', mensaje })),
  });
  await page.goto('/#/notification-center');
  await tap(tab(page, 'NOTICIAS'));
  const notices = page.getByRole('tabpanel', { name: 'NOTICIAS' }).locator('app-shop-html');
  await expect(notices).toHaveCount(messages.length);
  const sizes = () =>
    notices
      .locator('img')
      .evaluateAll((all: HTMLImageElement[]) => all.map((one) => [one.clientWidth, one.clientHeight]));
  // Polled, because the pictures take a moment to load and settle. The measures in the markup give
  // way to the picture's own shape: 580 by 200 becomes 324 by 324, and 20 by 40 becomes 20 by 20.
  // The five at the end are the ones that share a row and have a given height of 80.
  await expect
    .poll(sizes)
    .toEqual([
      [324, 324],
      [32, 32],
      [20, 20],
      [142, 142],
      [144, 144],
      [32, 32],
      [32, 32],
      [200, 200],
      [200, 200],
      [280, 280],
      ...Array<number[]>(5).fill([59, 80]),
    ]);
  // Measures, for the first eleven messages, how far apart the second cells or the even blocks
  // start. Rows that are tables of their own must line up like the rows of one table, whether the
  // cell holds 'Uno' or the long text.
  const shifts = await notices.evaluateAll((all) =>
    all.slice(0, 11).map((notice) => {
      const second = [...notice.querySelectorAll('td:nth-child(2), div > div:nth-child(even)')];
      const starts = second.map((cell) => cell.getBoundingClientRect().x);
      // A message without such a cell gives -Infinity, as `Math.max()` of nothing is -Infinity and
      // `Math.min()` is Infinity, so it does not raise the maximum below.
      return Math.max(...starts) - Math.min(...starts);
    }),
  );
  expect(Math.max(...shifts)).toBeLessThan(2);

  // The three rows of figures have eight cells each. Their last cells must start at one x, and
  // past 300, which shows that the columns were not squeezed together to fit the screen.
  const lastFigures = notices.filter({ hasText: /^Talla/ }).locator('td:last-child');
  const starts = await lastFigures.evaluateAll((all) => all.map((cell) => cell.getBoundingClientRect().x));
  expect(new Set(starts).size, 'columns of figures').toBe(1);
  expect(starts[0]).toBeGreaterThan(300);

  // Of all the tables, only the one with figures may be left to scroll sideways; the ones with
  // long words have to fit in another way.
  const swiped = await notices
    .locator('table')
    .evaluateAll((all) =>
      all.filter((one) => one.scrollWidth > one.clientWidth).map((one) => one.textContent),
    );
  expect(swiped).toEqual([expect.stringMatching(/^Talla/)]);

  await expect(notices.locator('td[height]')).toHaveJSProperty('offsetHeight', 200);
  // Navy is rgb(0, 0, 128). Left as written, the `background` shorthand in the style would reset
  // the colour that `bgcolor` gives, and the white text would lose its dark ground.
  await expect(notices.last().locator('table')).toHaveCSS('background-color', 'rgb(0, 0, 128)');

  const faults = () => notices.evaluateAll(whatDoesNotFit);
  expect(await faults()).toEqual([]);
  await page.setViewportSize({ width: 320, height: 568 });
  await expect.poll(faults).toEqual([]);
});

test('a long text is laid out a few times, not once for each of its tables', async ({ page, shop }) => {
  const mensaje = '<table width="600"><tr><td>Uno</td><td>Dos</td></tr></table>'.repeat(300);
  await shop.steer({
    resource: 'ConsultaNotificaciones',
    answer: [{ id_notificacion: 900, leida: 'S', mensaje }],
  });
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Performance.enable');
  await page.goto('/#/notification-center');
  await tap(tab(page, 'NOTICIAS'));
  await expect(page.locator('app-shop-html table')).toHaveCount(300);
  const { metrics } = await devtools.send('Performance.getMetrics');
  // One layout for each table would make at least 300, so a lower count shows that tables are
  // measured together. The count takes in the layouts of the whole page, not just the notice's.
  expect(metrics.find(({ name }) => name === 'LayoutCount')?.value).toBeLessThan(300);
});

/** Runs in the page: texts that are wider than their place, and words that are broken without a hyphen. */
function whatDoesNotFit(notices: Element[]): string[] {
  const faults = notices.filter((one) => one.scrollWidth > one.clientWidth).map((one) => one.innerHTML);
  for (const notice of notices) {
    const texts = document.createTreeWalker(notice, NodeFilter.SHOW_TEXT);
    while (texts.nextNode()) {
      const text = texts.currentNode as Text;
      // Hyphens separate words here as spaces do: in 'promociones-promociones' a line may end
      // after the hyphen, but not inside either half.
      for (const { 0: word, index } of text.data.matchAll(/[^\s-]+/g)) {
        const range = document.createRange();
        range.setStart(text, index);
        range.setEnd(text, index + word.length);
        // A range has a rectangle for each line it touches, at times several on one line, so
        // distinct `top` values are counted: two of them mean that the word goes on in the next
        // line.
        if (new Set(Array.from(range.getClientRects(), ({ top }) => top)).size > 1) faults.push(word);
      }
    }
  }
  return faults;
}

test('opened right after the start, the centre does not say that there are no notices', async ({ page }) => {
  await page.goto('/#/notification-center');
  const list = page.locator('page-notice-list');
  await list.waitFor();
  // Read once and at once: an assertion that retries could wait until the notices are there and
  // miss a message that shows only for a moment.
  expect(await list.innerText()).not.toContain('no tienes notificaciones');
  await expect(list.getByRole('article').first()).toBeVisible();
});

test('a swipe from the left edge opens the side menu, and any other changes the tab', async ({ page }) => {
  await page.goto('/#/notification-center');
  await tap(tab(page, 'PEDIDOS'));
  await expect(page.getByRole('tabpanel', { name: 'PEDIDOS' })).toBeInViewport({ ratio: 0.99 });
  await expect(page.locator('ion-menu')).toBeAttached();
  // Starts 20 pixels in, so it is not an edge swipe: moving right brings the previous tab. The one
  // below starts at 5 and opens the menu, where the last press finds its entry.
  await swipe(page, { x: 20, y: 700 }, { x: 300, y: 700 });
  await expect(tab(page, 'NOVEDADES Y PROMOS')).toHaveAttribute('aria-selected', 'true');
  await expect(page.locator('ion-menu')).not.toContainClass('show-menu');
  await swipe(page, { x: 5, y: 700 }, { x: 300, y: 700 });
  await press(page, 'Mis Intereses');
});

test('in a deal, a table that is too wide scrolls with the finger, and a tap on it opens the deal', async ({
  page,
  shop,
}) => {
  const row = `<tr>${'<td><a href="https://www.quobi.test">₡1,245,900</a></td>'.repeat(8)}</tr>`;
  await shop.steer({
    resource: 'Ofertas',
    answer: [{ id_oferta: 41, leida: 'S', descripcion: `<table>${row.repeat(3)}</table>` }],
  });
  await page.goto('/#/notification-center');
  await tap(tab(page, 'NOVEDADES Y PROMOS'));
  // There are three rows of eight links, so index 7 is the last cell of the first row, which has
  // to be scrolled into view.
  const figures = page.getByRole('tabpanel', { name: 'NOVEDADES Y PROMOS' }).getByRole('link');
  await expect(figures.first()).toBeInViewport({ ratio: 1 });
  const { x = 0, y = 0 } = (await figures.nth(2).boundingBox()) ?? {};
  // Both swipes go 200 pixels to the left from the third figure's first place, which is measured
  // once, before the table moves.
  for (let swipes = 0; swipes < 2; swipes++) await swipe(page, { x, y: y + 5 }, { x: x - 200, y: y + 5 });
  await expect(figures.nth(7)).toBeInViewport({ ratio: 1 });
  await expect(tab(page, 'NOVEDADES Y PROMOS')).toHaveAttribute('aria-selected', 'true');

  await tap(figures.nth(7));
  await expect(page.locator('page-product-listing app-product-tile').first()).toBeVisible();
  expect(page.context().pages()).toHaveLength(1);
});

test('a picture that pushes the next offers down lets no tap open the wrong one', async ({ page, shop }) => {
  const heights = { usual: 100, tall: 200 };
  const pictured = Object.keys(heights).map((name, index) => ({
    id_oferta: 41 + index,
    leida: 'S',
    titulo: name,
    imagen: `http://pictures.test/${name}.svg`,
  }));
  await shop.steer({
    resource: 'Ofertas',
    answer: [...pictured, { id_oferta: 43, leida: 'S', titulo: 'last' }],
  });
  // Holds, by picture name, the function that lets its answer go, so the test decides when and in
  // which order the pictures arrive.
  const arrive = new Map<string, () => void>();
  for (const [name, height] of Object.entries(heights))
    await page.route(`**/${name}.svg`, async (route) => {
      await new Promise<void>((resolve) => arrive.set(name, resolve));
      const body = `<svg xmlns="http://www.w3.org/2000/svg" width="240" height="${height}" />`;
      await route.fulfill({ contentType: 'image/svg+xml', body });
    });
  await page.goto('/#/notification-center');
  await tap(tab(page, 'NOVEDADES Y PROMOS'));
  const last = page.getByRole('article').filter({ hasText: 'last' });
  await expect(last).toBeInViewport({ ratio: 0.5 });
  await expect.poll(() => arrive.size).toBe(2);

  // What a finger meets where that offer was, from one frame to the next.
  const met: string[] = [];
  await page.exposeFunction('meet', (offer: string) => met.push(offer));
  await last.evaluate((offer) => {
    // The place is measured once, before the pictures come, and stays fixed while the offers move
    // under it.
    const { x, y } = offer.getBoundingClientRect();
    const { meet } = window as unknown as { meet(offer: string): void };
    let before: string;
    const look = () => {
      const notice = document.elementFromPoint(x + 50, y + 20)?.closest('article');
      const now = notice?.innerText.trim() ?? 'nothing';
      if (now !== before) meet(now);
      before = now;
      requestAnimationFrame(look);
    };
    look();
  });
  arrive.get('usual')?.();
  await expect(page.locator('img.loaded[src$="usual.svg"]')).toBeVisible();
  arrive.get('tall')?.();
  // When the pictures push the offers down, the finger's place first meets no offer at all and
  // only then the tall one, so a tap aimed at the last offer does not land on another in that
  // moment.
  await expect.poll(() => met).toEqual(['last', 'nothing', 'tall']);
  await tap(last);
  await expect(page.locator('page-product-listing')).toBeVisible();
});

test('the settings are kept by the shop', async ({ page }) => {
  await page.goto('/#/notification-center');
  const promotions = page.getByRole('switch', { name: 'Novedades y promociones' });
  await tap(page.getByRole('button', { name: 'Configurar' }));
  await promotions.uncheck();
  await tap(page.getByRole('button', { name: 'Guardar' }));
  // The settings have to be gone first, so that the next press opens them afresh instead of
  // reading the old switches.
  await expect(page.locator('page-notification-setup')).toHaveCount(0);
  await tap(page.getByRole('button', { name: 'Configurar' }));
  await expect(page.getByRole('switch', { name: 'Estado de mis pedidos' })).toBeChecked();
  await expect(promotions).not.toBeChecked();
});

test('pulling the points down requests them again', async ({ page, shop }) => {
  await page.goto('/#/notifications-rewards');
  await page.getByText('Ganó 100 puntos').hover();
  await page.mouse.down();
  await page.mouse.move(200, 500, { steps: 20 });
  await page.mouse.up();
  // One request came with opening the screen, the second with the pull.
  await expect.poll(() => shop.sent('ConsultaNotificacionesPG')).toHaveLength(2);
});

test('a referral code is copied, and shared through the clipboard where there is no share sheet', async ({
  page,
  context,
}) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  const copied = () => page.evaluate(() => navigator.clipboard.readText());
  await page.goto('/#/ref-friend');
  await expect(page.getByText('MENOS2000')).toBeVisible();
  await tap(page.getByRole('button', { name: 'AMIGO1001' }));
  await tap(page.getByRole('button', { name: 'OK' }));
  expect(await copied()).toBe('AMIGO1001');

  await expect(page.locator('ion-alert')).toHaveCount(0);
  await tap(page.getByRole('button', { name: 'Compartir' }));
  // The clipboard still holds the bare code from before, so the check asks for the longer text
  // around it.
  await expect.poll(copied).toContain('Código Descuento:  AMIGO1001');
});

test('a code in a notice and the number that customer service asks for can be selected, to copy them', async ({
  page,
  shop,
}) => {
  const answer = [{ id_notificacion: 101, leida: 'S', mensaje: 'Su código: AMIGO20' }];
  await shop.steer({ resource: 'ConsultaNotificaciones', answer });
  const mark = async (text: Locator) => {
    await expect(text).toBeInViewport({ ratio: 1 });
    const { x = 0, y = 0, width = 0, height = 0 } = (await text.boundingBox()) ?? {};
    // A double click selects the word under it, so it is aimed near the end, at the code: 10
    // pixels before the right edge, or 120 from the left if the text's box is wider than 130.
    await page.mouse.dblclick(x + Math.min(width, 130) - 10, y + height / 2);
    return page.evaluate(() => String(getSelection()));
  };
  await page.goto('/#/notification-center');
  await tap(tab(page, 'NOTICIAS'));
  expect(await mark(page.getByText('Su código: AMIGO20'))).toBe('AMIGO20');
  await pressBack(page);
  await openAddress(page, 'settings');
  const number = page.locator('page-settings b');
  await expect(number).toHaveText(/./);
  await expect(home(page)).toBeHidden();
  // One press selects the whole number.
  await number.click();
  expect(await page.evaluate(() => String(getSelection()))).toBe(await number.innerText());
});

test('a link in a notice opens its page once, however often it is tapped', async ({
  page,
  context,
  shop,
}) => {
  const mensaje = '<a href="https://www.quobi.test/hogar">Ver más</a>';
  await shop.steer({
    resource: 'ConsultaNotificaciones',
    answer: [{ id_notificacion: 1, leida: 'S', mensaje }],
  });
  await page.goto('/#/notification-center');
  await tap(tab(page, 'NOTICIAS'));
  const countPages = () => context.pages().length;
  await tapTwice(page, page.getByRole('link', { name: 'Ver más' }), () => expect.poll(countPages).toBe(2));
  // Counted again after both taps: there must still be just the app's page and the linked one.
  expect(countPages()).toBe(2);
});

test('the terms of the referrals open once, however often they are tapped', async ({ page }) => {
  const opened: string[] = [];
  // Takes the place of `window.open`, so the addresses are collected and no page opens.
  await page.exposeFunction('open', (address: string) => void opened.push(address));
  await page.goto('/#/ref-friend');
  await arriveAt(page, 'ref-friend');
  await tapTwice(page, button(page, 'términos y condiciones'), () =>
    expect.poll(() => opened).toHaveLength(1),
  );
  expect(opened).toEqual([expect.stringContaining('invite-friend')]);
});
