/*
 * Checks the picture directive through a small host component, with events dispatched on the `img`
 * by hand in place of real loading. One test follows the `src` through failure and reconnection
 * under fake timers; the other holds `decode()` open to see when the class `loaded` arrives.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { Picture } from './picture';

@Component({
  imports: [Picture],
  template: '<img appPicture="telefono.jpg" fallback="vista-previa.jpg" alt="" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Photo {}

afterEach(() => vi.useRealTimers());

it('comes back with the connection, also when the phone is online before the network answers', () => {
  vi.useFakeTimers();
  const fixture = TestBed.createComponent(Photo);
  fixture.detectChanges();
  const image: HTMLImageElement = fixture.nativeElement.querySelector('img');
  const source = () => image.getAttribute('src');
  const lose = () => {
    image.dispatchEvent(new Event('error'));
    expect(source()).toBe('vista-previa.jpg');
    image.dispatchEvent(new Event('error'));
    expect(source()).toBe(AppConfig.app.imageLoaderFallbackUrl);
  };

  lose();
  // `onlineAgain` answers this event twice, after 0 and after 5000 ms, so the second loss below is
  // made good without another event.
  window.dispatchEvent(new Event('online'));
  vi.advanceTimersByTime(0);
  expect(source()).toBe('telefono.jpg');
  lose();
  vi.advanceTimersByTime(5000);
  expect(source()).toBe('telefono.jpg');
});

it.each([
  ['can be drawn', () => Promise.resolve()],
  ['cannot be decoded in advance', () => Promise.reject(new Error('EncodingError'))],
])('leaves the placeholder once the picture %s', async (_, decode) => {
  const fixture = TestBed.createComponent(Photo);
  const image: HTMLImageElement = fixture.nativeElement.querySelector('img');
  let answer = () => {};
  // Stays pending until `answer()` is called, then settles as the row says; a rejection must show
  // the picture as well.
  image.decode = () => new Promise<void>((resolve) => (answer = resolve)).then(decode);
  image.dispatchEvent(new Event('load'));
  await Promise.resolve();
  expect(image.classList).not.toContain('loaded');
  answer();
  await vi.waitFor(() => expect(image.classList).toContain('loaded'));
});
