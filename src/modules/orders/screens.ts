import { screen } from '@/platform/navigation/screens';

const orderList = (kind: 'history' | 'reviews') =>
  screen(() => import('./pages/order-list/order-list').then((m) => m.OrderListPage), {
    needs: ['customer'],
    preset: { kind },
  });

const ofOrder = { needs: ['parameters', 'customer'] } as const;

export const orderScreens = {
  OrdersPage: orderList('history'),
  OrdersDateChooserPage: screen(
    () => import('./pages/order-date-chooser/order-date-chooser').then((m) => m.OrdersDateChooserPage),
    { segment: 'order-date-chooser', byAddress: false },
  ),
  OrderDetailPage: screen(
    () => import('./pages/order-detail/order-detail').then((m) => m.OrderDetailPage),
    ofOrder,
  ),
  OrderInfoPage: screen(
    () => import('./pages/order-detail/order-info/order-info').then((m) => m.OrderInfoPage),
    ofOrder,
  ),
  OrderTrackingPage: screen(
    () => import('./pages/order-detail/order-tracking/order-tracking').then((m) => m.OrderTrackingPage),
    ofOrder,
  ),
  ReviewOrderPage: orderList('reviews'),
  ReviewOrderDetailPage: screen(
    () => import('./pages/review-order-detail/review-order-detail').then((m) => m.ReviewOrderDetailPage),
    ofOrder,
  ),
  ReviewOrderNotesPage: screen(
    () => import('./pages/review-order-notes/review-order-notes').then((m) => m.ReviewOrderNotesPage),
    { needs: ['parameters', 'customer'] },
  ),
};
