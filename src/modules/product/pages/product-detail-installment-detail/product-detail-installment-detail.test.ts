import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it } from 'vitest';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Navigation } from '@/platform/navigation/navigation';
import { ProductDetailInstallmentDetailPage } from './product-detail-installment-detail';

const plan = (cuota: unknown, interes_estado = 'I') => ({
  programa_cuota: 'Cuoticas',
  descripcion: 'x',
  cuota,
  interes_estado,
});

it("shows each lender's plans as they arrive, in the customer's currency", async () => {
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), { provide: Navigation, useValue: {} }],
  });
  TestBed.inject(SessionManagerService).getCurrencySymbol = () => '$';
  const interested = { img: 'a', hasInterest: true, details: [plan('12', 'A'), plan(4), plan(0, 'A')] };
  const lenders = signal([interested, { img: 'b', hasInterest: false, details: [] as object[] }]);
  const fixture = TestBed.createComponent(ProductDetailInstallmentDetailPage);
  fixture.componentRef.setInput('installments', lenders);
  fixture.componentRef.setInput('product', { price: 100_002 });
  await fixture.whenStable();

  const page: HTMLElement = fixture.nativeElement;
  const amounts = () =>
    [...page.querySelectorAll('td:last-child')].map((cell) => cell.textContent?.replace(/\s+/g, ' ').trim());
  expect(amounts()).toEqual(['$8,334(más interés bancario*)', '$25,001', 'No tiene cuota disponible']);
  expect(page.textContent?.match(/Consulte con el banco/g)).toHaveLength(1);

  lenders.update(([first, second]) => [first, { ...second, details: [plan(3)] }]);
  await fixture.whenStable();
  expect(amounts().at(-1)).toBe('$33,334');
});
