import { type Resources, get, post } from '../resource';
import { type Account, changeProfile, newAccount } from '../state/accounts';
import type { World } from '../world';
import { page } from './product-row';

const session = ['id_usuario', 'token'] as const;

const ADDRESS_KEYS = [
  'id_usuario',
  'id_direccion',
  'token',
  'pais',
  'provincia',
  'canton',
  'distrito',
  'barrio',
  'direccion',
  'codigopostal',
  'telefono',
  'predeterminada',
] as const;

const CARD_KEYS = [
  ...session,
  'id_tarjeta',
  'numerotarjeta',
  'fechaexpira',
  'nombretarjeta',
  'codigocvv',
  'emisortarjeta',
  'tarjetapredeterminada',
  'tokenTarjeta',
  'BIN',
] as const;

const accepted = { estado: 0, mensaje: '' };

const byEmail = ({ accounts }: World, email: string): Account | undefined =>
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
      if (query.correo === '' || byEmail(world, query.correo))
        return [{ estado: 1, mensaje: 'Ya existe una cuenta con este correo' }];
      const account = newAccount(world.nextId(), query.password, {
        ...query,
        fechanac: query.fechanac && Number(query.fechanac),
      });
      world.accounts.push(account);
      return [{ ...accepted, id_usuario: account.id }];
    },
  ),

  AutenticaUsuario: get(
    ['metodoacceso', 'correo', 'password', 'usuario_rs', 'pais', 'modelo', 'plataforma', 'moneda', 'uuid'],
    ({ query, world }) => {
      const account = byEmail(world, query.correo);
      if (!account || query.password === '' || account.digest !== query.password)
        return [{ estado: 1, mensaje: 'Correo o contraseña incorrectos' }];
      return [signInRow(account, world)];
    },
  ),

  ExisteCorreo: get(['correo'], ({ query, world }) => {
    const account = byEmail(world, query.correo);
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

  EstadoSesion: get(session, ({ visitor }) => (visitor ? 'A' : 'I')),

  CerrarSesion: get(session, ({ customer, query }) => {
    customer.sessions.delete(Number(query.token));
    return [accepted];
  }),

  ConsultaMaestra: get(session, ({ customer }) => [customer.profile]),

  ModificarUsuario: post(
    [
      ...session,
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
    ],
    ({ body, customer }) => {
      changeProfile(customer, body);
      return { ...accepted, ...customer.profile };
    },
  ),

  ConsultaDireccionEnvio: get(ADDRESS_KEYS, ({ customer }) => customer.addresses),

  ConsultaTarjeta: get(CARD_KEYS, ({ customer }) => customer.cards),

  ConsultaListaDeseos: get(
    [...session, 'nombre', 'descripcion', 'id_listadeseos', 'pagina', 'registros'],
    ({ customer, query }) =>
      page(customer.wishLists, query).map(({ id, name, description }) => ({
        id_listadeseos: id,
        nombre: name,
        descripcion: description,
      })),
  ),
};

/** Opens a session; every way to sign in ends here. */
export function signInRow(account: Account, world: World) {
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
