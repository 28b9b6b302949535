import { AppConfig } from '@/config/config';
import { User } from '@/modules/session/model/user';
import { withoutSeparators } from '@/util/masks';

/** The person or firm that an electronic invoice is made out to. */
export type Receiver = Pick<User, 'feIdentificationType' | 'feIdentification' | 'feFullName' | 'feEmail'>;

/** The civil register knows no names for passports and other documents: there, what the customer has typed stands. */
export function hasTypedName(type: string | null | undefined): boolean {
  const { idTypePassport, idTypeOther } = AppConfig.app;
  return [idTypePassport, idTypeOther].some((typed) => typed === type?.trim());
}

/** What the receiver has from the customer's own record changes along with it; what they have typed stays. */
export function followedBy(user: User, { email, identification, identificationType }: User): Receiver {
  const number = withoutSeparators(user.identification);
  const isOwn = !!number && number === withoutSeparators(user.feIdentification);
  return {
    ...(email && user.feEmail === user.email && { feEmail: email }),
    ...(identification && isOwn && { feIdentification: identification }),
    ...(identificationType && isOwn && { feIdentificationType: identificationType }),
    // The next checkout looks up whose number it is.
    ...(identification && isOwn && withoutSeparators(identification) !== number && { feFullName: null }),
  };
}
