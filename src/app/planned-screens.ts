import { Screen } from '@/platform/navigation/screens';

const planned = <Result = never>(): Screen<Record<string, unknown>, Result> => ({ load: null });

/** Screens that others open but that are not built yet. Opening one shows a toast that says so. */
export const plannedScreens = {
  ChangeSecurityQuestionInAppPage: planned(),
  ContactPage: planned(),
  FAQsPage: planned(),
  FastCheckoutModalPage: planned(),
  GiftCardPage: planned(),
  LoginFrontPage: planned(),
  LoginInAppPage: planned(),
  LoginPage: planned(),
  NotificationCenterPage: planned(),
  OrdersPage: planned(),
  PaymentOptionPage: planned(),
  PaymentStep1Page: planned(),
  RefFriendPage: planned(),
  RefundPage: planned(),
  ReviewOrderPage: planned(),
  SettingsPage: planned(),
  SignupFrontPage: planned(),
};
