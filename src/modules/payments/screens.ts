import { screen } from '@/platform/navigation/screens';

export const paymentScreens = {
  PaymentResultPage: screen(
    () => import('./pages/payment-result/payment-result').then((m) => m.PaymentResultPage),
    { needs: ['parameters'] },
  ),
  PaymentResultErrorPage: screen(
    () => import('./pages/payment-result-error/payment-result-error').then((m) => m.PaymentResultErrorPage),
    { needs: ['parameters'] },
  ),
  PaymentMessagePage: screen(
    () => import('./pages/payment-message/payment-message').then((m) => m.PaymentMessagePage),
    { needs: ['parameters'] },
  ),
  PaymentIframePage: screen(
    () => import('./pages/payment-iframe/payment-iframe').then((m) => m.PaymentIframePage),
    { needs: ['parameters'] },
  ),
};
