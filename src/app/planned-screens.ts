import { Screen } from '@/platform/navigation/screens';

const planned = <Result = never>(): Screen<Record<string, unknown>, Result> => ({ load: null });

/** Screens that others open but that are not built yet. Opening one shows a toast that says so. */
export const plannedScreens = {
  OrdersPage: planned(),
  ReviewOrderPage: planned(),
};
