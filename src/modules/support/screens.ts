import { screen } from '@/platform/navigation/screens';

const helpList = () => import('./pages/help-list/help-list').then((m) => m.HelpListPage);

export const supportScreens = {
  FAQsPage: screen(helpList, { needs: ['customer'], preset: { kind: 'faqs' } }),
  TopicsPage: screen(helpList, { needs: ['customer'], preset: { kind: 'topics' } }),
  ContactPage: screen(() => import('./pages/contact/contact').then((m) => m.ContactPage)),
  SettingsPage: screen(() => import('./pages/settings/settings').then((m) => m.SettingsPage)),
  LogPage: screen(() => import('./pages/log/log').then((m) => m.LogPage)),
  Chat: screen(() => import('./pages/chat/chat').then((m) => m.Chat), { needs: ['customer'] }),
  InformationPage: screen(() => import('./pages/information/information').then((m) => m.InformationPage), {
    byAddress: false,
  }),
};
