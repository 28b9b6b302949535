import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { map, of } from 'rxjs';
import { Header } from '@/components/header/header';
import { ListState } from '@/components/list-state/list-state';
import { SecurityQuestion } from '@/modules/security/model/security-question';
import { SecurityQuestionsService } from '@/modules/security/providers/security-questions-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Navigation } from '@/platform/navigation/navigation';

/** The catalogue of security questions. The screen below finds the pick in the session. */
@Component({
  selector: 'page-security-questions',
  imports: [Header, IonContent, ListState],
  templateUrl: './security-questions.html',
  styles: '.skeleton { min-height: 240px; }',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SecurityQuestionsPage {
  private readonly navigation = inject(Navigation);
  private readonly service = inject(SecurityQuestionsService);
  private readonly sessionManager = inject(SessionManagerService);

  /** Chooses the plain header. */
  readonly fromLogin = input(false);

  protected readonly questions = rxResource({
    stream: () => {
      const loaded = this.sessionManager.get('securityQuestions');
      return (loaded ? of(loaded) : this.service.getSecurityQuestions()).pipe(
        map((questions) => questions.filter(({ id }) => id !== null)),
      );
    },
  });

  ionViewWillEnter(): void {
    this.sessionManager.clear('selectedQuestion');
  }

  /** The catalogue that the screen below has left may be empty. */
  protected retry(): void {
    this.sessionManager.clear('securityQuestions');
    this.questions.reload();
  }

  protected select(question: SecurityQuestion): void {
    this.sessionManager.set('selectedQuestion', question);
    this.dismiss();
  }

  protected dismiss(): void {
    void this.navigation.pop();
  }
}
