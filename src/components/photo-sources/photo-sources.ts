/*
 * Offers one button for each origin of a photo and hands the tapped one to the parent as a
 * `PhotoSource` through a single output; opening the gallery or the camera is left to whoever
 * listens.
 */
import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import { Icon } from '@/components/icon/icon';
import type { PhotoSource } from '@/platform/camera';

/** The rows that lead to the phone's gallery and to its camera. */
@Component({
  selector: 'app-photo-sources',
  imports: [Icon],
  template: `
    <button class="list-row" type="button" (click)="chosen.emit('gallery')">
      <span>Galería de Fotos</span>
      <app-icon name="forward" />
    </button>
    <button class="list-row" type="button" (click)="chosen.emit('camera')">
      <span>Cámara</span>
      <app-icon name="forward" />
    </button>
  `,
  styles: ':host { display: block; }',
  host: { class: 'list' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PhotoSources {
  readonly chosen = output<PhotoSource>();
}
