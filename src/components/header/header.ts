import { afterNextRender, ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { Icon } from '@/components/icon/icon';
import { BackButton } from '@/platform/navigation/back-button';
import { Menu } from '@/platform/navigation/menu';
import { Navigation } from '@/platform/navigation/navigation';

/**
 * The bar of every screen. On the first screen of the stack it opens the side menu, on any other it goes back.
 * Without a heading it shows the shop's logo; further buttons stand between its tags, with the class `icon-button`.
 */
@Component({
  selector: 'app-header',
  imports: [Icon],
  templateUrl: './header.html',
  styleUrl: './header.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Header {
  private readonly navigation = inject(Navigation);
  private readonly backButton = inject(BackButton);
  protected readonly menu = inject(Menu);

  readonly heading = input<string | null>();
  /**
   * The first button: `none` leaves it out, and `pop` goes back even where the screen has taken over the
   * phone's back button.
   */
  readonly leading = input<'auto' | 'pop' | 'none'>('auto');
  readonly logo = input('assets/images/general/Logo-Quobi.png');

  readonly headingPressed = output();

  constructor() {
    // Loads the side menu a second after the first header has rendered, so that it does not delay the screen.
    afterNextRender(() => setTimeout(() => this.menu.wanted.set(true), 1000));
  }

  protected goBack(): void {
    if (this.leading() === 'pop') void this.navigation.pop();
    else this.backButton.press();
  }
}
