import { User } from '@/modules/session/model/user';

/** The person or firm that an electronic invoice is made out to. */
export type Receiver = Pick<User, 'feIdentificationType' | 'feIdentification' | 'feFullName' | 'feEmail'>;
