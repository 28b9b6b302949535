import type { ActionSheetOptions, LoadingOptions, ToastOptions } from '@ionic/core/components';
import type { Question } from '@/platform/dialogs';

interface Button {
  text?: string;
  role?: string;
  data?: unknown;
  handler?: (values?: unknown) => unknown;
}

/** Notes what the app shows over its screens, and presses the buttons that a test names. */
export class TestDialogs {
  readonly toasts: string[] = [];
  /** The message of each alert and action sheet, or its header. */
  readonly questions: string[] = [];
  /** The loading indicators that show at the moment. */
  indicators = 0;
  private readonly presses: string[] = [];

  /** The buttons to press in the next dialogs that have a choice; without one, a tap outside closes them. */
  willPress(...labels: string[]): void {
    this.presses.push(...labels);
  }

  async alert({ message, header, accept, decline, inputs }: Question) {
    this.questions.push(String(message ?? header));
    const buttons = [{ text: accept, role: 'yes' }, ...(decline ? [{ text: decline, role: 'cancel' }] : [])];
    return this.answered(buttons, inputs?.find(({ checked }) => checked)?.value);
  }

  async actionSheet({ header = '', buttons }: ActionSheetOptions) {
    this.questions.push(header);
    return this.answered(buttons as (string | Button)[]);
  }

  async toast({ message }: ToastOptions) {
    this.toasts.push(String(message));
    return closed({});
  }

  async loading(_options: LoadingOptions) {
    this.indicators++;
    let shown = true;
    return {
      dismiss: async () => {
        if (shown) this.indicators--;
        shown = false;
      },
    };
  }

  async dismissAll(): Promise<void> {
    // Each dialog here has closed by the time it is shown.
  }

  async prepare(): Promise<void> {
    // There is no code to load.
  }

  private answered(choices: (string | Button)[], values?: unknown) {
    const buttons = choices.map((button) => (typeof button === 'string' ? { text: button } : button));
    const [first, second] = buttons;
    const label = first && !second && this.presses[0] !== first.text ? first.text : this.presses.shift();
    if (label === undefined) return closed({ role: 'backdrop' });
    const button = buttons.find(({ text }) => text === label);
    if (!button) throw new Error(`The dialog has no button "${label}"`);
    button.handler?.(values);
    return closed({ role: button.role, data: button.data ?? (values && { values }) });
  }
}

const closed = (detail: object) => ({
  onWillDismiss: async () => detail,
  onDidDismiss: async () => detail,
  dismiss: async () => true,
});
