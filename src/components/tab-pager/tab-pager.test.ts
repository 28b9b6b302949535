import { ChangeDetectionStrategy, Component, input, Type } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { SystemBars } from '@/platform/display/system-bars';
import { BackButton } from '@/platform/navigation/back-button';
import { SCREENS } from '@/platform/navigation/screens';
import { useScreen } from '@/platform/navigation/use-screen';
import { setUpApp } from '@/testing/app';
import { TabPager } from './tab-pager';

let calls: string[];

class Screen {
  constructor(readonly name: string) {
    calls.push(`${name} made`);
  }
  ionViewWillEnter = () => calls.push(`${this.name} will enter`);
  ionViewDidEnter = () => calls.push(`${this.name} did enter`);
  ionViewWillLeave = () => calls.push(`${this.name} will leave`);
  ionViewDidLeave = () => calls.push(`${this.name} did leave`);
}

@Component({
  selector: 'page-a',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class A extends Screen {
  constructor() {
    super('A');
  }
}

@Component({
  selector: 'page-b',
  template: '{{ kind() }} {{ code() }}',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class B extends Screen {
  readonly kind = input.required<string>();
  readonly code = input.required<number>();

  constructor() {
    super('B');
    useScreen({ back: () => calls.push('B back') });
  }
}

@Component({
  selector: 'page-c',
  template: '{{ draw() }}',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class C extends Screen {
  constructor() {
    super('C');
  }

  draw(): void {
    if (!calls.includes('C drawn')) calls.push('C drawn');
  }
}

const screens = { A, B, C };

/** The screens' code arrives when the test says so. */
let arrivals: Map<string, (component: Type<Screen> | undefined) => void>;
const load = (name: string) => () => new Promise((resolve) => arrivals.set(name, resolve));
const table = {
  A: { load: load('A') },
  B: { load: load('B'), preset: { kind: 'orders' } },
  C: { load: load('C') },
};

let fixture: ComponentFixture<TabPager>;
const show = async (index: number) => {
  fixture.componentRef.setInput('index', index);
  await fixture.whenStable();
};
const arrive = async (name: keyof typeof screens, fails = false) => {
  arrivals.get(name)?.(fails ? undefined : screens[name]);
  await new Promise((resolve) => setTimeout(resolve));
  await fixture.whenStable();
};

beforeEach(async () => {
  calls = [];
  arrivals = new Map();
  setUpApp({ provide: SCREENS, useValue: table });
  fixture = TestBed.createComponent(TabPager);
  const tabs = ['A', 'B', 'C'].map((name) => ({
    title: name,
    screen: name,
    params: name === 'B' ? { code: 7 } : {},
  }));
  fixture.componentRef.setInput('tabs', tabs);
  fixture.componentInstance.entered.subscribe(({ title }) => calls.push(`${title} shows`));
  await fixture.whenStable();
  await arrive('A');
});

describe('a change of the tab', () => {
  it('leaves the old screen first, creates each screen once, and reports the tab last', async () => {
    await show(1);
    await arrive('B');
    await show(0);
    expect(calls).toEqual([
      ...['A made', 'A will enter', 'A did enter', 'A shows', 'A will leave', 'A did leave'],
      ...['B made', 'B will enter', 'B did enter', 'B shows', 'B will leave', 'B did leave'],
      ...['A will enter', 'A did enter', 'A shows'],
    ]);
  });

  it('makes no screen for a tab that the customer has left before its code came', async () => {
    await show(1);
    await show(2);
    await arrive('B');
    await arrive('C');
    expect(calls.slice(4)).toEqual([
      // The screen renders only after its enter hooks, which load its data again. Before them, it could show the
      // failure of an earlier attempt.
      ...['A will leave', 'A did leave', 'C made', 'C will enter', 'C did enter', 'C shows', 'C drawn'],
    ]);
  });

  it('does not happen when the customer pulls the first tab beyond the edge of the screen', async () => {
    const panes: HTMLElement = fixture.nativeElement.querySelector('.panes');
    Object.defineProperties(panes, { clientWidth: { value: 390 }, scrollLeft: { value: -30 } });
    const chosen: number[] = [];
    fixture.componentInstance.index.subscribe((index) => chosen.push(index));
    panes.dispatchEvent(new Event('scroll'));
    expect(chosen).toEqual([]);
  });

  it('offers another try when the code does not come', async () => {
    await show(1);
    await arrive('B', true);
    const retry: HTMLElement = fixture.nativeElement.querySelector('app-list-state button');
    retry.click();
    await arrive('B');
    expect(calls.at(-1)).toBe('B shows');
    expect(fixture.nativeElement.querySelector('app-list-state')).toBeNull();
  });
});

describe('the screen in a tab', () => {
  it('gets its parameters and the preset of its name', async () => {
    await show(1);
    await arrive('B');
    expect(fixture.nativeElement.querySelector('page-b').textContent).toBe('orders 7');
  });

  it('has the back button only while it can be seen, and leaves the status bar alone', async () => {
    const setColor = vi.spyOn(TestBed.inject(SystemBars), 'setColor');
    const outer: HTMLElement = fixture.nativeElement;
    document.createElement('ion-nav').append(outer);
    const takesBack = () => {
      calls = [];
      TestBed.inject(BackButton).press();
      return calls.includes('B back');
    };
    await show(1);
    await arrive('B');
    expect(takesBack()).toBe(true);
    outer.dispatchEvent(new CustomEvent('ionViewWillLeave'));
    expect(takesBack()).toBe(false);
    outer.dispatchEvent(new CustomEvent('ionViewWillEnter'));
    expect(takesBack()).toBe(true);
    await show(0);
    expect(takesBack()).toBe(false);
    expect(setColor).not.toHaveBeenCalled();
  });
});
