import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { User } from '@/modules/session/model/user';
import { asFlag, asNumber, asTime, fromWire, mapper, ReplyTable, Row, toWire, WireTable } from '@/util/wire';
import { Outcome, outcome } from './session-mappers';

const registration: WireTable<User> = {
  email: 'correo',
  password: 'password',
  name: 'nombre',
  firstSurname: 'primerapellido',
  secondSurname: 'segundoapellido',
  gender: 'genero',
  birthDate: 'fechanac',
  phone: 'telefono',
  accessMethod: 'metodoacceso',
  socialNetworkUserId: 'usuario_rs',
  pictureType: 'tipoimagen',
  picture: 'imagen',
  country: 'pais',
  model: 'modelo',
  platform: 'plataforma',
  currency: 'moneda',
  fingerPrintValidation: 'huella',
  pushNotifications: 'envianotificaciones',
  uuid: 'uuid',
  identificationType: 'tipo_identificacion',
  identification: 'identificacion',
  appleToken: 'token_aid',
  deviceToken: 'token_dispositivo',
};

export const RegistrationMapper = mapper<User, User>(registration, {
  userId: asNumber('id_usuario'),
  ...outcome,
});

/**
 * `person` and `profile` hold the fields that reading and saving the master data have in common. They are two tables
 * because the shop's order of fields has others between them.
 */
const person: ReplyTable<User> = {
  email: 'correo',
  name: 'nombre',
  firstSurname: 'primerapellido',
  secondSurname: 'segundoapellido',
  gender: 'genero',
  birthDate: asTime('fechanac'),
  phone: 'telefono',
  pictureType: 'tipoimagen',
};

const profile: ReplyTable<User> = {
  fingerPrintValidation: asFlag('huella'),
  pushNotifications: asFlag('envianotificaciones'),
  paymentMethod: 'metodopago',
  paypalCode: 'idpaypal',
  identification: 'identificacion',
  identificationType: 'tipo_identificacion',
  appleToken: 'token_aid',
  deviceToken: 'token_dispositivo',
  feFullName: 'nombre_factura',
  feIdentificationType: 'tipo_id_factura',
  feIdentification: 'cedula_factura',
  feEmail: 'correo_factura',
};

const masterData: ReplyTable<User> = {
  ...person,
  accessMethod: 'metodoacceso',
  socialNetworkUserId: 'usuario_rs',
  picture: 'imagen',
  country: 'pais',
  currency: 'moneda',
  forceLogout: asFlag('forzar_login'),
  ...profile,
};

export const UserMapper = mapper<SessionModel, User>(credentials, masterData);

export const PersonNameMapper = mapper<User, Pick<User, 'name'>>(
  { ...credentials, identification: 'identificacion' },
  { name: 'Nombre' },
);

/** Its requests are JSON bodies. */
export const UserModifyMapper = {
  convertModelToRequest: (user: User): Row =>
    toWire<User>(user, { ...credentials, ...person, country: 'pais', ...profile }),
  convertImageModelToRequest: (user: User): Row => toWire<User>(user, { ...credentials, picture: 'imagen' }),
  convertResponseToModel: (row: unknown): User =>
    fromWire<User>(row, { ...outcome, ...person, picture: 'imagen', ...profile }),
};

export const PassChangeMapper = mapper<User, Outcome>({ email: 'correo', password: 'password' }, outcome);

export const PasswordEmailMapper = mapper<SessionModel, Outcome>(
  { token: 'token', userId: 'id_usuario' },
  outcome,
);

interface FoundAccount extends Pick<User, 'userId' | 'token' | 'email' | 'mustChangePassword'> {
  /** "S" for the account of a social network. */
  isSocial: string | null;
}

export const ValidateAccountMapper = mapper<User, FoundAccount>(
  { email: 'correo' },
  { ...credentials, email: 'correo', isSocial: asFlag('login_RS'), mustChangePassword: 'cambiapassword' },
);
