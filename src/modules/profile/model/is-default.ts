import { AppConfig } from '@/config/config';

/** Whether an address or a way to pay is the customer's default one. */
export const isDefault = (entry: { default?: string | null }): boolean =>
  entry.default === AppConfig.app.defaultYES;
