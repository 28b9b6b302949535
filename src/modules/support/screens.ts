/*
 * Ties the names of the support pages to loaders that import a page's code only when they are
 * called. Three entries share the help list and differ in their preset alone. The wizard steps
 * after the first also list `parameters` among their needs, while contact, settings, log and
 * information list no needs.
 */
import { screen } from '@/platform/navigation/screens';

/**
 * A dynamic import resolves to the whole module, so `then` picks the component out of it. The
 * entries that use this loader get the same class, and `kind` tells them apart.
 */
const helpList = () => import('./pages/help-list/help-list').then((m) => m.HelpListPage);

export const supportScreens = {
  FAQsPage: screen(helpList, { needs: ['customer'], preset: { kind: 'faqs' } }),
  TopicsPage: screen(helpList, { needs: ['customer'], preset: { kind: 'topics' } }),
  ContactPage: screen(() => import('./pages/contact/contact').then((m) => m.ContactPage)),
  SettingsPage: screen(() => import('./pages/settings/settings').then((m) => m.SettingsPage)),
  LogPage: screen(() => import('./pages/log/log').then((m) => m.LogPage)),
  InformationPage: screen(() => import('./pages/information/information').then((m) => m.InformationPage), {
    byAddress: false,
  }),
  RefundPage: screen(() => import('./pages/refund/refund').then((m) => m.RefundPage), {
    needs: ['customer'],
  }),
  RefundPoliciesPage: screen(helpList, { needs: ['customer'], preset: { kind: 'policies' } }),
  RefundListPage: screen(() => import('./pages/refund-list/refund-list').then((m) => m.RefundListPage), {
    needs: ['customer'],
  }),
  RefundWizardPage: screen(
    () => import('./pages/refund-wizard/refund-wizard').then((m) => m.RefundWizardPage),
    { needs: ['customer'] },
  ),
  RefundWizardReasonPage: screen(
    () => import('./pages/refund-wizard-reason/refund-wizard-reason').then((m) => m.RefundWizardReasonPage),
    { needs: ['parameters', 'customer'] },
  ),
  RefundWizardPicturePage: screen(
    () =>
      import('./pages/refund-wizard-picture/refund-wizard-picture').then((m) => m.RefundWizardPicturePage),
    { needs: ['parameters', 'customer'] },
  ),
  RefundWizardResultPage: screen(
    () => import('./pages/refund-wizard-result/refund-wizard-result').then((m) => m.RefundWizardResultPage),
    { needs: ['parameters', 'customer'] },
  ),
};
