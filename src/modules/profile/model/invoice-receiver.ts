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

/** Returns the customer's own e-mail and identification for those fields of the receiver that are empty. */
export function missingFrom(user: User): Receiver {
  const isWithoutNumber = isEmpty(user.feIdentification);
  return {
    ...(isEmpty(user.feEmail) && { feEmail: user.email }),
    ...(isWithoutNumber && { feIdentification: user.identification }),
    // A copied number brings its own type along.
    ...((isWithoutNumber || isEmpty(user.feIdentificationType)) && {
      feIdentificationType: user.identificationType,
    }),
  };
}

/** Returns the type of the customer's identification: an identity card if the record has none, as in the forms. */
const typeOf = ({ identificationType }: User) => identificationType?.trim() || AppConfig.app.idTypePerson;

/**
 * Returns what changes in the invoice's receiver when the customer's own record changes: the e-mail and the
 * identification, each only if it was the same in both.
 */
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
        // The name from the civil register belongs neither to another number nor to a passport with the same number.
        ...(!isNameTyped && (isOtherNumber || hasTypedName(next.identificationType)) && { feFullName: null }),
      }),
  };
}
