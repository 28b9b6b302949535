import { ChangeDetectionStrategy, Component } from '@angular/core';

/** What a new password has to look like; `check.password` tests it. */
@Component({
  selector: 'app-password-policy',
  template: `
    <h2 class="group-title">Política de contraseñas</h2>
    <p>
      Debe tener entre 7 y 12 caracteres de longitud. Debe tener mayúsculas, minúsculas y algún número. Puede
      tener símbolos como &, -, _, $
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
export class PasswordPolicy {}
