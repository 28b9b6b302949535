import { Injectable, signal } from '@angular/core';
import {
  catchError,
  filter,
  firstValueFrom,
  fromEvent,
  map,
  merge,
  NEVER,
  Observable,
  ObservableInput,
} from 'rxjs';
import { settings } from '@/config/settings';
import { restoreFocus } from '@/platform/navigation/screen-focus';
import { timeLimit } from '@/util/within';

/** How long the 3-D Secure provider's hidden page may look at the device. The provider asks for no more time. */
const DEVICE_DATA_MS = 10_000;
/** How long a customer may take on their bank's page. */
const BANK_PAGE_MS = 10 * 60_000;
/** WebKit does not say that a frame could not be loaded: one that is still empty then never will be. */
const EMPTY_MS = 60_000;
/** The frame appears this long after its last `load` event, so that pages that only redirect stay hidden. */
const SETTLED_MS = 1000;
/** The frame appears after this time at the latest: a single slow picture can hold back the `load` event. */
const HIDDEN_MS = 5000;

export interface BankPage {
  /** Resolves with `end`. Rejects when that takes too long, and when the customer leaves the page. */
  until<T>(end: ObservableInput<T>): Promise<T>;
  close(): void;
}

/** The pages of the 3-D Secure provider and of the banks, in frames that end with their step. */
@Injectable({ providedIn: 'root' })
export class BankPages {
  private readonly showing = signal(false);
  readonly isShowing = this.showing.asReadonly();

  /** Lets the provider's hidden page look at the device. The payment goes on without it, too: a network may block it. */
  async collectDeviceData(url: string, jwt: string): Promise<void> {
    const frame = element('iframe', {
      id: 'cardinal_collection_iframe',
      name: 'collectionIframe',
      hidden: true,
    });
    frame.setAttribute('sandbox', 'allow-scripts allow-forms allow-same-origin');
    const form = postForm({ id: 'cardinal_collection_form', target: frame.name }, url, [
      { id: 'cardinal_collection_form_input', name: 'JWT', value: jwt },
    ]);
    document.body.append(frame, form);
    try {
      form.submit();
      const end = messages(({ origin }) => origin === settings.threeDSecureOrigin);
      await firstValueFrom(end.pipe(timeLimit(DEVICE_DATA_MS))).catch(() => undefined);
    } finally {
      frame.remove();
      form.remove();
    }
  }

  /**
   * Shows the bank's challenge until the gateway says that it is over. Rejects when that takes too long, and when the
   * customer leaves: nothing is charged before the end of the challenge.
   */
  async challenge(url: string, jwt: string, code: string): Promise<void> {
    const frame = element('iframe', { id: 'step_up_iframe', name: 'stepUpIframe' });
    const form = postForm({ id: 'step_up_form', name: 'stepup', target: frame.name }, url, [
      { id: 'step_up_form_jwt_input', name: 'JWT', value: jwt },
      { id: 'MD', name: 'MD', value: code },
    ]);
    const page = this.show('iframeGreenPayContainer', frame, form);
    try {
      form.submit();
      await page.until(
        messages(({ origin, data }) => origin === settings.gatewayCheckoutOrigin && data === 'closeIframe'),
      );
    } finally {
      page.close();
    }
  }

  /** Shows a bank's own HTML until it is closed. */
  showHtml(html: string, transactionId: string): BankPage {
    const frame = element('iframe', { id: 'fac', src: htmlAddress(html) });
    return this.show(`iframeContainer${transactionId}`, frame);
  }

  /** While the page loads, the customer goes on seeing how the payment proceeds. Behind it, nothing can be pressed. */
  private show(id: string, frame: HTMLIFrameElement, ...others: HTMLElement[]): BankPage {
    frame.title = 'Verificación del banco';
    const overlay = element('div', {
      id,
      className: 'bank-page',
      role: 'dialog',
      ariaModal: 'true',
      ariaLabel: frame.title,
    });
    overlay.append(frame, ...others);
    document.body.append(overlay);
    const app = document.querySelector('app-root');
    const reveal = () => {
      overlay.classList.add('loaded');
      this.showing.set(true);
      app?.setAttribute('inert', '');
      // The customer may be typing in the page already, and its field would lose the focus.
      if (document.activeElement !== frame) frame.focus();
    };
    // The frame has no `sandbox`, because the bank's pages have to run as in a browser. They could therefore also
    // replace the app itself: `stay` asks before that happens.
    window.addEventListener('beforeunload', stay);
    const latest = setTimeout(reveal, HIDDEN_MS);
    let settling: ReturnType<typeof setTimeout>;
    // Only now, as browsers say that the still empty frame has loaded.
    frame.addEventListener('load', () => {
      clearTimeout(settling);
      settling = setTimeout(reveal, SETTLED_MS);
    });
    return {
      until: (end) => firstValueFrom(merge(end, leaving(frame)).pipe(timeLimit(BANK_PAGE_MS))),
      close: () => {
        if (!overlay.isConnected) return;
        window.removeEventListener('beforeunload', stay);
        clearTimeout(latest);
        clearTimeout(settling);
        overlay.remove();
        this.showing.set(false);
        app?.removeAttribute('inert');
        restoreFocus();
      },
    };
  }
}

/**
 * A document at such an address has an origin of its own and can reach nothing of the app, while the bank's page
 * that it leads on to keeps the bank's origin, with its cookies.
 */
export const htmlAddress = (html: string): string =>
  `data:text/html;charset=utf-8,${encodeURIComponent(html)}`;

/** Asks before the app's own page is left. Web views of before 2024 heed only the return value. */
export function stay(event: BeforeUnloadEvent): void {
  event.preventDefault();
  event.returnValue = true;
}

const messages = (isAwaited: (event: MessageEvent) => boolean): Observable<MessageEvent> =>
  fromEvent<MessageEvent>(window, 'message').pipe(filter(isAwaited));

/** From a minute on, a button above the bank's page lets the customer leave it. It fails once they do. */
function leaving(frame: HTMLIFrameElement): Observable<never> {
  return NEVER.pipe(
    timeLimit(EMPTY_MS),
    catchError((failure: unknown) => {
      if (frame.contentDocument?.URL === 'about:blank') throw failure;
      // In Chromium, an error page of its own looks to the app like a bank's.
      const button = element('button', {
        type: 'button',
        className: 'button quiet',
        textContent: 'Cancelar',
      });
      frame.before(button);
      return fromEvent(button, 'click').pipe(
        map(() => {
          throw new Error("The customer has left the bank's page");
        }),
      );
    }),
  );
}

function postForm(
  properties: Partial<HTMLFormElement>,
  action: string,
  fields: Partial<HTMLInputElement>[],
): HTMLFormElement {
  // A script address would run in the still empty frame, which shares the app's origin.
  if (!/^https?:$/.test(new URL(action).protocol)) throw new Error('Not the address of a web page');
  const form = element('form', { ...properties, method: 'POST', action, hidden: true });
  form.append(...fields.map((field) => element('input', { ...field, type: 'hidden' })));
  return form;
}

function element<K extends keyof HTMLElementTagNameMap>(
  tag: K,
  properties: Partial<HTMLElementTagNameMap[K]>,
): HTMLElementTagNameMap[K] {
  return Object.assign(document.createElement(tag), properties);
}
