import { User } from '@/modules/session/model/user';
import { withoutSeparators } from '@/util/masks';

/** The person or firm that an electronic invoice is made out to. */
export type Receiver = Pick<User, 'feIdentificationType' | 'feIdentification' | 'feFullName' | 'feEmail'>;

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
