import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  input,
} from '@angular/core';
import { ifPossible } from '@/platform/plugin';

/** A Lottie animation. Its player is loaded with the first one that is shown. */
@Component({
  selector: 'app-animation',
  template: '',
  host: { 'aria-hidden': 'true' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Animation {
  readonly src = input.required<string>();

  constructor() {
    const place = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterRenderEffect((onCleanup) => {
      const path = this.src();
      // It is only decoration: without its player the place stays empty.
      const player = ifPossible(async () => {
        const { default: lottie } = await import('lottie-web/build/player/lottie_light');
        return place.isConnected ? lottie.loadAnimation({ container: place, path }) : undefined;
      });
      onCleanup(() => void player.then((animation) => animation?.destroy()));
    });
  }
}
