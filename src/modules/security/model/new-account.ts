import { AppConfig } from '@/config/config';
import { User } from '@/modules/session/model/user';

const { app } = AppConfig;

/** What every account is registered with, whichever way its customer has come. */
export const NEW_ACCOUNT: User = {
  gender: app.defaultGender,
  country: app.defaultCountry,
  currency: app.defaultCurrency,
  fingerPrintValidation: app.defaultNO,
  pushNotifications: app.defaultNO,
};
