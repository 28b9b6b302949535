import { ChangeDetectionStrategy, Component } from '@angular/core';
import { passwordRule } from '@/util/string-utils';

/** What a new password has to look like; `check.password` tests it. */
@Component({
  selector: 'app-password-policy',
  template: `
    <h2 class="group-title">Política de contraseñas</h2>
    <p>
      Debe tener {{ rule.length.text }} de longitud. Debe tener {{ rule.characters.text }}. Puede tener
      símbolos como &, -, _, $
    </p>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-xs);
      margin-top: var(--space-m);
      color: var(--color-text-soft);
      font-size: var(--text-s);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PasswordPolicy {
  protected readonly rule = passwordRule;
}
