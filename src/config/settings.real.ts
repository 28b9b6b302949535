import { settings as local } from './settings.local';

/**
 * The real shop's addresses, accounts and keys, which only `npm run phone` and builds with the configuration
 * "real-shop" take. `settings.local.ts` says what each one is; what is not given here stays as it is there.
 */
export const settings: typeof local = {
  ...local,
  videoPageBase: 'https://www.youtube.com',
};
