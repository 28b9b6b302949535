import { Arguments, Navigation } from '@/platform/navigation/navigation';
import { ScreenName } from '@/platform/navigation/screens';
import { TextKey } from '@/util/texts';

/** The home returns to its first tab after a screen that the menu has opened. */
export type Open = (navigation: Navigation, move: { keepHomeTab: false }) => Promise<boolean>;

/** One line of the menu: it opens a screen, or does what it names. */
export interface Entry {
  text: TextKey;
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
  { text: 'sidebar.home', open: 'openActiveHome' },
  { text: 'sidebar.search', icon: 'search_icon.svg', open: to('LiveSearchPage') },
  { text: 'sidebar.departments', open: to('SearchCategoriesPage') },
  { text: 'sidebar.discounts', shownTo: 'customer', open: to('RefFriendPage') },
  { text: 'sidebar.wishList', icon: 'heart.png', shownTo: 'customer', open: to('WishlistPage') },
  { text: 'sidebar.giftcard', shownTo: 'customer', open: to('GiftCardPage') },
  { text: 'sidebar.notifications', shownTo: 'customer', open: to('NotificationCenterPage') },
  { text: 'sidebar.orderHistory', shownTo: 'customer', open: to('OrdersPage') },
  { text: 'sidebar.revieworder', shownTo: 'customer', open: to('ReviewOrderPage') },
  { text: 'sidebar.productlisting', shownTo: 'customer', open: 'openProductoHistoryPage' },
  { text: 'sidebar.productcategorysetup', shownTo: 'customer', open: to('ProductCategorySetupPage') },
  { text: 'sidebar.refunds', shownTo: 'customer', open: to('RefundPage') },
  { text: 'sidebar.faqs', shownTo: 'customer', open: to('FAQsPage') },
  { text: 'sidebar.contact', open: to('ContactPage') },
  {
    text: 'sidebar.signup',
    shownTo: 'guest',
    highlighted: true,
    open: to('SignupFrontPage', { flags: 'hideRegisration' }),
  },
  { text: 'sidebar.login', shownTo: 'guest', open: to('LoginInAppPage') },
];

/** What the menu's header and footer open. */
export const shortcuts = {
  profile: to('ProfilePage'),
  wishLists: to('WishlistPage'),
  cart: to('CartPage'),
  settings: to('SettingsPage'),
};
