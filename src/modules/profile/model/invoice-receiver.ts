import { AppConfig } from '@/config/config';
import { User } from '@/modules/session/model/user';
import { registeredNumber } from '@/util/identification';
import { StringUtils } from '@/util/string-utils';

const { isEmpty, isNotEmpty } = StringUtils;

/** The person or firm that an electronic invoice is made out to. */
export type Receiver = Pick<User, 'feIdentificationType' | 'feIdentification' | 'feFullName' | 'feEmail'>;

/** The civil register knows no names for passports and other documents: there, what the customer has typed stands. */
export function hasTypedName(type: string | null | undefined): boolean {
  const { idTypePassport, idTypeOther } = AppConfig.app;
  return [idTypePassport, idTypeOther].some((typed) => typed === type?.trim());
}

/** Whether an invoice can be made out to them. */
export const isWhole = (user: Receiver): boolean =>
  [user.feIdentificationType, user.feIdentification, user.feFullName, user.feEmail].every(isNotEmpty);

/** What the receiver lacks, as the customer's own record has it. A number comes with its type. */
export function missingFrom(user: User): Receiver {
  const isWithoutNumber = isEmpty(user.feIdentification);
  return {
    ...(isEmpty(user.feEmail) && { feEmail: user.email }),
    ...(isWithoutNumber && { feIdentification: user.identification }),
    ...((isWithoutNumber || isEmpty(user.feIdentificationType)) && {
      feIdentificationType: user.identificationType,
    }),
  };
}

/** As the forms show and save it: there, whoever has none has an identity card. */
const typeOf = ({ identificationType }: User) => identificationType?.trim() || AppConfig.app.idTypePerson;

/** What the receiver has from the customer's own record changes along with it; what they have typed stays. */
export function receiverChanges(user: User, changes: User): Receiver {
  const next = { ...user, ...changes };
  const number = registeredNumber(user.identification);
  const isOwn = !!number && number === registeredNumber(user.feIdentification);
  const isOtherNumber = number !== registeredNumber(next.identification);
  const isNameTyped = hasTypedName({ ...user, ...missingFrom(user) }.feIdentificationType);
  return {
    ...(user.feEmail === user.email && { feEmail: next.email }),
    ...(isOwn &&
      (next.identification !== user.identification || typeOf(user) !== typeOf(next)) && {
        feIdentification: next.identification,
        feIdentificationType: next.identificationType,
        // The register's name goes with the former number, and is not that of a passport with the same one.
        ...(!isNameTyped && (isOtherNumber || hasTypedName(next.identificationType)) && { feFullName: null }),
      }),
  };
}
