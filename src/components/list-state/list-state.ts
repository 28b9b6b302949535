import { booleanAttribute, ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { Animation } from '@/components/animation/animation';
import { Icon, IconName } from '@/components/icon/icon';
import { TextPipe } from '@/components/text/text';

/**
 * What stands in the place of a list that is empty, late or out of reach. Its text stands between its tags;
 * without one it reports a lost connection. A screen reader announces it.
 */
@Component({
  selector: 'app-list-state',
  imports: [Animation, Icon, TextPipe],
  template: `
    @if (icon(); as icon) {
      <!-- A larger target for the thumb; keyboards and screen readers have the button. -->
      <app-icon [name]="icon" (click)="retry() && retried.emit()" />
    } @else {
      <app-animation [src]="animation()" (click)="retry() && retried.emit()" />
    }
    <p [attr.role]="silent() ? null : 'status'">
      <ng-content>{{ 'messages.noAnswer' | text }}</ng-content>
    </p>
    @if (retry()) {
      <button class="button quiet" type="button" (click)="retried.emit()">Presiona para reintentar.</button>
    }
  `,
  styleUrl: './list-state.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ListState {
  /** Without an icon the animation plays. */
  readonly icon = input<IconName>();
  readonly animation = input('assets/lottie/productnotfound.json');
  readonly retry = input(false, { transform: booleanAttribute });
  /**
   * Not announced: for one of several lists, as the text would seem to speak of all of them, and beside a status that
   * says the same.
   */
  readonly silent = input(false, { transform: booleanAttribute });

  readonly retried = output();
}
