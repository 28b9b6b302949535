import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  actionSheetController,
  ActionSheetOptions,
  alertController,
  AlertOptions,
  createAnimation,
  loadingController,
  LoadingOptions,
  modalController,
  ModalOptions,
  toastController,
  ToastOptions,
} from '@ionic/core/components';
import { fromEvent, merge } from 'rxjs';
import { stepStarts } from '@/util/press-guard';
import { waitAtMost } from '@/util/wait';
import { OPENED_BY_FOCUS } from './display/web-view';
import { ignoreSecondTap } from './navigation/double-tap';
import { ScreenDelegate } from './navigation/screen-delegate';

type Dialog = HTMLElement & Pick<HTMLIonModalElement, 'present' | 'onWillDismiss' | 'leaveAnimation'>;

const define = (kind: { defineCustomElement(): void }) => kind.defineCustomElement();

/** The code of each kind of dialog is loaded when it is first shown. */
const load = {
  actionSheet: () => import('@ionic/core/components/ion-action-sheet.js').then(define),
  alert: () => import('@ionic/core/components/ion-alert.js').then(define),
  loading: () => import('@ionic/core/components/ion-loading.js').then(define),
  modal: () => import('@ionic/core/components/ion-modal.js').then(define),
  toast: () => import('@ionic/core/components/ion-toast.js').then(define),
};

const OVERLAYS = ['ion-modal', 'ion-alert', 'ion-action-sheet', 'ion-loading']
  .map((tag) => `${tag}:not(.overlay-hidden, .leaving)`)
  .join();

/** Its answers have no order: in every question the one that accepts is on the right, where a finger expects it. */
export interface Question extends Omit<AlertOptions, 'buttons'> {
  accept: string;
  /** Left out where there is nothing to choose. */
  decline?: string;
}

/** How long a message needs to be read. */
const readingTime = (message: unknown): number => 500 + 40 * String(message).length;

/** Modals, alerts, sheets and indicators that block the screen, the topmost last. One that is fading no longer does. */
export function openDialogs(): HTMLIonModalElement[] {
  return [...document.querySelectorAll<HTMLIonModalElement>(OVERLAYS)];
}

/** How high the buttons stand at the bottom of what the customer sees. */
function bottomBarHeight(): number {
  const screens = 'ion-nav > .ion-page:not(.ion-page-hidden), ion-modal:not(.overlay-hidden, .leaving)';
  const front = [...document.querySelectorAll(screens)].at(-1);
  return front?.querySelector<HTMLElement>('.action-bar')?.offsetHeight ?? 0;
}

/** Shows what lies over the screens. Each method resolves once the dialog has appeared, with an accessible name. */
@Injectable({ providedIn: 'root' })
export class Dialogs {
  private readonly delegate = inject(ScreenDelegate);

  /** By their message: the one that has just appeared, and those that wait for it. */
  private readonly unreadToasts = new Map<unknown, Promise<HTMLIonToastElement>>();
  /** Resolves once the last toast could be read. */
  private lastToast = Promise.resolve<HTMLIonToastElement | undefined>(undefined);
  private shownToast?: HTMLIonToastElement;

  constructor() {
    // When the customer starts another action, the toast about the previous one closes: a failure would otherwise still
    // show after the next action has succeeded.
    stepStarts.subscribe(() => void this.dismissToast());
    // The next screen may have its buttons where the message stands, and a keyboard that closes moves them.
    const changes = ['ionNavDidChange', 'ionModalDidPresent', 'ionModalDidDismiss', 'resize'];
    merge(...changes.map((type) => fromEvent(window, type, { capture: true })))
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.shownToast && placeToast(this.shownToast));
  }

  async actionSheet(options: ActionSheetOptions): Promise<HTMLIonActionSheetElement> {
    await load.actionSheet();
    const sheet = await present(
      await actionSheetController.create(named(options, options.header, 'Opciones')),
    );
    nameWayOut(sheet);
    return sheet;
  }

  /** It closes with the role "yes" when the customer accepts. */
  async alert({ accept, decline, ...options }: Question): Promise<HTMLIonAlertElement> {
    await load.alert();
    const buttons = [...(decline ? [{ text: decline, role: 'cancel' }] : []), { text: accept, role: 'yes' }];
    return present(await alertController.create(named({ ...options, buttons }, options.header, 'Aviso')));
  }

  /** It blocks presses at once. CSS fades it in, so neither the work nor its outcome waits for an animation. */
  async loading(options: LoadingOptions): Promise<HTMLIonLoadingElement> {
    // Where the answer comes at once, the second tap of a double tap would start the action again.
    ignoreSecondTap();
    await load.loading();
    return present(
      await loadingController.create({ ...named(options, options.message, 'Cargando'), animated: false }),
    );
  }

  async modal(options: ModalOptions): Promise<HTMLIonModalElement> {
    await load.modal();
    const modal = await present(await modalController.create({ ...options, delegate: this.delegate }));
    nameByContent(modal);
    return modal;
  }

  /** One shows at a time: the next takes the place of the last, once that could be read. */
  toast(options: ToastOptions): Promise<HTMLIonToastElement> {
    const { message } = options;
    const unread = this.unreadToasts.get(message);
    if (unread) return unread;

    const toast = this.lastToast.then(async (last) => {
      await load.toast();
      await last?.dismiss();
      const toast = await toastController.create(options);
      placeToast(toast);
      this.shownToast = toast;
      await toast.present();
      return toast;
    });
    this.unreadToasts.set(message, toast);
    this.lastToast = toast
      .then(async (shown) => {
        await waitAtMost(readingTime(message), shown.onDidDismiss());
        return shown;
      })
      .catch(() => undefined)
      .finally(() => this.unreadToasts.delete(message));
    return toast;
  }

  /** Closes all but the toasts, as if nobody had answered them. */
  async dismissAll(): Promise<void> {
    await Promise.all(openDialogs().map((dialog) => dialog.dismiss(undefined, 'backdrop')));
  }

  /** Preloads every kind, so that a dialog can still be shown without a network. */
  async prepare(): Promise<void> {
    await Promise.allSettled(Object.values(load).map((kind) => kind()));
  }

  /** Closes the toast and forgets its message, so that the same message can show again at once. */
  private async dismissToast(): Promise<void> {
    const toast = this.shownToast;
    this.shownToast = undefined;
    this.unreadToasts.delete(toast?.message);
    await toast?.dismiss();
  }
}

function placeToast(toast: HTMLElement): void {
  toast.style.setProperty('--bar-height', `${bottomBarHeight()}px`);
}

/** What the customer has chosen in a dialog waits until the dialog is gone. Ionic's animations take up to 450 ms. */
const fadeOut = (dialog: HTMLElement) =>
  createAnimation().addElement(dialog).duration(100).fromTo('opacity', 1, 0);

async function present<T extends Dialog>(dialog: T): Promise<T> {
  dialog.leaveAnimation = fadeOut;
  // This class blocks presses until the dialog stands still: they would hit another row than the one aimed at.
  dialog.classList.add('sliding');
  void dialog.onWillDismiss().then(() => {
    dialog.classList.add('leaving');
    hideBelowTopmost();
  });
  // Ionic sets `aria-modal` on each dialog. An iPhone's screen reader then ignores toasts, as they lie outside.
  for (const part of [dialog, ...(dialog.shadowRoot ?? dialog).querySelectorAll('[aria-modal]')])
    part.removeAttribute('aria-modal');
  // When the dialog closes, Ionic focuses the element that has the focus now. A text field would then open the
  // keyboard, so it loses the focus first.
  const holder = document.activeElement as HTMLElement | null;
  if (holder?.matches(OPENED_BY_FOCUS)) holder.blur();
  await dialog.present().finally(() => dialog.classList.remove('sliding'));
  hideBelowTopmost();
  return dialog;
}

/** Android's screen readers read and press what lies below a dialog too, unless it is hidden from them. */
function hideBelowTopmost(): void {
  const layers = [...document.querySelectorAll('ion-nav'), ...openDialogs()];
  for (const layer of layers) layer.ariaHidden = layer === layers.at(-1) ? null : 'true';
}

/**
 * A tap outside closes an action sheet. For screen readers, the area outside becomes a last button "Cancelar", unless
 * the sheet has its own.
 */
function nameWayOut(sheet: HTMLElement): void {
  const outside = sheet.querySelector('ion-backdrop');
  if (!outside || sheet.querySelector('.action-sheet-cancel')) return;
  Object.assign(outside, { role: 'button', ariaLabel: 'Cancelar', ariaHidden: null, tabIndex: 0 });
  outside.addEventListener('keydown', ({ key }) => key === 'Enter' && outside.click());
  sheet.querySelector('.action-sheet-wrapper')?.after(outside);
}

/** Ionic names a dialog by its title; one without gets `fallback`, unless the caller gave an "aria-label". */
function named<T extends { htmlAttributes?: object }>(options: T, title: unknown, fallback: string): T {
  return title
    ? options
    : { ...options, htmlAttributes: { 'aria-label': fallback, ...options.htmlAttributes } };
}

/**
 * Names a component's dialog, as Ionic never does: by its heading, which exists only once it is presented. A message is
 * named by all that it says.
 */
function nameByContent(modal: HTMLElement): void {
  const dialog = modal.shadowRoot?.querySelector('[role="dialog"]') ?? modal;
  if (dialog.hasAttribute('aria-label')) return;
  const parts = [modal.querySelector('h1, h2'), ...modal.querySelectorAll('.dialog p')];
  const texts = parts.flatMap((part) => part?.textContent.trim() || []);
  dialog.setAttribute('aria-label', texts.join('. ') || 'Ventana');
}
