/*
 * Tracks which of four lines is in view while the customer swipes, and leads on to the sign-in
 * page or the home page. Both ways out replace the root of the navigation.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { TextPipe } from '@/components/text/text';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { Navigation } from '@/platform/navigation/navigation';

/**
 * What the shop offers, and then the choice between signing in and looking around. Not in use: the app starts with
 * `HomeFlexPage`.
 */
@Component({
  selector: 'page-onboarding',
  imports: [TextPipe],
  templateUrl: './onboarding.html',
  styleUrl: './onboarding.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OnboardingPage {
  private readonly navigation = inject(Navigation);
  private readonly viewUtils = inject(ViewUtils);

  protected readonly lines = [
    'onboarding.line1',
    'onboarding.line2',
    'onboarding.line3',
    'onboarding.line4',
  ] as const;
  protected readonly current = signal(0);
  protected readonly showForm = signal(false);

  /**
   * Rounding moves the mark halfway between slides: at a width of 360, an offset of 170 gives 0
   * and one of 190 gives 1.
   */
  protected markLine(slides: HTMLElement): void {
    this.current.set(Math.round(slides.scrollLeft / slides.clientWidth));
  }

  protected goToLogin(): void {
    void this.navigation.setRoot('LoginPage');
  }

  /**
   * Unlike the way to the sign-in page, this one stays put when `requireNetwork` returns false.
   */
  protected goToGuestHome(): void {
    if (this.viewUtils.requireNetwork()) void this.navigation.setRoot('HomeFlexPage');
  }
}
