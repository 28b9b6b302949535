/*
 * Shows one fixed question with a single answer field and a save button. Submitting the form runs
 * `resetPassword` inside the press guard, which asks for a confirmation through `ViewUtils` and,
 * once that is accepted, goes back to the page before. The typed text stays in the form and plays
 * no part in that decision.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { Field } from '@/components/form/field';
import { Submit } from '@/components/form/submit';
import { Header } from '@/components/header/header';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { Navigation } from '@/platform/navigation/navigation';
import { PressGuard } from '@/util/press-guard';
import { textOf } from '@/util/texts';

/** A mock-up of a security question, which saves no answer. Not in use: `ChangeSecurityQuestionPage` does that. */
@Component({
  selector: 'page-security-question-answer',
  imports: [Field, Header, IonContent, ReactiveFormsModule, Submit],
  template: `
    <app-header heading="Pregunta secreta" />
    <ion-content>
      <form class="form" [formGroup]="form" (ngSubmit)="resetPassword()">
        <h2 class="group-title">¿Cuál es la fecha de nacimiento de su abuela materna?</h2>
        <div class="answer">
          <img src="assets/images/icons/icon_lock.svg" alt="" width="28" height="28" />
          <app-field
            label="Respuesta"
            kind="answer"
            placeholder="Respuesta secreta"
            [control]="form.controls.answer"
          />
        </div>
        <app-submit>Guardar</app-submit>
      </form>
    </ion-content>
  `,
  styles:
    '.answer { display: grid; grid-template-columns: auto 1fr; align-items: center; gap: var(--space-m); }',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SecurityQuestionAnswerPage {
  private readonly viewUtils = inject(ViewUtils);
  private readonly navigation = inject(Navigation);

  private readonly presses = new PressGuard();
  /**
   * The builder is non-nullable, so the control's value is a string at all times, '' at the start.
   * No validator is attached, and an empty answer can be submitted too.
   */
  protected readonly form = inject(NonNullableFormBuilder).group({ answer: '' });

  /**
   * Runs on the form's submit. A falsy reply to the dialog leaves the page open with the typed
   * text as it was.
   */
  protected resetPassword(): Promise<void> {
    return this.presses.run(async () => {
      const message = textOf('messages.answerSaved');
      // The pop is awaited inside the guarded action, so the promise that `run` receives settles
      // only after the navigation has.
      if (await this.viewUtils.ask({ header: textOf('messages.confirmation'), message, accept: 'OK' }))
        await this.navigation.pop();
    });
  }
}
