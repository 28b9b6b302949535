import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { asNumber, asTime, fromWire, Row, toQuery, toWire, ReplyTable, WireTable } from '@/util/wire';
import { Outcome, outcome } from './session-mappers';
import { User } from '@/modules/session/model/user';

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

export const RegistrationMapper = {
  convertModelToRequest: (user: User) => toQuery(user, registration),
  convertResponseToModel: (row: unknown): User =>
    fromWire<User>(row, { userId: asNumber('id_usuario'), status: 'estado', message: 'mensaje' }),
};

/** Master data as it is read, saved and answered alike; `profile` holds the rest. */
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
  fingerPrintValidation: 'huella',
  pushNotifications: 'envianotificaciones',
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
  forceLogout: 'forzar_login',
  ...profile,
};

export const UserMapper = {
  convertModelToRequest: (session: Partial<SessionModel>) => toQuery(session, credentials),
  convertSearchIdModelToRequest: (userId: number | null, token: number | null, identification: string) =>
    toQuery<User>({ userId, token, identification }, { ...credentials, identification: 'identificacion' }),
  convertResponseToModel: (row: unknown): User => fromWire(row, masterData),
};

export const UserModifyMapper = {
  convertModelToRequest: (user: User): Row =>
    toWire<User>(user, { ...credentials, ...person, country: 'pais', ...profile }),
  convertImageModelToRequest: (user: User): Row => toWire<User>(user, { ...credentials, picture: 'imagen' }),
  convertResponseToModel: (row: unknown): User =>
    fromWire<User>(row, { ...outcome, ...person, picture: 'imagen', ...profile }),
};

export const PassChangeMapper = {
  convertModelToRequest: (user: User) => toQuery<User>(user, { email: 'correo', password: 'password' }),
  convertSendEmailModelToRequest: (session: Partial<SessionModel>) =>
    toQuery<SessionModel>(session, { token: 'token', userId: 'id_usuario' }),
  convertResponseToModel: (row: unknown): Outcome => fromWire(row, outcome),
};

export const ValidateAccountMapper = {
  convertModelToRequest: (user: User) => toQuery<User>(user, { email: 'correo' }),
  /** What the shop's row, if any, says about the asked e-mail. */
  convertResponseToModel: (row: unknown, asked: User): User => {
    const { email, ...account } = fromWire<User>(row, {
      email: 'correo',
      accessMethod: 'login_RS',
      userId: asNumber('id_usuario'),
      token: asNumber('token'),
      mustChangePassword: 'cambiapassword',
    });
    return {
      ...account,
      existent: !!email && email.trim() === asked.email?.trim(),
      accessMethod: account.accessMethod === 'S' ? 'facebook' : 'email',
    };
  },
};
