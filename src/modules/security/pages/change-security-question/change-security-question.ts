import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { firstValueFrom } from 'rxjs';
import { Editor } from '@/components/form/editor';
import { Field } from '@/components/form/field';
import { check, FormChecks } from '@/components/form/form-checks';
import { Submit } from '@/components/form/submit';
import { Header } from '@/components/header/header';
import { Icon } from '@/components/icon/icon';
import { AppConfig } from '@/config/config';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { SecurityQuestion, SecurityUserQuestion } from '@/modules/security/model/security-question';
import { SecurityQuestionsService } from '@/modules/security/providers/security-questions-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Navigation } from '@/platform/navigation/navigation';

/** Lets a customer choose their security question and its answer: as the first screen, or `inApp` above the home. */
@Component({
  selector: 'page-change-security-question',
  imports: [Field, Header, Icon, IonContent, ReactiveFormsModule, Submit],
  templateUrl: './change-security-question.html',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChangeSecurityQuestionPage {
  private readonly navigation = inject(Navigation);
  private readonly service = inject(SecurityQuestionsService);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly viewUtils = inject(ViewUtils);

  readonly inApp = input(false);
  /** As the first screen: only a save leads on. */
  readonly enforce = input(false);
  /** Above the home: offers the way back. */
  readonly showBackButton = input(false);

  private readonly checks = new FormChecks();
  private questions: SecurityQuestion[] = [];
  /** What the shop holds: null for no question, undefined while that is not known. */
  private userQuestion?: SecurityUserQuestion | null;

  protected readonly editor = new Editor();
  protected readonly form = inject(NonNullableFormBuilder).group({ answer: '' });
  protected readonly questionSelected = signal(false);
  /** Also absent for a stored question that the catalogue no longer has. */
  protected readonly newQuestion = signal<SecurityQuestion | null>(null);

  ionViewWillEnter(): void {
    const picked = this.sessionManager.pull('selectedQuestion');
    // The stored answer belongs to the stored question; what the customer has typed stays.
    const { answer } = this.form.controls;
    if (picked && picked.id !== this.newQuestion()?.id && answer.pristine) answer.reset();
    this.newQuestion.set(picked);
    this.questionSelected.set(!!picked);
    if (picked) return;
    this.viewUtils.whileLoading(() => this.load(), '').catch(() => this.viewUtils.tell('messages.noAnswer'));
  }

  protected pick(): void {
    void this.navigation.push('SecurityQuestionsPage');
  }

  protected saveChanges(): Promise<void> {
    return this.editor.presses.run(async () => {
      const { answer } = this.form.controls;
      const questionId = this.newQuestion()?.id ?? null;
      const chosen = check.that(questionId !== null, 'messages.enterValidValues');
      if (!this.checks.pass(chosen, check.filled([answer]))) return;

      const saved = await this.editor.send(() => this.save({ questionId, answer: answer.value }));
      if (!saved) return;
      this.editor.tell('messages.dataSaved');
      await this.editor.closeSoon(() => this.goToHome(), saved.result === 'answer' ? 1000 : 100);
    });
  }

  protected close(): Promise<void> {
    return this.editor.presses.run(() => this.goToHome());
  }

  private async load(): Promise<void> {
    if (!this.questions.length) {
      this.questions = await firstValueFrom(this.service.getSecurityQuestions());
      this.sessionManager.set('securityQuestions', this.questions);
      if (!this.questions.length) return;
    }
    const stored = await this.read();
    if (!stored) return;
    this.newQuestion.set(this.questions.find(({ id }) => id === stored.questionId) ?? null);
    this.form.reset({ answer: stored.answer ?? '' });
    this.questionSelected.set(true);
  }

  private async read(): Promise<SecurityUserQuestion | null> {
    return (this.userQuestion = await firstValueFrom(this.service.getUserQuestion()));
  }

  /** Resolves to what has changed. Without knowing what the shop holds, a save could leave two questions. */
  private async save(wanted: SecurityUserQuestion): Promise<'answer' | 'question'> {
    const stored = this.userQuestion === undefined ? await this.read() : this.userQuestion;
    // A change whose response is lost may have been made: the next save has to look.
    this.userQuestion = undefined;
    if (stored?.questionId === wanted.questionId) {
      await this.service.modifyUserSecurityQuestion(wanted);
      return 'answer';
    }
    if (stored) {
      await this.service.deleteSecurityUserQuestion(stored);
      this.userQuestion = null;
    }
    await this.service.addUserSecurityQuestion(wanted);
    return 'question';
  }

  private async goToHome(): Promise<void> {
    if (this.inApp()) return this.navigation.popToRoot({ keepHomeTab: false });
    const isFlex = this.sessionManager.get(AppConfig.session.FLEX_HOME_ACTIVE);
    await this.navigation.setRoot(isFlex ? 'HomeFlexPage' : 'HomePage');
  }
}
