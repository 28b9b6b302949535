import { testAccounts } from '../../src/platform/social/test-accounts';
import { type Resources, get } from '../resource';
import { AUTH_KEYS, byEmail, signInRow } from './accounts';
import { refused } from './rows';

const notVerified = [refused('No pudimos verificar la cuenta')];

/** Each social network vouches for an e-mail; the customer's account is the one that has it. */
export const socialSignIn: Resources = {
  AutenticaUsuarioRS: get(AUTH_KEYS, ({ query, world }) => {
    const { metodoacceso: network, usuario_rs: token } = query;
    const owner = testAccounts.find(({ id }) => token === `${network}-${id}`);
    const account = byEmail(world, query.correo);
    return account && isSame(owner?.email, query.correo) ? [signInRow(account, world)] : notVerified;
  }),

  // The app compares the token that the account keeps with its own when it starts again.
  AutenticaUsuarioAID: get(AUTH_KEYS, ({ query, world }) => {
    const account = byEmail(world, query.correo);
    if (!account || !isSame(emailIn(query.usuario_rs), query.correo)) return notVerified;
    account.profile.token_aid = query.usuario_rs;
    return [signInRow(account, world)];
  }),
};

const isSame = (known: string | undefined, email: string): boolean => known?.toLowerCase() === email;

/** The owner of an identity token, read from its payload. */
function emailIn(token: string): string | undefined {
  try {
    const { email } = JSON.parse(atob(token.split('.')[1] ?? '')) as { email?: string };
    return email;
  } catch {
    return undefined;
  }
}
