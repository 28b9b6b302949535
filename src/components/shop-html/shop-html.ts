import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  ViewEncapsulation,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { DomSanitizer } from '@angular/platform-browser';
import { onlineAgain } from '@/components/picture/picture';
import { cleanHtml } from '@/util/html';
import { columns, fitColumns } from './fit-columns';

/** A text of the shop or of a maker, in its own looks: it runs nothing and stays within its box. */
@Component({
  selector: 'app-shop-html',
  template: '',
  styleUrl: './shop-html.scss',
  // The styles are meant for elements that no template wrote.
  encapsulation: ViewEncapsulation.None,
  host: { '[innerHTML]': 'content()', '[class.plain]': "styles() === 'drop'" },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShopHtml {
  private readonly sanitizer = inject(DomSanitizer);

  readonly html = input.required<string | null | undefined>();
  /** Without its inline styles the text takes the app's looks. */
  readonly styles = input<'keep' | 'drop'>('keep');

  // Angular's sanitizer would remove the styles.
  protected readonly content = computed(() =>
    this.sanitizer.bypassSecurityTrustHtml(cleanHtml(this.html(), { styles: this.styles() })),
  );

  constructor() {
    const text = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // A picture that fails leaves no broken mark in the text. These events do not bubble.
    const hideFailed = ({ target, type }: Event) =>
      target instanceof HTMLImageElement && (target.hidden = type === 'error');
    text.addEventListener('error', hideFailed, true);
    text.addEventListener('load', hideFailed, true);
    onlineAgain.pipe(takeUntilDestroyed()).subscribe(() => {
      for (const image of text.querySelectorAll<HTMLImageElement>('img[hidden]'))
        image.setAttribute('src', image.src);
    });

    afterRenderEffect((onCleanup) => {
      this.content();
      if (!text.querySelector(columns)) return;
      let fitted = '';
      const fit = () => {
        const size = () => `${text.offsetWidth} ${text.offsetHeight}`;
        if (size() === fitted) return;
        fitColumns(text);
        fitted = size();
      };
      fit();
      // The screen turns, the phone's texts grow, or the sheet around it opens.
      const resizes = new ResizeObserver(() => requestAnimationFrame(fit));
      resizes.observe(text);
      // A picture arrives, which may be wide without making the text higher.
      const refit = () => {
        fitted = '';
        requestAnimationFrame(fit);
      };
      text.addEventListener('load', refit, true);
      onCleanup(() => {
        resizes.disconnect();
        text.removeEventListener('load', refit, true);
      });
    });
  }
}
