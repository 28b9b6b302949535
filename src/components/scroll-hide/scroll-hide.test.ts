import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it, onTestFinished, vi } from 'vitest';
import { openScreen } from '@/testing/app';
import { Events } from '@/util/events';
import { ScrollHideDirective } from './scroll-hide';

const scroller = document.createElement('div');

@Component({
  selector: 'app-bar',
  imports: [ScrollHideDirective],
  template: `<p [scrollHide]="{ cssProperty: '--shift', maxValue: 56 }" [scrollContent]="content"></p>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Bar {
  readonly content = { getScrollElement: async () => scroller };
}

it('follows the scroll within its bounds and says where it stands', async () => {
  const { element } = await openScreen(Bar);
  const frames: (() => void)[] = [];
  vi.stubGlobal('requestAnimationFrame', (draw: () => void) => frames.push(draw));
  onTestFinished(() => void vi.unstubAllGlobals());
  const steps: string[] = [];
  for (const place of ['normal', 'transition', 'min'] as const) {
    TestBed.inject(Events)
      .on(`scroll-${place}-position`)
      .subscribe(() =>
        steps.push(`${element.querySelector('p')?.style.getPropertyValue('--shift')} ${place}`),
      );
  }
  for (const offset of [30, 100, 80, -20, 10]) {
    scroller.scrollTop = offset;
    scroller.dispatchEvent(new Event('scroll'));
    frames.splice(0).forEach((draw) => draw());
  }
  expect(steps).toEqual([
    '-30px transition',
    '-56px min',
    '-36px transition',
    '-0px normal',
    '-10px transition',
  ]);
});
