import { ChangeDetectionStrategy, Component, ElementRef, inject } from '@angular/core';
import { startPicture } from '../../start/start-picture';

/** Shows the start picture again while the app starts anew. */
@Component({ selector: 'page-startup', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
export class StartupPage {
  constructor() {
    if (startPicture) inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.append(startPicture);
  }
}
