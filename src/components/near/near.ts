import { Directive, effect, ElementRef, inject, input, output } from '@angular/core';

/** Emits when its element comes near the visible part of the screen's content, and when it goes far from it. */
@Directive({ selector: '[appNear]' })
export class Near {
  /** How near, in pixels. */
  readonly distance = input.required<number>({ alias: 'appNear' });
  /** Emits again whenever this changes. */
  readonly again = input<unknown>();

  readonly near = output<DOMRectReadOnly>();
  readonly far = output<DOMRectReadOnly>();

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    effect((onCleanup) => {
      const rootMargin = `${this.distance()}px 0px`;
      this.again();
      let observer: IntersectionObserver | undefined;
      let gone = false;
      void element
        .closest('ion-content')
        ?.getScrollElement()
        .then((root) => {
          if (gone) return;
          observer = new IntersectionObserver(
            (entries) => {
              const { isIntersecting, boundingClientRect } = entries[entries.length - 1];
              // A screen that lies under another one has no layout; the observer fires again when it returns.
              if (boundingClientRect.width === 0) return;
              (isIntersecting ? this.near : this.far).emit(boundingClientRect);
            },
            { root, rootMargin },
          );
          observer.observe(element);
        });
      onCleanup(() => {
        gone = true;
        observer?.disconnect();
      });
    });
  }
}
