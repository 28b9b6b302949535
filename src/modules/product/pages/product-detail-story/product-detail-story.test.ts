import { ComponentFixture, TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { IntcomexService } from '@/modules/catalogue/providers/intcomex-service';
import { NativeReply } from '@/platform/native-http';
import { Navigation } from '@/platform/navigation/navigation';
import { StatusBar } from '@/platform/status-bar';
import { ProductDetailStoryPage } from './product-detail-story';

const getProductStoryFromHtml = vi.fn<(url: string) => Promise<NativeReply>>();
const standAbovePage = vi.fn();

let fixture: ComponentFixture<ProductDetailStoryPage>;
const frame = () => fixture.nativeElement.querySelector('iframe') as HTMLIFrameElement | null;

beforeEach(() => {
  vi.resetAllMocks();
  vi.spyOn(console, 'error').mockReturnValue();
  TestBed.configureTestingModule({
    providers: [
      { provide: Navigation, useValue: {} },
      { provide: IntcomexService, useValue: { getProductStoryFromHtml } },
      { provide: StatusBar, useValue: { standAbovePage } },
    ],
  });
  fixture = TestBed.createComponent(ProductDetailStoryPage);
  fixture.componentRef.setInput('story', [
    { URL: 'https://maker.test/a/1' },
    { URL: 'https://maker.test/2' },
  ]);
});

it('shows the first page with all its chapters, shut off from the app', async () => {
  getProductStoryFromHtml.mockResolvedValue({
    status: 200,
    body: '<p class="pet-hide x-pet-hidexy">Hola</p>',
  });
  await fixture.whenStable();

  expect(getProductStoryFromHtml.mock.calls).toEqual([['https://maker.test/a/1']]);
  expect(frame()?.getAttribute('sandbox')).toBe('allow-scripts');
  expect(frame()?.srcdoc).toContain('<p class=" x-xy">Hola</p>');
  expect(frame()?.srcdoc).toContain('<base href="https://maker.test/a/1">');
});

it('can be tried again after a failure', async () => {
  getProductStoryFromHtml.mockRejectedValueOnce({ status: 0, error: 'timeout' });
  getProductStoryFromHtml.mockResolvedValueOnce({ status: 200, body: null });
  getProductStoryFromHtml.mockResolvedValueOnce({ status: 200, body: 'Hola' });
  const retry = () => (fixture.nativeElement.querySelector('app-list-state button') as HTMLElement).click();

  await fixture.whenStable();
  expect(frame()).toBeNull();
  retry();
  await fixture.whenStable();
  expect(frame()).toBeNull();
  retry();
  await fixture.whenStable();
  expect(frame()?.srcdoc).toContain('Hola');
});

it('leaves the phone alone when its page comes after it has closed', async () => {
  let answer!: (reply: NativeReply) => void;
  getProductStoryFromHtml.mockReturnValue(new Promise((resolve) => (answer = resolve)));
  fixture.detectChanges();
  fixture.destroy();
  answer({ status: 200, body: 'Hola' });
  await new Promise((resolve) => setTimeout(resolve));
  expect(standAbovePage).not.toHaveBeenCalled();
});
