import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { Header } from '@/components/header/header';

/** The top of the profile's full screens: the logo, the screen's action and its title. */
@Component({
  selector: 'profile-header',
  imports: [Header],
  template: `
    <app-header>
      @if (action()) {
        <button class="text-button" type="button" (click)="pressed.emit()">{{ action() }}</button>
      }
    </app-header>
    <h1 class="title-bar">{{ heading() }}</h1>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfileHeader {
  readonly heading = input.required<string>();
  readonly action = input<string>();

  readonly pressed = output();
}
