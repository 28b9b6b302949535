import { Screen } from '@/platform/navigation/screens';

const planned = <Result = never>(): Screen<Record<string, unknown>, Result> => ({ load: null });

/** Screens that others open but that are not built yet. Opening one shows a toast that says so. */
export const plannedScreens = {
  AddressBookSelectionPage: planned<'cancel'>(),
  ContactPage: planned(),
  EditProfileIdentificationPage: planned<{ result?: string }>(),
  FAQsPage: planned(),
  FastCheckoutModalPage: planned(),
  GiftCardPage: planned(),
  LoginInAppPage: planned(),
  LoginPage: planned(),
  NotificationCenterPage: planned(),
  OrdersPage: planned(),
  PaymentStep1Page: planned(),
  ProductCategorySetupPage: planned(),
  ProfilePage: planned(),
  RefFriendPage: planned(),
  RefundPage: planned(),
  ReviewOrderPage: planned(),
  SettingsPage: planned(),
  SignupFrontPage: planned(),
};
