import { ElementRef, inject } from '@angular/core';

/**
 * The modal in which a component is shown. A screen that closes with a result declares
 * `readonly overlay = new Overlay<Result>()`, from which its openers get the type.
 */
export class Overlay<Result = never> {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** False for a screen on the stack. */
  get isOpen(): boolean {
    return !!this.element;
  }

  async close(result?: Result): Promise<void> {
    await this.element?.dismiss(result);
  }

  private get element(): HTMLIonModalElement | null {
    return this.host.closest('ion-modal');
  }
}
