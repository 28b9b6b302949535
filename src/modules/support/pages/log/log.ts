import { ChangeDetectionStrategy, Component, computed, inject, resource } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Header } from '@/components/header/header';
import { Icon } from '@/components/icon/icon';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { Clipboard } from '@/platform/clipboard';
import { ErrorLog } from '@/platform/errors/error-log';
import { useScreen } from '@/platform/navigation/use-screen';
import { textOf } from '@/util/texts';

/** The error log, to read or to copy for the customer service. No screen opens it, only the address `#/log`. */
@Component({
  selector: 'page-log',
  imports: [Header, Icon, IonContent],
  template: `
    <app-header heading="Bitácora de Servicios">
      <button class="text-button" type="button" (click)="copy()">Copiar</button>
    </app-header>
    <ion-content #content>
      @for (line of errors(); track $index) {
        <p>{{ line }}</p>
      }
    </ion-content>
    <footer class="action-bar">
      <button
        class="fab icon-button"
        type="button"
        aria-label="Ir al final"
        (click)="content.scrollToBottom(300)"
      >
        <app-icon name="down" />
      </button>
    </footer>
  `,
  styleUrl: './log.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LogPage {
  private readonly clipboard = inject(Clipboard);
  private readonly errorLog = inject(ErrorLog);
  private readonly viewUtils = inject(ViewUtils);
  private readonly screen = useScreen();

  private readonly log = resource({ params: this.screen.visits, loader: () => this.errorLog.readVisible() });
  protected readonly errors = computed(() => (this.log.hasValue() ? this.log.value() : []));

  protected async copy(): Promise<void> {
    const logString = this.errors()
      .map((line) => ` ${line} \n\n`)
      .join('');
    const isCopied = await this.clipboard.copy(logString);
    await this.viewUtils.presentToast(textOf(isCopied ? 'messages.textCopied' : 'messages.dataNotCopied'));
  }
}
