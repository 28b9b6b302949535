/** One line of the menu: it opens a screen, or does what it names. */
export type Entry = {
  /** In the `sidebar` group of the texts. */
  text: string;
  icon?: string;
  shownTo?: 'customer' | 'guest';
  highlighted?: boolean;
} & (
  | { screen: string; flags?: string; action?: never }
  | { screen?: never; flags?: never; action: 'openActiveHome' | 'openProductoHistoryPage' }
);

export const entries: Entry[] = [
  { text: 'home', action: 'openActiveHome' },
  { text: 'search', icon: 'search_icon.svg', screen: 'LiveSearchPage', flags: 'sidebar' },
  { text: 'departments', screen: 'SearchCategoriesPage' },
  { text: 'discounts', shownTo: 'customer', screen: 'RefFriendPage' },
  { text: 'wishList', icon: 'heart.png', shownTo: 'customer', screen: 'WishlistPage' },
  { text: 'giftcard', shownTo: 'customer', screen: 'GiftCardPage' },
  { text: 'notifications', shownTo: 'customer', screen: 'NotificationCenterPage' },
  { text: 'orderHistory', shownTo: 'customer', screen: 'OrdersPage' },
  { text: 'revieworder', shownTo: 'customer', screen: 'ReviewOrderPage' },
  { text: 'productlisting', shownTo: 'customer', action: 'openProductoHistoryPage' },
  { text: 'productcategorysetup', shownTo: 'customer', screen: 'ProductCategorySetupPage' },
  { text: 'refunds', shownTo: 'customer', screen: 'RefundPage' },
  { text: 'faqs', shownTo: 'customer', screen: 'FAQsPage' },
  { text: 'contact', screen: 'ContactPage' },
  {
    text: 'signup',
    shownTo: 'guest',
    highlighted: true,
    screen: 'SignupFrontPage',
    flags: 'hideRegisration',
  },
  { text: 'login', shownTo: 'guest', screen: 'LoginInAppPage', flags: 'in-app' },
];
