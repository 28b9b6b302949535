import { Phone } from '@/platform/phone';
import { stopMomentum } from './momentum';

const INTERVAL_MS = 500;
const DURATION_MS = 300;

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
    await stopMomentum(this.scrollEl, this.phone);
    await this.triggerScrollTop();
  }

  async triggerScrollTop(): Promise<void> {
    try {
      await this.content.scrollToTop(DURATION_MS);
    } finally {
      this.scrolling = false;
    }
  }
}
