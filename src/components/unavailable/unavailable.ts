import { Directive, ElementRef, inject, input } from '@angular/core';

/**
 * For a button that is busy or at its limit. Nothing comes of a press, and the button keeps the focus: one that is
 * `disabled` loses it, and a screen reader begins again at the top of the page.
 */
@Directive({
  selector: 'button[unavailable]',
  host: { '[attr.aria-disabled]': 'unavailable() || null' },
})
export class Unavailable {
  readonly unavailable = input.required<boolean | undefined>();

  constructor() {
    const button = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const ignore = (event: Event) => {
      if (!this.unavailable()) return;
      event.preventDefault();
      event.stopImmediatePropagation();
    };
    // Before the button's own listeners.
    button.addEventListener('click', ignore, { capture: true });
  }
}
