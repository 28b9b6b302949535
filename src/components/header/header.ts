import { afterNextRender, booleanAttribute, Component, computed, inject, input, output } from '@angular/core';
import { Icon } from '@/components/icon/icon';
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
})
export class Header {
  private readonly navigation = inject(Navigation);
  protected readonly menu = inject(Menu);

  readonly heading = input<string | null>();
  readonly subheading = input<string | null>();
  readonly search = input(false, { transform: booleanAttribute });
  /** The units in the cart; without a number there is no cart button. */
  readonly cart = input<number>();

  /** A screen that goes back in its own way prevents the event's default. */
  readonly back = output<Event>();
  readonly headingPressed = output();
  readonly searchOpened = output();
  readonly cartOpened = output();

  protected readonly units = computed(() => Math.min(this.cart() ?? 0, 99));

  constructor() {
    // What the screen itself shows comes first.
    afterNextRender(() => setTimeout(() => this.menu.wanted.set(true), 1000));
  }

  protected goBack(press: Event): void {
    this.back.emit(press);
    if (!press.defaultPrevented) this.navigation.pop();
  }
}
