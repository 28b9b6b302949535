import { Arguments, Navigation } from '@/platform/navigation/navigation';
import { ScreenName } from '@/platform/navigation/screens';

/** The home returns to its first tab after a screen that the menu has opened. */
export type Open = (navigation: Navigation, move: { keepHomeTab: false }) => Promise<boolean>;

/** One line of the menu: it opens a screen, or does what it names. */
export interface Entry {
  /** In the `sidebar` group of the texts. */
  text: string;
  icon?: string;
  shownTo?: 'customer' | 'guest';
  highlighted?: boolean;
  open: Open | 'openActiveHome' | 'openProductoHistoryPage';
}

const to =
  <N extends ScreenName>(name: N, ...[params]: Arguments<N, never>): Open =>
  (navigation, move) =>
    navigation.push(name, ...([params, move] as Arguments<N>));

export const entries: Entry[] = [
  { text: 'home', open: 'openActiveHome' },
  { text: 'search', icon: 'search_icon.svg', open: to('LiveSearchPage', { flags: 'sidebar' }) },
  { text: 'departments', open: to('SearchCategoriesPage') },
  { text: 'discounts', shownTo: 'customer', open: to('RefFriendPage') },
  { text: 'wishList', icon: 'heart.png', shownTo: 'customer', open: to('WishlistPage') },
  { text: 'giftcard', shownTo: 'customer', open: to('GiftCardPage') },
  { text: 'notifications', shownTo: 'customer', open: to('NotificationCenterPage') },
  { text: 'orderHistory', shownTo: 'customer', open: to('OrdersPage') },
  { text: 'revieworder', shownTo: 'customer', open: to('ReviewOrderPage') },
  { text: 'productlisting', shownTo: 'customer', open: 'openProductoHistoryPage' },
  { text: 'productcategorysetup', shownTo: 'customer', open: to('ProductCategorySetupPage') },
  { text: 'refunds', shownTo: 'customer', open: to('RefundPage') },
  { text: 'faqs', shownTo: 'customer', open: to('FAQsPage') },
  { text: 'contact', open: to('ContactPage') },
  {
    text: 'signup',
    shownTo: 'guest',
    highlighted: true,
    open: to('SignupFrontPage', { flags: 'hideRegisration' }),
  },
  { text: 'login', shownTo: 'guest', open: to('LoginInAppPage') },
];

/** What the menu's header and footer open. */
export const shortcuts = {
  profile: to('ProfilePage'),
  wishLists: to('WishlistPage'),
  cart: to('CartPage', { flags: 'sidebar' }),
  settings: to('SettingsPage'),
};
