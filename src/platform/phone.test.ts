import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { Phone } from './phone';

afterEach(() => void vi.restoreAllMocks());

it.each([
  ['iPhone; CPU iPhone OS 12_1_4 like Mac OS X', 12.1],
  ['iPad; CPU OS 16_4 like Mac OS X', 16.4],
  ['Macintosh; Intel Mac OS X 10_15_7', NaN],
])('takes "%s" for iOS %d', (system, version) => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(`Mozilla/5.0 (${system}) AppleWebKit/605.1.15`);
  expect(TestBed.inject(Phone).iosVersion).toBe(version);
});
