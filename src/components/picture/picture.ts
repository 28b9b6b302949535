import { Directive, ElementRef, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, share, switchMap, take, timer } from 'rxjs';
import { AppConfig } from '@/config/config';

const { imageLoaderFallbackUrl: placeholder } = AppConfig.app;

/** Emits when the phone is online again, and once more: it may say so before the network answers. */
export const onlineAgain = fromEvent(window, 'online').pipe(
  switchMap(() => timer(0, 5000).pipe(take(2))),
  share(),
);

/**
 * A picture that loads when it comes near the screen. When it fails, the fallback stands in its place; while it loads
 * and when the fallback fails too, the placeholder. What was lost with the connection is tried again with the next one.
 * Its size comes from the style sheet, never from the file.
 */
@Directive({
  selector: 'img[appPicture]',
  host: { class: 'picture', loading: 'lazy', decoding: 'async', '[src]': 'address() || fallback()' },
})
export class Picture {
  readonly address = input.required<string | null | undefined>({ alias: 'appPicture' });
  readonly fallback = input<string>(placeholder);

  constructor() {
    const image = inject<ElementRef<HTMLImageElement>>(ElementRef).nativeElement;
    const show = () => {
      // Removes the placeholder. This waits for `decode()`: before that, the picture's place would be blank.
      image.classList.add('loaded');
      image.style.setProperty('--picture', `url(${JSON.stringify(image.src)})`);
    };
    // Native listeners: with Angular's, a whole list would be checked for changes whenever one of its pictures loads.
    image.addEventListener('load', () => void image.decode().then(show, show));
    image.addEventListener('error', () => {
      const failed = image.getAttribute('src');
      if (failed !== placeholder) image.src = failed === this.fallback() ? placeholder : this.fallback();
    });
    onlineAgain.pipe(takeUntilDestroyed()).subscribe(() => {
      const wanted = this.address() || this.fallback();
      if (image.getAttribute('src') === wanted) return;
      image.classList.remove('loaded');
      image.src = wanted;
    });
  }
}
