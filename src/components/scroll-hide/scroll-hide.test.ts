/*
 * Runs the directive against a plain `div` that plays the scrolling list. Each row of the table
 * gives a maximum, a series of scroll positions, and the margin and event expected after each of
 * them. The directive keeps its last position and offset between steps, so the order of the
 * positions matters.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { settle } from '@/testing/app';
import { withoutTimeAndLayout } from '@/testing/layout';
import { EventName, Events } from '@/util/events';
import { ScrollHide, ScrollHideDirective } from './scroll-hide';

/** The last position at which the list can rest. */
const END = 500;

@Component({
  selector: 'test-list',
  imports: [ScrollHideDirective],
  template: '<p [scrollHide]="config" [scrollContent]="content"></p>',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class TestList {
  readonly list = Object.defineProperties(document.createElement('div'), {
    scrollTop: { value: 0, writable: true },
    scrollHeight: { value: 700 + END },
    clientHeight: { value: 700 },
  });
  readonly content = { getScrollElement: async () => this.list };
  config: ScrollHide = { cssProperty: 'margin-top' };
}

const names: Partial<Record<EventName, string>> = {
  'scroll-normal-position': 'shown',
  'scroll-min-position': 'away',
  'scroll-transition-position': 'between',
};

withoutTimeAndLayout();

it.each([
  [
    'moves away while the list scrolls down, and back as soon as it scrolls up',
    56,
    [30, 100, 80, 0],
    ['-30px between', '-56px away', '-36px between', '0px shown'],
  ],
  ['moves by parts of a pixel', 56, [12.5, 10.25], ['-12.5px between', '-10.25px between']],
  ['stays while the list bounces at its top', 56, [-40, 0], ['0px shown', '0px shown']],
  [
    'stays away while the list bounces at its end',
    56,
    [END, END + 90, END],
    ['-56px away', '-56px away', '-56px away'],
  ],
  ['never moves with a maximum of 0', 0, [300, 400], ['0px shown', '0px shown']],
  ['moves by its own height without a maximum', undefined, [300], ['-44px away']],
])('%s', async (_, maxValue, positions, steps) => {
  vi.spyOn(HTMLElement.prototype, 'offsetHeight', 'get').mockReturnValue(44);
  const fixture = TestBed.createComponent(TestList);
  const { list, config } = fixture.componentInstance;
  config.maxValue = maxValue;
  fixture.detectChanges();
  await settle();

  const element: HTMLElement = fixture.nativeElement.querySelector('p');
  const seen: string[] = [];
  // The directive sets the margin before it publishes, so each entry records the margin that
  // belongs to its event.
  for (const name of Object.keys(names) as EventName[])
    TestBed.inject(Events)
      .on(name)
      .subscribe(() => seen.push(`${element.style.marginTop} ${names[name]}`));
  // With a maximum of 56, going from 100 to 80 gives 56 + 80 - 100 = 36. A bounce to 590 counts as
  // 500, so the way back to 500 moves nothing.
  for (const position of positions) {
    list.scrollTop = position;
    list.dispatchEvent(new Event('scroll'));
    // The directive handles a scroll event in the next animation frame; until then nothing is
    // recorded.
    vi.advanceTimersToNextFrame();
    expect(element.style.visibility).toBe(seen.at(-1)?.endsWith('away') ? 'hidden' : '');
  }
  expect(seen).toEqual(steps);
  // Without a maximum, the directive writes the measured height, here 44, into this same config
  // object.
  expect(config.maxValue).toBe(maxValue ?? 44);
});
