import { settings } from '@/config/settings';
import { textOf } from '@/util/texts';
import { PAYMENT_FAILED, PAYMENT_UNKNOWN } from './payment-messages';

/** The values of a Banco Nacional group; a plain card payment has none. */
export interface PlanValues {
  idConfig?: number;
  idDetConfig?: number | null;
  amount?: number;
  quota?: number;
}

/** Where the step-by-step checkout and the one on a single screen differ while they pay. */
export interface CheckoutVariant {
  name: 'steps' | 'fast';
  /** The JSON type of the year in the data of a new card. */
  cardYear: 'number' | 'text';
  /** The middle of the `transaction` that is sent after a challenge. */
  validation: (plan: PlanValues) => object;
  notAuthenticated: string;
  validationUnknown: string;
  /** Whether a failed 3-D Secure step also leads to the error screen. */
  showsErrorScreen: boolean;
  /** What the customer reads while they wait, one text after the other. */
  progress: { periodMs: number; texts: readonly { message: string; warning?: true }[] };
}

export const STEPS_CHECKOUT: CheckoutVariant = {
  name: 'steps',
  cardYear: 'number',
  validation: ({ idConfig, idDetConfig, amount, quota }) => ({
    idConfig: idConfig || '',
    idDetConfig: idDetConfig || '',
    amount: amount || 0,
    quota: quota || -1,
    sources: 'QUOBI',
    medio: 'APP',
  }),
  notAuthenticated: textOf('messages.notAuthenticated'),
  validationUnknown: PAYMENT_UNKNOWN,
  showsErrorScreen: true,
  progress: {
    periodMs: 5000,
    texts: [
      { warning: true, message: textOf('messages.stayInApp') },
      { message: textOf('messages.orderInProcess') },
      { message: textOf('messages.awaitingBank') },
      { message: textOf('messages.bankReviewing') },
      { message: textOf('messages.waitSomeSeconds') },
    ],
  },
};

export const FAST_CHECKOUT: CheckoutVariant = {
  name: 'fast',
  cardYear: 'text',
  validation: (plan) => ({ ...plan, sources: 'quobi', medio: 'app' }),
  notAuthenticated: PAYMENT_FAILED,
  validationUnknown: textOf('messages.validationUnknown', { phone: settings.callCenterPhone }),
  showsErrorScreen: false,
  progress: {
    periodMs: 3000,
    texts: [
      { message: textOf('messages.orderInProcess') },
      { message: textOf('messages.awaitingTransaction') },
      { message: textOf('messages.reviewingTransaction') },
      { message: textOf('messages.waitSomeSeconds') },
    ],
  },
};
