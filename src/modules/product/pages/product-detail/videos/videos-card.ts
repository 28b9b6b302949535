import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { Picture } from '@/components/picture/picture';
import { TitledCard } from '@/components/titled-card/titled-card';
import { VideoItem } from '@/modules/product/model/gallery';
import { SystemBrowser } from '@/platform/system-browser';

@Component({
  selector: 'product-videos-card',
  imports: [Picture, TitledCard],
  template: `
    @if (videos().length) {
      <app-titled-card heading="VIDEOS DEL PRODUCTO">
        <div>
          @for (video of videos(); track $index) {
            <button
              type="button"
              [attr.aria-label]="'Ver el video ' + ($index + 1)"
              (click)="browser.open(video.url)"
            >
              <img alt="" [appPicture]="video.thumbnail" />
            </button>
          }
        </div>
      </app-titled-card>
    }
  `,
  styleUrl: './videos-card.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VideosCard {
  protected readonly browser = inject(SystemBrowser);

  readonly videos = input.required<VideoItem[]>();
}
