import { Notice } from '@/modules/payments/model/notice';
import { PaymentMethod } from '@/modules/payments/model/payment';

/** Cash on delivery: nothing is paid in advance. */
export const cash: PaymentMethod<Notice> = { name: 'cash', returns: 'none' };
