import { inject, Injectable, Injector, runInInjectionContext } from '@angular/core';
import type {
  ActionSheetOptions,
  AlertOptions,
  LoadingOptions,
  ModalOptions,
  PopoverOptions,
  ToastOptions,
} from '@ionic/angular';

/** The code of each kind of dialog is loaded when it is first shown. */
const load = {
  actionSheet: () => import('@ionic/angular/action-sheet-controller').then((m) => m.ActionSheetController),
  alert: () => import('@ionic/angular/alert-controller').then((m) => m.AlertController),
  loading: () => import('@ionic/angular/loading-controller').then((m) => m.LoadingController),
  modal: () => import('@ionic/angular/modal-controller').then((m) => m.ModalController),
  popover: () => import('@ionic/angular/popover-controller').then((m) => m.PopoverController),
  toast: () => import('@ionic/angular/toast-controller').then((m) => m.ToastController),
};

const OVERLAYS = ['ion-modal', 'ion-alert', 'ion-action-sheet', 'ion-popover', 'ion-loading']
  .map((tag) => `${tag}:not(.overlay-hidden)`)
  .join();

/** Those that block the screen, the topmost last. */
export function openDialogs(): HTMLIonModalElement[] {
  return [...document.querySelectorAll<HTMLIonModalElement>(OVERLAYS)];
}

/** Shows what lies over the screens. Each method resolves once the dialog has appeared, with an accessible name. */
@Injectable({ providedIn: 'root' })
export class Dialogs {
  private readonly injector = inject(Injector);

  async actionSheet(options: ActionSheetOptions): Promise<HTMLIonActionSheetElement> {
    return present(
      await this.injector.get(await load.actionSheet()).create(named(options, options.header, 'Opciones')),
    );
  }

  async alert(options: AlertOptions): Promise<HTMLIonAlertElement> {
    return present(
      await this.injector
        .get(await load.alert())
        .create(named(options, options.header ?? options.subHeader, 'Aviso')),
    );
  }

  async loading(options: LoadingOptions): Promise<HTMLIonLoadingElement> {
    return present(
      await this.injector.get(await load.loading()).create(named(options, options.message, 'Cargando')),
    );
  }

  async modal(options: ModalOptions): Promise<HTMLIonModalElement> {
    const ModalController = await load.modal();
    // Ionic provides the controllers of modals and popovers only together with its router.
    const modals = runInInjectionContext(this.injector, () => new ModalController());
    const modal = await present(await modals.create(options));
    nameByHeading(modal.shadowRoot?.querySelector('[role="dialog"]') ?? modal, modal, 'Ventana');
    return modal;
  }

  async popover(options: PopoverOptions): Promise<HTMLIonPopoverElement> {
    const PopoverController = await load.popover();
    const popovers = runInInjectionContext(this.injector, () => new PopoverController());
    const htmlAttributes = { role: 'dialog', ...options.htmlAttributes };
    const popover = await present(await popovers.create({ ...options, htmlAttributes }));
    nameByHeading(popover, popover, 'Opciones');
    return popover;
  }

  async toast(options: ToastOptions): Promise<HTMLIonToastElement> {
    return present(await this.injector.get(await load.toast()).create(options));
  }

  /** Closes all but the toasts, as if nobody had answered them. */
  async dismissAll(): Promise<void> {
    await Promise.all(openDialogs().map((dialog) => dialog.dismiss(undefined, 'backdrop')));
  }

  /** Preloads every kind, so that a dialog can still be shown without a network. */
  async prepare(): Promise<void> {
    await Promise.allSettled(Object.values(load).map((kind) => kind()));
  }
}

async function present<T extends { present(): Promise<void> }>(dialog: T): Promise<T> {
  await dialog.present();
  return dialog;
}

/** Ionic names a dialog by its title; one without gets `fallback`, unless the caller gave an "aria-label". */
function named<T extends { htmlAttributes?: object }>(options: T, title: unknown, fallback: string): T {
  return title
    ? options
    : { ...options, htmlAttributes: { 'aria-label': fallback, ...options.htmlAttributes } };
}

/** The same for a component's dialog, which Ionic never names. Its heading exists only once it is presented. */
function nameByHeading(dialog: Element, content: Element, fallback: string): void {
  if (dialog.hasAttribute('aria-label')) return;
  dialog.setAttribute('aria-label', content.querySelector('h1, h2')?.textContent.trim() || fallback);
}
