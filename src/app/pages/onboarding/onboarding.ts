import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { Navigation } from '@/platform/navigation/navigation';

/** What the shop offers, and then the choice between signing in and looking around. */
@Component({
  selector: 'page-onboarding',
  imports: [TranslatePipe],
  templateUrl: './onboarding.html',
  styleUrl: './onboarding.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OnboardingPage {
  private readonly navigation = inject(Navigation);
  private readonly viewUtils = inject(ViewUtils);

  protected readonly lines = ['line1', 'line2', 'line3', 'line4'];
  protected readonly line = signal(0);
  protected readonly showForm = signal(false);

  protected markLine(slides: HTMLElement): void {
    this.line.set(Math.round(slides.scrollLeft / slides.clientWidth));
  }

  protected goToLogin(): void {
    void this.navigation.setRoot('LoginPage');
  }

  protected goToGuestHome(): void {
    if (this.viewUtils.requireNetwork()) void this.navigation.setRoot('HomeFlexPage');
  }
}
