import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { openScreen, settle, setUpApp } from '@/testing/app';
import { ProductDetailInstallmentDetailPage } from './product-detail-installment-detail';

const plan = (cuota: number, interes_estado = 'I') => ({
  programa_cuota: 'Cuoticas',
  descripcion: 'x',
  cuota,
  interes_estado,
});

it("shows each lender's plans as they arrive, in the customer's currency", async () => {
  setUpApp();
  TestBed.inject(SessionManagerService).getCurrencySymbol = () => '$';
  const interested = { img: 'a', hasInterest: true, details: [plan(12, 'A'), plan(4), plan(0, 'A')] };
  const other = { img: 'b', hasInterest: false, details: [] as object[] };
  const lenders = signal([interested, other]);
  const { element: page } = await openScreen(ProductDetailInstallmentDetailPage, {
    installments: lenders,
    product: signal({ price: 100_002 }),
  });

  const amounts = () =>
    [...page.querySelectorAll('td:last-child')].map((cell) => cell.textContent?.replace(/\s+/g, ' ').trim());
  expect(amounts()).toEqual(['$8,334(más interés bancario*)', '$25,001', 'No tiene cuota disponible']);
  expect(page.textContent?.match(/Consulte con el banco/g)).toHaveLength(1);

  lenders.set([interested, { ...other, details: [plan(3)] }]);
  await settle();
  expect(amounts().at(-1)).toBe('$33,334');
});
