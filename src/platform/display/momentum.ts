import { Phone } from '@/platform/phone';
import { wait } from '@/util/wait';

const PAUSE_MS = 50;

/** Stops an iPhone's momentum scrolling. Otherwise it would override a scroll position that the code sets next. */
export async function stopMomentum({ style }: HTMLElement, { isIOS }: Pick<Phone, 'isIOS'>): Promise<void> {
  if (!isIOS) return;
  style.overflow = 'hidden';
  await wait(PAUSE_MS);
  style.overflow = '';
}
