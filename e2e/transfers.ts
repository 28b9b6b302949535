import type { Page } from '@playwright/test';
import { front, tap } from './app';

/** Payers of the local shop's bank, by what they have sent. */
export const PAYERS = {
  exact: '111111111',
  several: '222222222',
  tooLittle: '333333333',
  tooMuch: '444444444',
  refusedOnce: '555555555',
  nothing: '666666666',
};

export async function identify(page: Page, identification: string): Promise<void> {
  await front(page).getByLabel('SELECCIONE TIPO DE ID').selectOption({ label: 'CÉDULA DE IDENTIDAD' });
  await front(page).getByLabel('Identificación (Dueño de la cuenta)').fill(identification);
}

export async function complete(page: Page): Promise<void> {
  await tap(front(page).getByRole('button', { name: 'COMPLETAR ORDEN' }));
  await tap(page.getByRole('alertdialog').getByRole('button', { name: 'Aceptar' }));
}

export const notice = (page: Page) => page.locator('page-payment-sinpe-modal');

export async function closeNotice(page: Page): Promise<void> {
  await tap(notice(page).getByRole('button', { name: 'ENTENDIDO' }));
  await notice(page).waitFor({ state: 'detached' });
}
