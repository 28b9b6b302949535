/*
 * Answers the requests that create, open, check, close and change customer accounts. Accounts live
 * in `world.accounts` and are found by e-mail address through `byEmail`, while sessions are
 * numeric tokens in a set on the account: `signInRow` adds one, `EstadoSesion` looks it up and
 * `CerrarSesion` has the world close it. What a customer can plausibly get wrong, such as a taken
 * address or a bad password, comes back as a `refused` row in a normal answer.
 */
import { type Resources, Refusal, get, post } from '../resource';
import { type Account, type Profile, newAccount } from '../state/accounts';
import type { World } from '../world';
import { SESSION_KEYS, accepted, only, refused } from './rows';

/** What every way to sign in sends. */
export const AUTH_KEYS = [
  'metodoacceso',
  'correo',
  'password',
  'usuario_rs',
  'pais',
  'modelo',
  'plataforma',
  'moneda',
  'uuid',
] as const;

/** The fields of an account that `ModificarUsuario` accepts and stores. */
const MASTER_DATA = [
  'correo',
  'nombre',
  'primerapellido',
  'segundoapellido',
  'genero',
  'fechanac',
  'telefono',
  'tipoimagen',
  'pais',
  'huella',
  'envianotificaciones',
  'metodopago',
  'idpaypal',
  'identificacion',
  'tipo_identificacion',
  'token_aid',
  'token_dispositivo',
  'nombre_factura',
  'tipo_id_factura',
  'cedula_factura',
  'correo_factura',
] as const satisfies (keyof Profile)[];

/**
 * Compares the address exactly, so a difference in capitals makes it another account.
 */
export const byEmail = ({ accounts }: World, email: string): Account | undefined =>
  accounts.find(({ profile }) => profile.correo === email);

export const accounts: Resources = {
  Registro: get(
    [
      'correo',
      'password',
      'nombre',
      'primerapellido',
      'segundoapellido',
      'genero',
      'fechanac',
      'telefono',
      'metodoacceso',
      'usuario_rs',
      'tipoimagen',
      'imagen',
      'pais',
      'modelo',
      'plataforma',
      'moneda',
      'huella',
      'envianotificaciones',
      'uuid',
      'tipo_identificacion',
      'identificacion',
      'token_aid',
      'token_dispositivo',
    ],
    ({ query, world }) => {
      // The empty address is refused first, since it names nobody and a closed account may have
      // none either.
      if (query.correo === '' || byEmail(world, query.correo))
        return [refused('Ya existe una cuenta con este correo')];
      // An empty birth date stays an empty string; without the check, `Number('')` would turn it
      // into 0, which is a real time.
      const account = newAccount(world.nextId(), query.password, {
        ...query,
        fechanac: query.fechanac && Number(query.fechanac),
      });
      world.accounts.push(account);
      return [{ ...accepted, id_usuario: account.id }];
    },
  ),

  AutenticaUsuario: get(AUTH_KEYS, ({ query, world }) => {
    const account = byEmail(world, query.correo);
    // `digest` is compared with the password field just as it was sent, with no hashing here.
    // Unknown address and wrong password get the same answer.
    if (!account || query.password === '' || account.digest !== query.password)
      return [refused('Correo o contraseña incorrectos')];
    return [signInRow(account, world)];
  }),

  ExisteCorreo: get(['correo'], ({ query, world }) => {
    const account = byEmail(world, query.correo);
    // An empty list, not a refusal, tells the app that the address is free.
    if (!account) return [];
    const social = account.profile.metodoacceso !== 'email';
    return [
      {
        correo: account.profile.correo,
        login_RS: social ? 'S' : 'N',
        id_usuario: account.id,
        token: account.recoveryToken,
        cambiapassword: 'N',
      },
    ];
  }),

  // A closed account has no e-mail any more.
  EstadoSesion: get(SESSION_KEYS, ({ query, world }) => {
    // Looks the account up by hand because reading `customer` would refuse the request of a
    // signed-out caller, who must get "I" here. Ids and tokens arrive as text and are stored as
    // numbers, hence `Number`.
    const account = world.accounts.find(({ id }) => id === Number(query.id_usuario));
    return account?.profile.correo && account.sessions.has(Number(query.token)) ? 'A' : 'I';
  }),

  CerrarSesion: get(SESSION_KEYS, ({ customer, query, world }) => {
    world.closeSession(customer, Number(query.token));
    return [accepted];
  }),

  ConsultaMaestra: get(SESSION_KEYS, ({ customer }) => [customer.profile]),

  ModificarUsuario: post([...SESSION_KEYS, ...MASTER_DATA], ({ body, customer, world }) => {
    // Finding the customer's own account is fine: the form sends the address even when it has not
    // changed. The refusal passes `false` because a user can cause it by typing, without any fault
    // of the app.
    const owner = byEmail(world, String(body.correo));
    if (owner && owner !== customer) throw new Refusal(400, 'another account has this e-mail address', false);
    Object.assign(customer.profile, only(MASTER_DATA, body));
    return { ...accepted, ...customer.profile };
  }),
};

/** Opens a session; every way to sign in ends here. */
export function signInRow(account: Account, world: World) {
  // Gives nine digits, from 100,000,000 up to 899,999,999; a draw of 0.5 makes 500,000,000. Tokens
  // already in the set stay, so a customer can be signed in on several devices.
  const token = 100_000_000 + Math.floor(world.random() * 800_000_000);
  account.sessions.add(token);
  const { nombre, primerapellido, segundoapellido, tipoimagen, imagen, pais, moneda } = account.profile;
  return {
    ...accepted,
    id_usuario: account.id,
    token,
    nombre,
    primerapellido,
    segundoapellido,
    tipoimagen,
    imagen,
    pais,
    moneda,
    cambiapassword: 'N',
    cerrarsesion: 'N',
    token_AID: account.profile.token_aid,
  };
}
