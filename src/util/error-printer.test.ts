import { HttpErrorResponse } from '@angular/common/http';
import { expect, it, vi } from 'vitest';
import { errorPrinter } from './error-printer';

it.each([
  new HttpErrorResponse({ url: 'https://shop.test/API/OC?token=5', status: 500 }),
  new Error('no answer from https://shop.test/API/OC?token=5'),
])('prints no secret of %s', (error) => {
  const print = vi.spyOn(console, 'error').mockReturnValue();
  errorPrinter.handleError(error);
  const printed = JSON.stringify(print.mock.calls);
  expect(printed).toContain('https://shop.test/API/OC');
  expect(printed).not.toContain('token');
  print.mockRestore();
});
