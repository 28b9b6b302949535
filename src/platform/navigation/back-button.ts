import { Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { App } from '@capacitor/app';
import { exhaustMap, fromEvent } from 'rxjs';
import { openDialogs } from '@/platform/dialogs';
import { ifPossible } from '@/platform/plugin';
import { clean } from '@/util/clean';

type Handler = () => unknown;

/** Ionic ranks an open dialog at 100 and the side menu just below. */
const ABOVE_DIALOGS = 101;

/**
 * The hardware back button. One press reaches one handler, the topmost: a dialog that lies over the screen,
 * the side menu, what the screen has asked for, and otherwise the stack of screens.
 */
@Injectable({ providedIn: 'root' })
export class BackButton {
  private readonly handlers: { handler: Handler; dialogsBelow: number }[] = [];
  otherwise: Handler = () => undefined;

  constructor() {
    // Ionic would start listening only once the browser is idle, which takes seconds on a slow phone.
    fromEvent(document, 'backbutton')
      .pipe(
        exhaustMap(() => this.dispatch()),
        takeUntilDestroyed(),
      )
      .subscribe();
    // Android hands the press to the page only while the page listens for it here too.
    void ifPossible(() => App.addListener('backButton', () => undefined));
  }

  /** Takes the button until the returned function is called. `screen` is the element that asks for it. */
  handle(handler: Handler, screen?: Element): () => void {
    // When a modal's screen enters, the modal is still hidden, so `openDialogs()` does not contain it yet.
    const isInHiddenModal = screen?.closest('ion-modal.overlay-hidden');
    const entry = { handler, dialogsBelow: openDialogs().length + (isInHiddenModal ? 1 : 0) };
    this.handlers.push(entry);
    return () => {
      const index = this.handlers.indexOf(entry);
      if (index >= 0) this.handlers.splice(index, 1);
    };
  }

  /** A back control on the screen does what the phone's button would. */
  press(): void {
    void this.choose().handler();
  }

  async leaveApp(): Promise<void> {
    await ifPossible(() => App.minimizeApp());
  }

  private async dispatch(): Promise<void> {
    let claim = this.choose();
    const register = (priority: number, handler: Handler) => {
      if (priority > claim.priority) claim = { priority, handler };
    };
    // Ionic's side menu and dialogs respond to this event by registering their own handlers.
    document.dispatchEvent(new CustomEvent('ionBackButton', { detail: { register } }));
    try {
      await claim.handler();
    } catch (error) {
      console.error(clean(error));
    }
  }

  private choose(): { priority: number; handler: Handler } {
    const top = this.handlers.at(-1);
    const dialogs = openDialogs();
    const dialog = dialogs.at(-1);
    if (!dialog) return { priority: 0, handler: top?.handler ?? this.otherwise };
    if (top && dialogs.length <= top.dialogsBelow) return { priority: ABOVE_DIALOGS, handler: top.handler };
    // A dialog that may not be dismissed keeps the press all the same: it must not reach what lies below.
    const handler = () => dialog.backdropDismiss && dialog.dismiss(undefined, 'backdrop');
    return { priority: ABOVE_DIALOGS, handler };
  }
}
