import { pick, seeded } from '../random';
import { type Resources, Refusal, get, post } from '../resource';
import { newAccount } from '../state/accounts';
import { byEmail } from './accounts';
import { SESSION_KEYS, accepted, refused } from './rows';

const GIVEN_NAMES = ['ANA LUCIA', 'CARLOS', 'GABRIELA', 'JOSE MANUEL', 'KARINA', 'LUIS DIEGO', 'SILVIA'];
const TRADES = ['COMERCIAL', 'DISTRIBUIDORA', 'INVERSIONES', 'SERVICIOS'];
const SURNAMES = ['ARAYA', 'BRENES', 'CALVO', 'JIMENEZ', 'MORA', 'ROJAS', 'SEGURA', 'UREÑA', 'VARGAS'];

/** What customers change about their account, besides the master data. */
export const profile: Resources = {
  ModificaImagen: post([...SESSION_KEYS, 'imagen'], ({ body, customer }) => {
    const image = String(body.imagen);
    Object.assign(customer.profile, {
      imagen: image,
      tipoimagen: /^https?:/.test(image) ? 'url' : 'base64',
    });
    return accepted;
  }),

  // The caller has answered the security question or is signed in; the request does not show which.
  CambiarPassword: get(['correo', 'password'], ({ query, world }) => {
    const account = byEmail(world, query.correo);
    if (!account) return [refused('No existe una cuenta con este correo')];
    if (!/^[0-9a-f]{32}$/.test(query.password)) throw new Refusal(400, 'password is no MD5 digest');
    account.digest = query.password;
    return [accepted];
  }),

  // Sent by someone who is not signed in, with the `recoveryToken` from the answer of `ExisteCorreo`.
  EnviaCorreoRC: get(['token', 'id_usuario'], ({ query, world }) => {
    const isAsking = world.accounts.some(
      ({ id, recoveryToken }) => id === Number(query.id_usuario) && recoveryToken === Number(query.token),
    );
    if (!isAsking) throw new Refusal(401, 'the token is not that of the checked account');
    return [accepted];
  }),

  // The caller's session goes on until the app ends it; nothing else of the account is kept.
  InactivarUsuario: get(SESSION_KEYS, ({ customer, query }) => {
    Object.assign(customer, newAccount(customer.id, '', {}), { sessions: new Set([Number(query.token)]) });
    return [accepted];
  }),

  ConsultaNombreXID: get([...SESSION_KEYS, 'identificacion'], ({ customer: { profile }, query }) => {
    // The profile keeps the number as it was typed, with its hyphens, or as an older system had it, with a zero in front.
    const isOwn = query.identificacion === String(profile.identificacion).replace(/^0|[-\s]/g, '');
    const ownName = [profile.nombre, profile.primerapellido, profile.segundoapellido].join(' ').trim();
    return [{ Nombre: isOwn ? ownName : registeredName(query.identificacion) }];
  }),
};

/** The register of people and companies: whoever has a number in it has a name, the same at every call. */
function registeredName(identification: string): string {
  if (!/^[1-9]\d{8,11}$/.test(identification)) return '';
  const random = seeded(identification);
  if (/^3\d{9}$/.test(identification))
    return `${pick(random, TRADES)} ${pick(random, SURNAMES)} SOCIEDAD ANONIMA`;
  return [GIVEN_NAMES, SURNAMES, SURNAMES].map((names) => pick(random, names)).join(' ');
}
