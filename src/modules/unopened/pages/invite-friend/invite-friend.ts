/*
 * Takes a friend's name and address and asks the shop to invite them. A press leads through the
 * form's checks to the request, and only a successful request brings the confirmation and closes
 * the page. When a step before that fails, the form stays open with its values.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { Animation } from '@/components/animation/animation';
import { Editor } from '@/components/form/editor';
import { Field } from '@/components/form/field';
import { check, FormChecks } from '@/components/form/form-checks';
import { Submit } from '@/components/form/submit';
import { Header } from '@/components/header/header';
import { TermsConditionsService } from '@/modules/core/providers/terms-conditions-service';
import { InviteFriendService } from '@/modules/unopened/providers/invite-friend-service';

/** The customer has the shop invite a friend by mail. Not in use: customers share a code in `RefFriendPage`. */
@Component({
  selector: 'page-invite-friend',
  imports: [Animation, Field, Header, IonContent, ReactiveFormsModule, Submit],
  template: `
    <app-header heading="Invita un amigo" />
    <ion-content>
      <form class="form" [formGroup]="form" (ngSubmit)="send()">
        <app-animation src="assets/lottie/gift.json" />
        <h2 class="group-title">Datos de la persona que quieres invitar</h2>
        <app-field label="Nombre" maxlength="250" [control]="form.controls.name" />
        <app-field
          class="email"
          label="Correo Electrónico"
          kind="email"
          maxlength="150"
          autocomplete="off"
          [control]="form.controls.email"
        />
        <app-submit>Invitar</app-submit>
        <button class="text-button" type="button" (click)="terms.showTerms({ needsNetwork: true })">
          Términos & Condiciones
        </button>
      </form>
    </ion-content>
  `,
  styles: `
    app-animation {
      justify-self: center;
      width: 260px;
      aspect-ratio: 476 / 390;
    }

    .email ::ng-deep input {
      text-transform: lowercase;
    }
  `,
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InviteFriendPage {
  private readonly service = inject(InviteFriendService);
  private readonly editor = new Editor();
  private readonly checks = new FormChecks();
  /**
   * Comes from the core module; the support module has a service of the same name that only loads
   * the text.
   */
  protected readonly terms = inject(TermsConditionsService);

  /**
   * The controls are non-nullable, so their values are strings even after a reset and `send` can
   * use them without a null test.
   */
  protected readonly form = inject(NonNullableFormBuilder).group({ name: '', email: '' });

  /**
   * The checks, the request and the closing all run inside `presses.run`, and the promise settles
   * only when the last of them has ended.
   */
  protected send(): Promise<void> {
    return this.editor.presses.run(async () => {
      const { name, email } = this.form.controls;
      // A blank name with a good address gives the message about missing data, while 'ana@b' gets
      // the one about the address. Either way nothing is sent.
      if (!this.checks.pass(check.filled([name, email]), check.email(email))) return;
      const friend = { name: name.value, mail: email.value.toLowerCase() };
      // Returning here keeps a failed invitation from being confirmed and leaves the customer free
      // to press again.
      if (!(await this.editor.send(() => this.service.sendFriendInvitation(friend)))) return;
      this.editor.tell('messages.dataSent');
      await this.editor.closeSoon();
    });
  }
}
