import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { Icon } from '@/components/icon/icon';

/** A titled section of a screen. With `[(folded)]` a tap on its title folds it and opens it again. */
@Component({
  selector: 'app-titled-card',
  imports: [Icon],
  template: `
    @if (folded() === undefined) {
      <h2 class="title">{{ heading() }}</h2>
    } @else {
      <h2>
        <button class="title" type="button" [attr.aria-expanded]="!folded()" (click)="folded.set(!folded())">
          {{ heading() }} <app-icon [name]="folded() ? 'up' : 'down'" />
        </button>
      </h2>
    }
    <div [hidden]="folded()"><ng-content /></div>
  `,
  styleUrl: './titled-card.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TitledCard {
  readonly heading = input.required<string>();
  readonly folded = model<boolean>();
}
