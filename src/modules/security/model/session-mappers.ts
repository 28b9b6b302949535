import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { User } from '@/modules/session/model/user';
import { mapper, ReplyTable, textMapper, WireTable } from '@/util/wire';

/** What the shop says about an operation. */
export type Outcome = Pick<User, 'status' | 'message'>;
export const outcome: ReplyTable<Outcome> = { status: 'estado', message: 'mensaje' };

const signIn: WireTable<User> = {
  accessMethod: 'metodoacceso',
  email: 'correo',
  password: 'password',
  socialNetworkUserId: 'usuario_rs',
  country: 'pais',
  model: 'modelo',
  platform: 'plataforma',
  currency: 'moneda',
  uuid: 'uuid',
};

const signedIn: ReplyTable<User> = {
  ...credentials,
  ...outcome,
  name: 'nombre',
  firstSurname: 'primerapellido',
  secondSurname: 'segundoapellido',
  pictureType: 'tipoimagen',
  picture: 'imagen',
  country: 'pais',
  currency: 'moneda',
  forcePasswordChange: 'cambiapassword',
  forceSessionClose: 'cerrarsesion',
  appleToken: 'token_AID',
};

export const AuthMapper = mapper(signIn, signedIn);

export const CloseSessionMapper = mapper<SessionModel, Outcome>(credentials, outcome);

export const SessionStatusMapper = textMapper<SessionModel>(credentials);
