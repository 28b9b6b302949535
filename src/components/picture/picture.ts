import { Directive, ElementRef, inject, input } from '@angular/core';
import { AppConfig } from '@/config/config';

/**
 * A picture that loads when it comes near the screen. While it loads and when it fails, the fallback stands
 * in its place. Its size comes from the style sheet, never from the file.
 */
@Directive({
  selector: 'img[appPicture]',
  host: { class: 'picture', loading: 'lazy', decoding: 'async', '[src]': 'address() || fallback()' },
})
export class Picture {
  readonly address = input.required<string | null | undefined>({ alias: 'appPicture' });
  readonly fallback = input<string>(AppConfig.app.imageLoaderFallbackUrl);

  constructor() {
    const image = inject<ElementRef<HTMLImageElement>>(ElementRef).nativeElement;
    // The browser's own listeners: a list is not checked again for every picture that arrives.
    image.addEventListener('load', () => image.classList.add('loaded'));
    image.addEventListener('error', () => {
      if (image.getAttribute('src') !== this.fallback()) image.src = this.fallback();
    });
  }
}
