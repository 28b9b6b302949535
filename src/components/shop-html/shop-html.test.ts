import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { ShopHtml } from './shop-html';

it('shows a text in its own looks, without what could act in the app', async () => {
  const fixture = TestBed.createComponent(ShopHtml);
  fixture.componentRef.setInput(
    'html',
    '<p style="color: red; position: fixed" onclick="x()">Hola <script>x()</script><b>mundo</b></p>',
  );
  await fixture.whenStable();
  expect(fixture.nativeElement.innerHTML).toBe('<p style="color: red;">Hola <b>mundo</b></p>');
});
