import { Directive, inject, input, TemplateRef } from '@angular/core';

interface Context<T> {
  $implicit: T;
  index: number;
}

/** What an `app-slider` shows of each item. */
@Directive({ selector: '[appSlide]' })
export class Slide<T> {
  readonly appSlideOf = input.required<readonly T[]>();
  readonly template = inject<TemplateRef<Context<T>>>(TemplateRef);

  static ngTemplateContextGuard<T>(_: Slide<T>, _context: unknown): _context is Context<T> {
    return true;
  }
}
