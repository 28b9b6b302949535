import { screen } from '@/platform/navigation/screens';

const orderList = (kind: 'history' | 'reviews') =>
  screen(() => import('./pages/order-list/order-list').then((m) => m.OrderListPage), {
    needs: ['customer'],
    preset: { kind },
  });

/** These show the order that the history has selected, which no address can name. */
const ofSelectedOrder = { needs: ['customer'], byAddress: false } as const;

export const orderScreens = {
  OrdersPage: orderList('history'),
  OrdersDateChooserPage: screen(
    () => import('./pages/order-date-chooser/order-date-chooser').then((m) => m.OrdersDateChooserPage),
    { segment: 'order-date-chooser', byAddress: false },
  ),
  OrderDetailPage: screen(
    () => import('./pages/order-detail/order-detail').then((m) => m.OrderDetailPage),
    ofSelectedOrder,
  ),
  OrderInfoPage: screen(
    () => import('./pages/order-detail/order-info/order-info').then((m) => m.OrderInfoPage),
    ofSelectedOrder,
  ),
  OrderTrackingPage: screen(
    () => import('./pages/order-detail/order-tracking/order-tracking').then((m) => m.OrderTrackingPage),
    ofSelectedOrder,
  ),
  ReviewOrderPage: orderList('reviews'),
  ReviewOrderDetailPage: screen(
    () => import('./pages/review-order-detail/review-order-detail').then((m) => m.ReviewOrderDetailPage),
    { needs: ['parameters', 'customer'] },
  ),
  ReviewOrderNotesPage: screen(
    () => import('./pages/review-order-notes/review-order-notes').then((m) => m.ReviewOrderNotesPage),
    { needs: ['parameters', 'customer'] },
  ),
};
