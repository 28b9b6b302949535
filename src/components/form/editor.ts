import { inject } from '@angular/core';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { Navigation } from '@/platform/navigation/navigation';
import { Overlay } from '@/platform/navigation/overlay';
import { useScreen } from '@/platform/navigation/use-screen';
import { PressGuard } from '@/util/press-guard';
import { MessageKey, textOf } from '@/util/texts';
import { wait } from '@/util/wait';

const CLOSE_AFTER_MS = 500;

/**
 * What the screens that send a change share: one press at a time, a loading indicator, a word on how it went, and the
 * way back. Create it where the screen is constructed; it works on the stack and in a modal.
 *
 * ```ts
 * private readonly checks = new FormChecks();
 * protected readonly editor = new Editor();       // <app-submit [busy]="editor.presses.isBusy()">
 *
 * protected async save(): Promise<void> {
 *   const { name } = this.form.controls;
 *   if (this.checks.pass(check.filled([name]))) await this.editor.save(() => this.lists.rename(name.value));
 * }
 * ```
 */
export class Editor<Result = never> {
  protected readonly viewUtils = inject(ViewUtils);
  private readonly navigation = inject(Navigation);

  readonly screen = useScreen();
  readonly overlay = new Overlay<Result>();
  /** Holds from the press until the screen has closed. */
  readonly presses = new PressGuard();

  /** With a `question`, nothing is sent unless the customer confirms it. `close` is for another way out. */
  save(
    write: () => Promise<unknown>,
    { question, close }: { question?: MessageKey; close?: () => Promise<unknown> } = {},
  ): Promise<void> {
    return this.presses.run(async () => {
      if (question && !(await this.viewUtils.showConfirm(textOf(question)))) return;
      if (!(await this.send(write))) return;
      this.tell('messages.dataSaved');
      await this.closeSoon(close);
    });
  }

  /** Resolves to what the change has brought; to undefined after a failure, which has been told by then. */
  async send<T>(write: () => Promise<T>): Promise<{ result: T } | undefined> {
    try {
      return { result: await this.cover(write) };
    } catch {
      this.tell('messages.dataNotSaved');
      return undefined;
    }
  }

  cover<T>(work: () => Promise<T>): Promise<T> {
    return this.viewUtils.whileLoading(work, '');
  }

  tell(message: MessageKey): void {
    this.viewUtils.tell(message);
  }

  /** Once the customer could read how it went. */
  async closeSoon(close: () => Promise<unknown> = () => this.close(), delay = CLOSE_AFTER_MS): Promise<void> {
    await wait(delay);
    if (this.screen.isShown()) await close();
  }

  /** Does nothing once the customer has left the screen. */
  async close(result?: Result): Promise<void> {
    if (this.screen.isShown())
      await (this.overlay.isOpen ? this.overlay.close(result) : this.navigation.pop());
  }
}
