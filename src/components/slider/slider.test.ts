import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { withoutLayout } from '@/testing/layout';
import { Slide } from './slide';
import { Slider } from './slider';

@Component({
  imports: [Slide, Slider],
  template: `
    <app-slider loop pager [(index)]="index">
      <b *appSlide="let item of items()">{{ item }}</b>
    </app-slider>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Offers {
  readonly items = signal(Array.from({ length: 30 }, (_, index) => `Oferta ${index}`));
  readonly index = signal(25);
}

withoutLayout();

it('shows the last item when a shorter list comes while a later one is in front', async () => {
  const fixture = TestBed.createComponent(Offers);
  const element = fixture.nativeElement as HTMLElement;
  const isRunning = () => !!element.querySelector('.swiper-initialized');
  await expect.poll(isRunning).toBe(true);

  fixture.componentInstance.items.set(['Nueva', 'Otra']);
  await fixture.whenStable();
  await expect.poll(isRunning).toBe(true);
  expect(element.querySelector('.swiper-slide-active')?.textContent).toBe('Otra');
  expect(fixture.componentInstance.index()).toBe(1);
  expect(element.querySelectorAll('.pager .active').length).toBe(1);
});
