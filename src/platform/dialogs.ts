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

/** Shows what lies over the screens. Each operation settles once the dialog has appeared. */
@Injectable({ providedIn: 'root' })
export class Dialogs {
  private readonly injector = inject(Injector);

  async actionSheet(options: ActionSheetOptions): Promise<HTMLIonActionSheetElement> {
    return present(await this.injector.get(await load.actionSheet()).create(options));
  }

  async alert(options: AlertOptions): Promise<HTMLIonAlertElement> {
    return present(await this.injector.get(await load.alert()).create(options));
  }

  async loading(options: LoadingOptions): Promise<HTMLIonLoadingElement> {
    return present(await this.injector.get(await load.loading()).create(options));
  }

  async modal(options: ModalOptions): Promise<HTMLIonModalElement> {
    const ModalController = await load.modal();
    // Ionic provides the controllers of modals and popovers only together with its router.
    const modals = runInInjectionContext(this.injector, () => new ModalController());
    return present(await modals.create(options));
  }

  async popover(options: PopoverOptions): Promise<HTMLIonPopoverElement> {
    const PopoverController = await load.popover();
    const popovers = runInInjectionContext(this.injector, () => new PopoverController());
    return present(await popovers.create(options));
  }

  async toast(options: ToastOptions): Promise<HTMLIonToastElement> {
    return present(await this.injector.get(await load.toast()).create(options));
  }

  /** Loads them ahead: they may have to tell of a lost network. */
  async prepare(): Promise<void> {
    await Promise.allSettled(Object.values(load).map((kind) => kind()));
  }
}

async function present<T extends { present(): Promise<void> }>(dialog: T): Promise<T> {
  await dialog.present();
  return dialog;
}
