import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { SessionService } from '@/modules/session/providers/session-service';
import { setUpApp, signIn } from '@/testing/app';
import { testProduct } from '@/testing/product';
import { Hearts } from './hearts';

it.each([
  ['the session ends', 'reset'],
  ['the app starts anew', 'restore'],
] as const)(
  "a product's heart shows the latest change, on every record of the product, until %s",
  async (_, end) => {
    setUpApp();
    signIn();
    const hearts = TestBed.inject(Hearts);
    const wished = testProduct('00123', { isInWishList: 'S' });
    expect(hearts.has(wished)).toBe(true);
    hearts.set(testProduct('123'), false);
    expect(hearts.has(wished)).toBe(false);
    await TestBed.inject(SessionService)[end]();
    expect(hearts.has(wished)).toBe(true);
  },
);
