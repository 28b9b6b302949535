import { inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { NO_CONNECTION } from '@/config/messages';
import { MessageKey } from '@/modules/core/model/message-key';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { ProfileService } from '@/modules/profile/providers/profile-service';
import { User } from '@/modules/session/model/user';
import { SessionService } from '@/modules/session/providers/session-service';
import { Navigation } from '@/platform/navigation/navigation';
import { Overlay } from '@/platform/navigation/overlay';
import { useScreen } from '@/platform/navigation/use-screen';
import { PressGuard } from '@/util/press-guard';
import { wait } from '@/util/wait';

const CLOSE_AFTER_MS = 500;

/**
 * What the screens that send a change share: read the customer's record, send a change behind a loading indicator,
 * say how it went, and close. Create it where the screen is constructed; it works on the stack and in a modal.
 */
export class Editor<Result = never> {
  private readonly profile = inject(ProfileService);
  private readonly session = inject(SessionService);
  private readonly navigation = inject(Navigation);
  private readonly viewUtils = inject(ViewUtils);
  private readonly texts = inject(TranslateService);

  /** Whether the screen shows the record. It holds before the read has ended: a finger can be faster. */
  private needsRecord = false;

  readonly screen = useScreen();
  readonly overlay = new Overlay<Result>();
  /** Holds from the press until the screen has closed. */
  readonly presses = new PressGuard();

  /**
   * Reads the customer's record from the shop, once in a session. When that fails, `show` gets what the phone knows of
   * it. The fields are filled before the indicator goes: a finger must not find them empty.
   */
  async read(show?: (user: User) => void): Promise<void> {
    const fill = async () => {
      if (!this.profile.isComplete()) await this.profile.read().catch(() => undefined);
      show?.({ ...this.session.getPrincipal() });
    };
    this.needsRecord = true;
    await (this.profile.isComplete() ? fill() : this.cover(fill));
    if (!this.profile.isComplete() && this.screen.isShown()) void this.viewUtils.presentToast(NO_CONNECTION);
  }

  /** With a `question`, nothing is sent unless the customer confirms it. */
  save(
    write: () => Promise<unknown>,
    { question, result }: { question?: MessageKey; result?: Result } = {},
  ): Promise<void> {
    return this.presses.run(async () => {
      if (question && !(await this.viewUtils.showConfirm(this.texts.instant(question)))) return;
      if (!(await this.send(() => this.withRecord(write)))) return;
      this.tell('messages.dataSaved');
      await this.closeSoon(result);
    });
  }

  /** Resolves to whether it worked; a failure has been told by then. */
  async send(write: () => Promise<unknown>): Promise<boolean> {
    try {
      await this.cover(write);
      return true;
    } catch {
      this.tell('messages.dataNotSaved');
      return false;
    }
  }

  cover<T>(work: () => Promise<T>): Promise<T> {
    return this.viewUtils.whileLoading(work, '');
  }

  tell(message: MessageKey): void {
    this.viewUtils.tell(message);
  }

  async closeSoon(result?: Result): Promise<void> {
    await wait(CLOSE_AFTER_MS);
    await this.close(result);
  }

  /** Does nothing once the customer has left the screen. */
  async close(result?: Result): Promise<void> {
    if (this.screen.isShown())
      await (this.overlay.isOpen ? this.overlay.close(result) : this.navigation.pop());
  }

  /** A change travels within the whole record, and what the phone lacks of it goes empty: without a read there is no save. */
  private async withRecord(write: () => Promise<unknown>): Promise<void> {
    const isCurrent = this.session.watch();
    if (this.needsRecord && !this.profile.isComplete()) await this.profile.read();
    if (!isCurrent()) throw new Error('The session has ended');
    await write();
  }
}
