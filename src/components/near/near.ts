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
      const distance = this.distance();
      this.again();
      let observer: IntersectionObserver | undefined;
      let gone = false;
      void element
        .closest('ion-content')
        ?.getScrollElement()
        .then((root) => {
          if (gone) return;
          directives.set(element, this);
          observer = observerOf(root, distance);
          observer.observe(element);
        });
      onCleanup(() => {
        gone = true;
        directives.delete(element);
        observer?.unobserve(element);
      });
    });
  }
}

const directives = new WeakMap<Element, Near>();
/** Shared, since each observer costs time in every frame and a long list has hundreds of elements to observe. */
const observers = new WeakMap<Element, Record<number, IntersectionObserver>>();

function observerOf(root: Element, distance: number): IntersectionObserver {
  const byDistance = observers.get(root) ?? {};
  observers.set(root, byDistance);
  return (byDistance[distance] ??= new IntersectionObserver(report, {
    root,
    rootMargin: `${distance}px 0px`,
  }));
}

function report(entries: IntersectionObserverEntry[]): void {
  const latest = new Map(entries.map((entry) => [entry.target, entry]));
  for (const { target, isIntersecting, boundingClientRect } of latest.values()) {
    // A screen that lies under another one has no layout; the observer fires again when it returns.
    if (boundingClientRect.width > 0)
      directives.get(target)?.[isIntersecting ? 'near' : 'far'].emit(boundingClientRect);
  }
}
