import { Phone } from '@/platform/phone';
import { wait } from '@/util/wait';

const PAUSE_MS = 50;

/** Called before a list is moved: on an iPhone, one that glides on after a touch would not stay where it is put. */
export async function stopMomentum({ style }: HTMLElement, { isIOS }: Pick<Phone, 'isIOS'>): Promise<void> {
  if (!isIOS) return;
  style.overflow = 'hidden';
  await wait(PAUSE_MS);
  style.overflow = '';
}
