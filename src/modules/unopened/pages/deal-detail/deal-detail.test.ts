/*
 * Opens the page with one unread deal and checks the texts of its message row and product tiles.
 */
import { expect, it } from 'vitest';
import { openScreen, setUpApp } from '@/testing/app';
import { withoutTimeAndLayout } from '@/testing/layout';
import { NotificationDeailsDetailPage } from './deal-detail';

withoutTimeAndLayout();

it('shows the message as plain text above the products, without the blank row', async () => {
  setUpApp();
  const details = [{ productCode: 'A1', description: 'Mesa', price: 1500.5 }, { productCode: ' ' }];
  const screen = await openScreen(NotificationDeailsDetailPage, {
    notification: { message: '<i>Hoy</i>', read: 'N', details },
  });
  // The prefix comes from the visually hidden label, present because `read` is 'N'.
  expect(screen.texts('.list-row')).toEqual(['Sin leer:<i>Hoy</i>']);
  // The price 1500.5 is shown rounded, as 1,501.
  expect(screen.texts('app-product-tile')).toEqual([expect.stringMatching(/Mesa.*₡1,501/s)]);
});
