import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, expectTypeOf, it } from 'vitest';
import { Tab } from '@/components/tab-pager/tab-pager';
import { Navigation } from '@/platform/navigation/navigation';
import { Overlay } from '@/platform/navigation/overlay';
import { ResultOf, screen, SCREENS, segmentOf } from '@/platform/navigation/screens';
import { setUpApp } from '@/testing/app';

it('gives every screen an address of its own', () => {
  setUpApp();
  const segments = Object.entries(TestBed.inject(SCREENS)).map(([name, screen]) => segmentOf(name, screen));
  expect(segments.filter((segment, index) => segments.indexOf(segment) !== index)).toEqual([]);
});

@Component({ selector: 'page-size', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class SizePage {
  readonly code = input.required<string>();
  readonly kind = input.required<'shoe' | 'shirt'>();
  readonly overlay = new Overlay<number>();
}

/** Never called: the compiler is the test, and fails on a marked line that builds. */
export async function mistakesThatDoNotBuild(navigation: Navigation): Promise<unknown> {
  await navigation.push('ProductDetailPage', { productCode: '5' });
  // @ts-expect-error -- no such screen
  await navigation.push('ProductDetialPage', { productCode: '5' });
  // @ts-expect-error -- no such parameter
  await navigation.push('ProductDetailPage', { prodcutCode: '5' });
  // @ts-expect-error -- a parameter of the wrong type
  await navigation.push('ProductDetailPage', { productCode: 5 });
  // @ts-expect-error -- a parameter for a screen that has none
  await navigation.setRoot('HomeFlexPage', { tab: 1 });
  // @ts-expect-error -- no parameters for a screen that requires one
  await navigation.push('HomeSuggestedPage');
  // @ts-expect-error -- a required parameter is missing
  await navigation.openModal('HomeSuggestedPage', {});
  // @ts-expect-error -- a required parameter is missing in a tab
  const tab: Tab = { title: 'Inicio', screen: 'HomeSuggestedPage' };

  expectTypeOf(navigation.openModal('EditWishListPage', {} as never)).resolves.toEqualTypeOf<
    ResultOf<'EditWishListPage'> | undefined
  >();
  // @ts-expect-error -- not this modal's result
  const result: string | undefined = await navigation.openModal('EditWishListPage', {} as never);

  const load = async () => SizePage;
  const shoes = screen(load, { needs: ['parameters'], preset: { kind: 'shoe' } });
  type Types = NonNullable<typeof shoes.types>;
  expectTypeOf<keyof Types['params']>().toEqualTypeOf<'code'>();
  expectTypeOf<Types['result']>().toEqualTypeOf<number>();
  // @ts-expect-error -- a required input has to be declared as a need
  screen(load);
  // @ts-expect-error -- a preset of the wrong type
  screen(load, { needs: ['parameters'], preset: { kind: 'hat' } });
  // @ts-expect-error -- a modal closes with the wrong result
  await new SizePage().overlay.close('42');
  return [tab, result, shoes];
}
