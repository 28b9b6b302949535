import { ChangeDetectionStrategy, Component, Type } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it } from 'vitest';
import { Navigation } from '@/platform/navigation/navigation';
import { HomeTab } from './home-tabs';
import { TabPager } from './tab-pager';

let told: string[];

class Screen {
  constructor(readonly name: string) {
    told.push(`${name} made`);
  }
  ionViewWillEnter = () => told.push(`${this.name} will enter`);
  ionViewDidEnter = () => told.push(`${this.name} did enter`);
  ionViewWillLeave = () => told.push(`${this.name} will leave`);
  ionViewDidLeave = () => told.push(`${this.name} did leave`);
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
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class B extends Screen {
  constructor() {
    super('B');
  }
}

@Component({
  selector: 'page-c',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class C extends Screen {
  constructor() {
    super('C');
  }
}

const screens = { A, B, C };

/** The screens' code arrives when the test says so. */
let arrivals: Record<string, (component: Type<Screen> | undefined) => void>;
const load = (name: string) => new Promise((resolve) => (arrivals[name] = resolve));

let fixture: ComponentFixture<TabPager>;
const show = async (index: number) => {
  fixture.componentRef.setInput('index', index);
  await fixture.whenStable();
};
const arrive = async (name: keyof typeof screens, fails = false) => {
  arrivals[name](fails ? undefined : screens[name]);
  await new Promise((resolve) => setTimeout(resolve));
  await fixture.whenStable();
};

beforeEach(async () => {
  told = [];
  arrivals = {};
  // jsdom does not scroll.
  Element.prototype.scrollTo = () => undefined;
  TestBed.configureTestingModule({ providers: [{ provide: Navigation, useValue: { load } }] });
  fixture = TestBed.createComponent(TabPager);
  const tabs = ['A', 'B', 'C'].map((name) => ({ pageName: name, sectionName: name }) as HomeTab);
  fixture.componentRef.setInput('tabs', tabs);
  fixture.componentInstance.entered.subscribe(({ pageName }) => told.push(`${pageName} shows`));
  await fixture.whenStable();
  await arrive('A');
});

describe('a change of the tab', () => {
  it('tells the old screen first, makes each screen once, and reports the tab last', async () => {
    await show(1);
    await arrive('B');
    await show(0);
    expect(told).toEqual([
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
    expect(told.slice(4)).toEqual([
      ...['A will leave', 'A did leave', 'C made', 'C will enter', 'C did enter', 'C shows'],
    ]);
  });

  it('offers another try when the code does not come', async () => {
    await show(1);
    await arrive('B', true);
    const retry: HTMLElement = fixture.nativeElement.querySelector('app-list-state button');
    retry.click();
    await arrive('B');
    expect(told.at(-1)).toBe('B shows');
    expect(fixture.nativeElement.querySelector('app-list-state')).toBeNull();
  });
});
