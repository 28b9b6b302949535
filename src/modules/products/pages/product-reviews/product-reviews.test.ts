import { ComponentFixture, TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { of, throwError } from 'rxjs';
import { beforeEach, expect, it, vi } from 'vitest';
import { RecommendationMapper } from '@/modules/products/model/product-recommendation';
import { ProductService } from '@/modules/products/providers/product-service';
import { Navigation } from '@/platform/navigation/navigation';
import { ProductReviewsPage } from './product-reviews';

const getProductRecommendations = vi.fn();
const reviews = RecommendationMapper.convertResponseListToModelList([
  { articulo: '77', nombre: 'Ana', estrellas: 3, detalle: '<b>Bueno</b>' },
  { articulo: '77', nombre: 'Luis' },
]);
const blank = RecommendationMapper.convertResponseToModel({ articulo: '' });

let fixture: ComponentFixture<ProductReviewsPage>;
const text = (selector: string) =>
  [...fixture.nativeElement.querySelectorAll(selector)].map((found: HTMLElement) =>
    found.textContent?.trim(),
  );

async function enter(): Promise<void> {
  fixture.componentInstance.ionViewWillEnter();
  await fixture.whenStable();
}

beforeEach(() => {
  getProductRecommendations.mockReset();
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: Navigation, useValue: {} },
      { provide: ProductService, useValue: { getProductRecommendations } },
    ],
  });
  fixture = TestBed.createComponent(ProductReviewsPage);
  fixture.componentRef.setInput('product', { productCode: '77' });
});

it('shows what it was given and asks for nothing', async () => {
  fixture.componentRef.setInput('reviews', reviews);
  await enter();
  expect(text('app-review strong')).toEqual(['Ana', 'Luis']);
  expect(text('app-review p')).toEqual(['<b>Bueno</b>', '']);
  expect(fixture.nativeElement.querySelectorAll('.full')).toHaveLength(3);
  expect(getProductRecommendations).not.toHaveBeenCalled();
});

it('tells a failure from a product without reviews', async () => {
  getProductRecommendations.mockReturnValueOnce(throwError(() => new Error('failed')));
  getProductRecommendations.mockReturnValueOnce(of([blank]));
  await enter();
  expect(text('app-list-state')[0]).toContain('¿Tienes conexión de internet?');

  fixture.nativeElement.querySelector('app-list-state button').click();
  await fixture.whenStable();
  expect(text('app-list-state')).toEqual(['Este producto aún no tiene recomendaciones.']);
});
