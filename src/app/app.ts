import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  CUSTOM_ELEMENTS_SCHEMA,
  ElementRef,
  inject,
  viewChild,
} from '@angular/core';
import { IonApp } from '@ionic/angular/ion-app';
import { Menu } from '@/platform/navigation/menu';
import { Navigation } from '@/platform/navigation/navigation';
import { SideMenu } from './side-menu/side-menu';
import { OutdatedHome } from './start/outdated-home';
import { startPicture } from './start/start-picture';
import { StartSequence } from './start/start-sequence';

/** The side menu and the stack of screens beside it. */
@Component({
  selector: 'app-root',
  imports: [IonApp, SideMenu],
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  template: `
    <ion-app>
      @defer (when menu.wanted()) {
        <app-side-menu />
      }
      <ion-nav #stack id="screens" [swipeGesture]="false" />
    </ion-app>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MyApp {
  protected readonly menu = inject(Menu);
  private readonly navigation = inject(Navigation);
  private readonly outdatedHome = inject(OutdatedHome);
  private readonly start = inject(StartSequence);
  private readonly stack = viewChild.required<ElementRef<HTMLIonNavElement>>('stack');

  constructor() {
    afterNextRender(() => {
      const stack = this.stack().nativeElement;
      stack.addEventListener('ionNavDidChange', () => startPicture?.remove(), { once: true });
      stack.addEventListener('ionNavDidChange', () => void this.outdatedHome.replace());
      this.navigation.attach(stack);
      void this.start.run();
    });
  }
}
