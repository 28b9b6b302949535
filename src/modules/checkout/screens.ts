/*
 * Maps the name of each checkout screen to a function that loads its page, along with what the
 * screen needs before it can be shown. The `import` calls sit inside arrow functions, so a page's
 * code is requested when its function is called and not when this table is read. A key is the same
 * as the name of the class that its module exports.
 */
import { screen } from '@/platform/navigation/screens';

/**
 * The cart states no needs, and the subsidiary finder asks for parameters alone; the others need
 * at least a customer and a purchase. A page that reads parameters must also list `parameters`, as
 * steps 2 (subsidiary) and 3 do.
 */
export const checkoutScreens = {
  CartPage: screen(() => import('./pages/cart/cart').then((m) => m.CartPage)),
  PaymentStep1Page: screen(
    () => import('./pages/payment-step1/payment-step1').then((m) => m.PaymentStep1Page),
    { needs: ['customer', 'purchase'] },
  ),
  PaymentStep2Page: screen(
    () => import('./pages/payment-step2/payment-step2').then((m) => m.PaymentStep2Page),
    { needs: ['customer', 'purchase'] },
  ),
  PaymentStep2SubsidiaryPage: screen(
    () =>
      import('./pages/payment-step2-subsidiary/payment-step2-subsidiary').then(
        (m) => m.PaymentStep2SubsidiaryPage,
      ),
    { needs: ['parameters', 'customer', 'purchase'] },
  ),
  PaymentStep3Page: screen(
    () => import('./pages/payment-step3/payment-step3').then((m) => m.PaymentStep3Page),
    { needs: ['parameters', 'customer', 'purchase'] },
  ),
  PaymentStep4InstallmentCardPage: screen(
    () =>
      import('./pages/payment-step4-installment-card/payment-step4-installment-card').then(
        (m) => m.PaymentStep4InstallmentCardPage,
      ),
    { needs: ['customer', 'purchase'] },
  ),
  PaymentConfirmPage: screen(
    () => import('./pages/payment-confirm/payment-confirm').then((m) => m.PaymentConfirmPage),
    { needs: ['customer', 'purchase'] },
  ),
  SubsidiaryFinderPage: screen(
    () => import('./pages/subsidiary-finder/subsidiary-finder').then((m) => m.SubsidiaryFinderPage),
    { needs: ['parameters'], segment: 'payment-step2-subsidiary-finder' },
  ),
  PaymentSinpePage: screen(
    () => import('./pages/payment-sinpe/payment-sinpe').then((m) => m.PaymentSinpePage),
    { needs: ['customer', 'purchase'], byAddress: false },
  ),
  FastCheckoutModalPage: screen(
    () => import('./pages/fast-checkout-modal/fast-checkout-modal').then((m) => m.FastCheckoutModalPage),
    { needs: ['customer', 'purchase'] },
  ),
};
