import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { ShopHtml } from './shop-html';

it("keeps the colours of the shop's HTML, and drops its scripts, event handlers and positions", async () => {
  const fixture = TestBed.createComponent(ShopHtml);
  fixture.componentRef.setInput(
    'html',
    '<p style="color: red; position: fixed" onclick="x()">Hola <script>x()</script><b>mundo</b></p>',
  );
  await fixture.whenStable();
  expect(fixture.nativeElement.innerHTML).toBe('<p style="color: red;">Hola <b>mundo</b></p>');
});

it('hides a picture that cannot be loaded', async () => {
  const fixture = TestBed.createComponent(ShopHtml);
  fixture.componentRef.setInput('html', '<p>Hola <img src="gone.png"></p>');
  await fixture.whenStable();
  const picture = fixture.nativeElement.querySelector('img') as HTMLImageElement;
  picture.dispatchEvent(new Event('error'));
  expect(picture.hidden).toBe(true);
});
