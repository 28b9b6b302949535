/*
 * Presses buttons by their exact accessible name, and fills a card form with a given number and
 * otherwise fixed details.
 */
import type { Locator, Page } from '@playwright/test';

export const press = (within: Locator | Page, name: string) =>
  within.getByRole('button', { name, exact: true }).click();

/** Types a card that is valid for some years yet. */
export async function fillCard(form: Locator, number: string): Promise<void> {
  await form.getByLabel('Número de tarjeta').click();
  await form.getByLabel('Número de tarjeta').pressSequentially(number);
  await form.getByLabel('Nombre en la tarjeta').fill('Valeria Campos');
  await form.getByLabel('Expira: Mes').selectOption({ label: '04' });
  // Chosen by its place in the list, so that no year stands here that would one day be past.
  await form.getByLabel('Año').selectOption({ index: 3 });
  await form.getByLabel('CVC/CVV').fill('737');
}
