import { inject, Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import type { ShareOptions } from '@capacitor/share';
import type { Attachment } from 'capacitor-email-composer';
import { settings } from '@/config/settings';
import { textOf } from '@/util/texts';
import { wait } from '@/util/wait';
import { Clipboard } from './clipboard';
import { Dialogs } from './dialogs';
import { Phone } from './phone';
import { ifPossible } from './plugin';
import { fetchFile } from './storage/files';
import { SystemBrowser } from './system-browser';

/** How long a hint can be read before something covers it. */
const HINT_MS = 2000;
/** Until the share sheet has opened, the page can still be clicked. */
const OPENING_MS = 2000;

export interface SharedMessage {
  text: string;
  subject?: string;
}

export interface SharedMail {
  subject: string;
  html: string;
  /** Addresses of pictures to send along. Those that cannot be downloaded are left out. */
  pictures?: Promise<readonly string[]>;
}

/**
 * Hands a message to another app. Every method rejects when the phone cannot, as when that app is missing. After a
 * wait, a method opens the app only if `isWanted` returns true: the customer may have left the screen meanwhile.
 */
@Injectable({ providedIn: 'root' })
export class Share {
  private readonly browser = inject(SystemBrowser);
  private readonly clipboard = inject(Clipboard);
  private readonly dialogs = inject(Dialogs);
  private readonly phone = inject(Phone);

  /**
   * Opens the share sheet, and resolves to false when the customer closes it without sharing.
   * A browser that has no share sheet copies the message and says so.
   */
  async open({ text, subject }: SharedMessage): Promise<boolean> {
    if (await hasSheet()) return this.openSheet({ title: subject, text });
    await this.copy(text, textOf('messages.copiedToClipboard'));
    return true;
  }

  async viaWhatsApp(text: string, link: string): Promise<void> {
    const query = `?text=${encodeURIComponent(`${text} ${link}`)}`;
    const base = Capacitor.isNativePlatform() ? 'whatsapp:/' : settings.whatsAppBase;
    if (!(await this.browser.open(`${base}/send${query}`))) throw new Error('The app is not installed');
  }

  /** Facebook takes no prepared text: it goes to the clipboard, and `pasteHint` tells the customer. */
  async viaFacebook(text: string, link: string, pasteHint: string, isWanted: () => boolean): Promise<void> {
    await this.copy(text, pasteHint);
    if (!(await hasSheet())) {
      await this.browser.open(settings.facebookBase);
      return;
    }
    // The phone's sheet cannot be aimed at one app: the customer picks Facebook there. It will cover the hint.
    await wait(HINT_MS);
    if (!isWanted()) return;
    // An iPhone's offers Facebook only for a link.
    await this.openSheet(this.phone.isIOS ? { url: link } : { text });
  }

  /** Opens a new mail without recipients; a plain text where the phone's composer is missing. */
  async viaEmail({ subject, html, pictures }: SharedMail, isWanted: () => boolean): Promise<void> {
    if (!(await this.hasComposer())) {
      const body = encodeURIComponent(plainText(html));
      const address = `mailto:?subject=${encodeURIComponent(subject)}&body=${body}`;
      if (!(await this.browser.open(address))) throw new Error('There is no app for mails');
      return;
    }
    const { EmailComposer: composer } = await import('capacitor-email-composer');
    const files = await attachments((await pictures) ?? []);
    if (isWanted()) await composer.open({ to: [], subject, body: html, isHtml: true, attachments: files });
  }

  /** An iPhone's mail composer works only with an account in Apple's mail app, but the customer may use another app. */
  private async hasComposer(): Promise<boolean> {
    if (!Capacitor.isPluginAvailable('EmailComposer')) return false;
    const { EmailComposer: composer } = await import('capacitor-email-composer');
    return (await composer.hasAccount()).hasAccount;
  }

  /** Resolves to false when the customer closes the sheet without sharing. */
  private async openSheet(content: ShareOptions): Promise<boolean> {
    const { Share: sheet } = await import('@capacitor/share');
    // On an iPhone, the keyboard of another app in the sheet could leave the page shrunk.
    await setResizeMode('None');
    try {
      await Promise.race([sheet.share({ ...content, dialogTitle: 'Seleccione' }), nextClick()]);
      return true;
    } catch (error) {
      if (isCancellation(error)) return false;
      throw error;
    } finally {
      await setResizeMode('Native');
    }
  }

  private async copy(text: string, message: string): Promise<void> {
    if (!(await this.clipboard.copy(text))) throw new Error('The clipboard is not available');
    await this.dialogs.toast({ message, duration: 5000, position: 'bottom' });
  }
}

const hasSheet = async () => (await (await import('@capacitor/share')).Share.canShare()).value;

const setResizeMode = (mode: 'None' | 'Native') =>
  ifPossible(async () => {
    const { Keyboard, KeyboardResize } = await import('@capacitor/keyboard');
    await Keyboard.setResizeMode({ mode: KeyboardResize[mode] });
  });

/**
 * Resolves at the next click on the page, which proves that the share sheet is closed, since the sheet covers the page.
 * The plugin's `share()` may never settle.
 */
async function nextClick(): Promise<void> {
  await wait(OPENING_MS);
  await new Promise((resolve) => addEventListener('click', resolve, { capture: true, once: true }));
}

async function attachments(pictures: readonly string[]): Promise<Attachment[]> {
  const files = await Promise.allSettled(pictures.map(fetchFile));
  return files.flatMap((file, index) =>
    file.status === 'fulfilled'
      ? [{ type: 'base64' as const, path: file.value, name: `quobi-${index + 1}.jpg` }]
      : [],
  );
}

/** Browsers abort; the phones reject with "Share canceled". */
function isCancellation(error: unknown): boolean {
  const { name, message } = Object(error) as Partial<Error>;
  return name === 'AbortError' || /cancel/i.test(message ?? '');
}

function plainText(html: string): string {
  return new DOMParser().parseFromString(html.replace(/<br\s*\/?>/gi, '\n'), 'text/html').body.textContent;
}
