import { Phone } from '@/platform/phone';
import { wait } from '@/util/wait';

const INTERVAL_MS = 500;
const DURATION_MS = 300;
const MOMENTUM_PAUSE_MS = 50;

/** An `IonContent`. */
interface Content {
  getScrollElement(): Promise<HTMLElement>;
  scrollToTop(duration: number): Promise<void>;
}

/** Brings a screen's list back to its top, at most twice a second. */
export class ScrollTopHandler {
  scrolling = false;
  private scrollEl?: HTMLElement;
  private lastCall = -Infinity;

  constructor(
    private readonly content: Content,
    private readonly phone: Pick<Phone, 'isIOS'>,
  ) {}

  async scrollTop(): Promise<void> {
    const now = performance.now();
    if (now - this.lastCall < INTERVAL_MS) return;
    this.lastCall = now;

    this.scrollEl ??= await this.content.getScrollElement();
    if (this.scrolling || this.scrollEl.scrollTop === 0) return;
    this.scrolling = true;
    if (this.phone.isIOS) await this.stopMomentum(this.scrollEl.style);
    await this.triggerScrollTop();
  }

  async triggerScrollTop(): Promise<void> {
    try {
      await this.content.scrollToTop(DURATION_MS);
    } finally {
      this.scrolling = false;
    }
  }

  /** During momentum scrolling, iOS ignores a new scroll position. */
  private async stopMomentum(style: CSSStyleDeclaration): Promise<void> {
    style.setProperty('-webkit-overflow-scrolling', 'auto');
    style.setProperty('overflow', 'hidden');
    await wait(MOMENTUM_PAUSE_MS);
    style.setProperty('-webkit-overflow-scrolling', 'touch');
    style.setProperty('overflow', '');
  }
}
