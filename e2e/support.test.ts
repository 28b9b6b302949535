import { retry, tap } from './app';
import { expect, test } from './shop';

for (const [address, resource, entry, answer] of [
  ['faqs', 'ConsultaPregFrec', '¿Cómo puedo pagar?', 'En efectivo contra entrega'],
  ['topics', 'ConsultaTopicos', 'Garantías', 'Conserve su factura'],
] as const) {
  test(`an entry of the ${address} opens its answer, also after a failed list`, async ({ page, shop }) => {
    await shop.signIn();
    await shop.steer({ resource, fail: 500 });
    await page.goto(`/#/${address}`);
    await tap(retry(page.locator('page-help-list')));
    await tap(page.getByRole('button', { name: entry }));
    await expect(page.locator('page-information')).toContainText(answer);
  });
}

test('a guest finds the ways to reach the shop, and the terms', async ({ page }) => {
  await page.goto('/#/contact');
  await expect(page.getByRole('link', { name: '2222-0000' })).toHaveAttribute('href', 'tel:+50622220000');
  await expect(page.getByRole('link', { name: '8888-0000' })).toHaveAttribute(
    'href',
    /\/send\?phone=%2B50688880000$/,
  );

  await page.goto('/#/settings');
  await expect(page.getByText(/T\.I\.: \S+/)).toBeVisible();
  await tap(page.getByRole('button', { name: 'Términos y Condiciones' }));
  await expect(page.locator('page-information')).toContainText('Precios y pagos');
});

test('a chat message takes emoji at its end and stays pending', async ({ page, shop }) => {
  await shop.signIn();
  await page.goto('/#/chat');
  const rows = page.locator('page-chat article');
  const editor = page.getByRole('textbox', { name: 'Mensaje' });
  await expect(rows).toHaveCount(4);
  await editor.press('Enter');
  await editor.fill('<b>Hola</b>');
  await tap(page.getByRole('button', { name: 'Emojis' }));
  await tap(page.getByRole('button', { name: '😀' }));
  await editor.press('Enter');
  await expect(rows.nth(4).locator('p')).toHaveText('<b>Hola</b>😀');
  await expect(rows.nth(4).getByRole('img', { name: 'Pendiente' })).toBeVisible();
  await expect(editor).toHaveValue('');
  await expect(page.locator('app-emoji-picker')).toHaveCount(0);
});
