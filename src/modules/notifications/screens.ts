import { screen } from '@/platform/navigation/screens';

const noticeList = (kind: 'general' | 'deals' | 'orders') =>
  screen(() => import('./pages/notice-list/notice-list').then((m) => m.NoticeListPage), {
    needs: ['customer'],
    segment: `notifications-${kind}`,
    preset: { kind },
  });

export const notificationScreens = {
  NotificationCenterPage: screen(
    () => import('./pages/notification-center/notification-center').then((m) => m.NotificationCenterPage),
    { needs: ['customer'] },
  ),
  NotificationGeneralPage: noticeList('general'),
  NotificationDealsPage: noticeList('deals'),
  NotificationOrdersPage: noticeList('orders'),
  NotificationDeailsDetailPage: screen(
    () => import('./pages/deal-detail/deal-detail').then((m) => m.NotificationDeailsDetailPage),
    { needs: ['parameters', 'customer'], segment: 'notifications-deals-details' },
  ),
  NotificationRewardsPage: screen(
    () => import('./pages/notification-rewards/notification-rewards').then((m) => m.NotificationRewardsPage),
    { needs: ['customer'], segment: 'notifications-rewards' },
  ),
  NotificationSetupPage: screen(
    () => import('./pages/notification-setup/notification-setup').then((m) => m.NotificationSetupPage),
    { needs: ['customer'], segment: 'notifications-setup' },
  ),
};
