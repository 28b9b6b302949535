import { screen } from '@/platform/navigation/screens';

export const paymentScreens = {
  PaymentOptionPage: screen(
    () => import('./pages/payment-option/payment-option').then((m) => m.PaymentOptionPage),
    { needs: ['customer'] },
  ),
  PaymentOptionSelectionPage: screen(
    () =>
      import('./pages/payment-option-selection/payment-option-selection').then(
        (m) => m.PaymentOptionSelectionPage,
      ),
    { needs: ['customer'] },
  ),
  EditPaymentOptionPage: screen(
    () => import('./pages/edit-payment-option/edit-payment-option').then((m) => m.EditPaymentOptionPage),
    { needs: ['parameters', 'customer'] },
  ),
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
  PaymentSinpeModalPage: screen(
    () => import('./pages/payment-sinpe-modal/payment-sinpe-modal').then((m) => m.PaymentSinpeModalPage),
    { needs: ['parameters'] },
  ),
};
