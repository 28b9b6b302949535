import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { Navigation } from '@/platform/navigation/navigation';
import { NetUtils } from '@/util/net-utils';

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
  private readonly texts = inject(TranslateService);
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
    if (NetUtils.isOffline())
      void this.viewUtils.presentToast(this.texts.instant('messages.connectionError'));
    else void this.navigation.setRoot('HomeFlexPage');
  }
}
