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
  NotificationSetupPage: screen(
    () => import('./pages/notification-setup/notification-setup').then((m) => m.NotificationSetupPage),
    { needs: ['customer'], segment: 'notifications-setup' },
  ),
};
