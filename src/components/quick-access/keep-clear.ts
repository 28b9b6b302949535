import { DestroyRef, Directive, ElementRef, inject } from '@angular/core';

/** A control that the floating button of its screen must not cover: the button gives way while it lies there. */
@Directive({ selector: '[appKeepClear]' })
export class KeepClear {
  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const observer = new IntersectionObserver(
      ([{ isIntersecting }]) => element.closest('.ion-page')?.classList.toggle('keeps-clear', isIntersecting),
      // The strip at the bottom of the view in which the floating button stands.
      { rootMargin: '-87% 0px 0px 0px' },
    );
    observer.observe(element);
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }
}
