import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { nextFrame } from '@/util/wait';

/** A row of titles that scrolls sideways and keeps the selected one in its middle. */
@Component({
  selector: 'app-tab-strip',
  template: `
    @for (title of titles(); track $index) {
      <button
        type="button"
        role="tab"
        [attr.aria-selected]="$index === index()"
        [class.marked]="$index === (pressed() ?? index())"
        (click)="press($index)"
      >
        {{ title }}
      </button>
    }
  `,
  styleUrl: './tab-strip.scss',
  host: { class: 'sideways', role: 'tablist' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TabStrip {
  readonly titles = input.required<readonly string[]>();
  readonly index = input.required<number>();
  /** Emits the index of the tapped title, also of the selected one. */
  readonly tapped = output<number>();

  /** The title just tapped. It is marked a frame before its tab changes, so that a slow phone responds at once. */
  protected readonly pressed = signal<number | undefined>(undefined);

  constructor() {
    const strip = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // By itself, a mouse wheel scrolls only up and down.
    strip.addEventListener('wheel', ({ deltaY }) => (strip.scrollLeft += deltaY), { passive: true });
    let hasMoved = false;
    afterRenderEffect(() => {
      this.titles();
      // A new strip begins with its first title; measuring it would force a layout before the first paint.
      hasMoved ||= this.index() > 0;
      if (!hasMoved) return;
      const title = strip.children.item(this.index()) as HTMLElement | null;
      if (!title || strip.scrollWidth <= strip.clientWidth) return;
      const left = title.offsetLeft - (strip.clientWidth - title.offsetWidth) / 2;
      strip.scrollTo({ left, behavior: 'smooth' });
    });
  }

  protected async press(index: number): Promise<void> {
    this.pressed.set(index);
    await nextFrame();
    if (this.pressed() !== index) return;
    this.pressed.set(undefined);
    this.tapped.emit(index);
  }
}
