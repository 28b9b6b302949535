import { AppConfig } from '@/config/config';

interface Account {
  userId: number;
  token: number;
  email: string;
  /** MD5 digest of the typed password, as 32 lower-case hexadecimal digits. */
  password: string;
  accessMethod: string;
  socialNetworkUserId: string;
  appleToken: string;
  existent: boolean;
  mustChangePassword: string;
  forcePasswordChange: string;
  forceSessionClose: string;
  /** "S" once the shop has ended this session. */
  forceLogout: string;
  status: string;
  message: string;

  name: string;
  firstSurname: string;
  secondSurname: string;
  gender: string;
  /** Milliseconds since the epoch. */
  birthDate: number;
  phone: string;
  identificationType: string;
  identification: string;

  /** "base64" or "url": what `picture` holds. */
  pictureType: string;
  picture: string;
  country: string;
  currency: string;
  fingerPrintValidation: string;
  pushNotifications: string;
  paymentMethod: string;
  paypalCode: string;
  deviceToken: string;

  model: string;
  platform: string;
  uuid: string;

  /** The person or firm that electronic invoices name. */
  feFullName: string;
  feIdentificationType: string;
  feIdentification: string;
  feEmail: string;
}

/** A customer's account, and the signed-in principal: its field names are those of the stored principal. */
export type User = { [F in keyof Account]?: Account[F] | null };

export const isSignedIn = (user: User | null): user is User =>
  (user?.token ?? 0) > 0 && (user?.userId ?? 0) > 0;

declare module '@/util/events' {
  interface EventPayloads {
    [AppConfig.event.AUTH_SESSSION_STARTED]: { principal: User | null; time: number };
    [AppConfig.event.AUTH_SESSSION_FINISHED]: { principal: User | null; time: number };
  }
}
