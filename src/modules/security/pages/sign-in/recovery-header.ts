import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { Header } from '@/components/header/header';
import { Navigation } from '@/platform/navigation/navigation';

/** The header of the later steps of a password's recovery, from which "Cancelar" leads out. */
@Component({
  selector: 'app-recovery-header',
  imports: [Header],
  template: `
    <app-header [heading]="heading()">
      <button class="text-button" type="button" (click)="cancel()">Cancelar</button>
    </app-header>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RecoveryHeader {
  private readonly navigation = inject(Navigation);

  readonly heading = input.required<string>();
  /** Whether the recovery began on `LoginFrontPage`. */
  readonly inApp = input.required<boolean>();

  protected cancel(): void {
    void (this.inApp() ? this.navigation.push('LoginFrontPage') : this.navigation.popToRoot());
  }
}
