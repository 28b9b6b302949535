/*
 * Runs `LoginService` against a test shop, a test store and mocked social networks. Most checks
 * look at four traces: the requests to the shop, the principal of the session, the stored keys and
 * the published events. The outer `beforeEach` prepares the replies of a run in which everything
 * succeeds, and a test replaces just those it is about with `shop.on`. Requests are often compared
 * as a whole list, so an additional request or another order fails a test too.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { User } from '@/modules/session/model/user';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { SessionService } from '@/modules/session/providers/session-service';
import { FacebookAnalytics } from '@/platform/analytics/facebook-analytics';
import { NetworkName } from '@/platform/social/social-account';
import { SocialSignIn, SocialSignInError } from '@/platform/social/social-sign-in';
import { setUpApp } from '@/testing/app';
import { lateResponse, TestShop } from '@/testing/shop';
import { TestStore } from '@/testing/store';
import { Events } from '@/util/events';
import { RequestError } from '@/util/request-error';
import { succeeds } from '@/util/succeeds';
import { textOf } from '@/util/texts';
import { wait } from '@/util/wait';
import { LoginService } from './login-service';

const { event } = AppConfig;
/**
 * The shop's row for a customer who may sign in. The picture is called "kept" so that a test can
 * tell it from the "photo" that a network delivers.
 */
const signInRow = { id_usuario: 5, token: 77, nombre: 'Ana', imagen: 'kept' };
/**
 * Shaped like a JWT, with the JSON in Base64 between two dummy parts. The capitals in the address
 * let the tests show that it reaches the shop in lower case.
 */
const idToken = `x.${btoa(JSON.stringify({ email: 'Ana@Correo.test' }))}.x`;

let shop: TestShop;
let published: { name: string; principal: User | null }[];
/**
 * Created once for the whole file, so `beforeEach` has to set their behaviour anew.
 */
const networks = { signIn: vi.fn(), isSignedIn: vi.fn(), signOut: vi.fn(), facebookProfile: vi.fn() };
const log = vi.fn();

let login: LoginService;
let session: SessionService;
let store: TestStore;

beforeEach(() => {
  published = [];
  // The reset drops a rejection or another profile that an earlier test has set. The token carries
  // the network's name, which shows whose token arrives at the shop.
  networks.signIn.mockReset().mockImplementation(async (network: NetworkName) => ({
    accessToken: { token: `${network}-token` },
    idToken,
    profile: {
      userID: '1',
      email: 'Ana@Correo.test',
      givenName: 'Ana',
      familyName: 'Rojas',
      imageUrl: 'photo',
    },
  }));
  networks.facebookProfile.mockResolvedValue({ name: 'Ana Rojas Mora', email: 'Ana@Correo.test' });
  // By default the networks still know the customer; the table of the start-up check turns this
  // round.
  networks.isSignedIn.mockResolvedValue(true);
  networks.signOut.mockReset().mockResolvedValue(true);
  log.mockReset();
  // Has to come before the first `TestBed.inject`, since providers cannot be changed afterwards.
  ({ shop, store } = setUpApp(
    { provide: SocialSignIn, useValue: networks },
    { provide: FacebookAnalytics, useValue: { log } },
  ));
  // These replies describe a known customer: a row for `ExisteCorreo` means that the address has
  // an account, and an empty list that it has none. For `EstadoSesion`, "A" is a session that goes
  // on and "I" one that has ended.
  shop
    .on('ExisteCorreo', { correo: 'ana@correo.test' })
    .on('Registro', { id_usuario: 5 })
    .on('AutenticaUsuario', signInRow)
    .on('AutenticaUsuarioRS', signInRow)
    .on('AutenticaUsuarioAID', signInRow)
    .on('ModificaImagen', 'OK')
    .on('CerrarSesion', [{ estado: 0 }])
    .on('EstadoSesion', 'A');
  login = TestBed.inject(LoginService);
  session = TestBed.inject(SessionService);
  const events = TestBed.inject(Events);
  // Subscribed before a test acts, so `published` holds the events in their order, with the
  // principal at that moment.
  for (const name of [event.AUTH_SESSSION_STARTED, event.AUTH_SESSSION_FINISHED] as const)
    events.on(name).subscribe(({ principal }) => published.push({ name, principal }));
});

afterEach(() => {
  // Done here and not at the end of a test, because a test that fails halfway would leave its fake
  // clock to the next one.
  vi.useRealTimers();
  vi.restoreAllMocks();
});

describe('a sign-in by e-mail', () => {
  it('makes the customer the principal, stores and publishes it', async () => {
    TestBed.inject(SessionManagerService).setPushNotificationDeviceId('push-1');
    const user = await login.loginWithEmail('Ana@correo.test', 'd1');
    // The address keeps its capital A here, whereas a sign-in with a network sends it in lower
    // case.
    expect(shop.addresses).toEqual([
      'AutenticaUsuario?metodoacceso=email&correo=Ana%40correo.test&password=d1&usuario_rs=&pais=CR' +
        '&modelo=Pixel&plataforma=android&moneda=CRC&uuid=',
    ]);
    expect(user).toMatchObject({
      userId: 5,
      email: 'Ana@correo.test',
      existent: true,
      deviceToken: 'push-1',
    });
    // Compares identity: the caller gets the very object that the session holds.
    expect(session.getPrincipal()).toBe(user);
    expect(published).toEqual([{ name: event.AUTH_SESSSION_STARTED, principal: user }]);
    expect(await store.get('$principal')).toMatchObject({ userId: 5, token: 77 });
    expect(await store.get('$loginMethod')).toBe('email');
  });

  it.each([
    ['is empty', null],
    ['is an empty list', []],
    ['has the id 0', { id_usuario: 0 }],
  ])('is refused if the response %s, and changes nothing', async (_, reply) => {
    shop.on('AutenticaUsuario', reply);
    expect(await login.loginWithEmail('ana@correo.test', 'wrong')).toBeNull();
    expect(session.getPrincipal()).toBeNull();
    // Not even the login method may be stored before the shop has accepted the customer.
    expect(await store.keys()).toEqual([]);
    expect(published).toEqual([]);
  });

  it('fails without a connection', async () => {
    shop.on('AutenticaUsuario', new Error('offline'));
    await expect(login.loginWithEmail('ana@correo.test', 'd1')).rejects.toThrow(textOf('error.001'));
  });

  it('ends once a slow phone has stored the customer, whom a restart then finds', async () => {
    vi.useFakeTimers();
    // Each write takes three seconds. At 2900 ms the customer is not stored yet, so nothing may be
    // published.
    vi.spyOn(store, 'set').mockImplementation(() => wait(3000));
    const signIn = login.loginWithEmail('ana@correo.test', 'd1');
    await vi.advanceTimersByTimeAsync(2900);
    expect(published).toEqual([]);
    // The clock stands at 3000 ms from here on. A sign-in that needed a second wait of three
    // seconds would not end in this test.
    await vi.advanceTimersByTimeAsync(100);
    expect(await signIn).toMatchObject({ userId: 5 });
  });

  it('goes on when the phone can store nothing', async () => {
    vi.spyOn(store, 'set').mockRejectedValue(new Error('full'));
    expect(await login.loginWithEmail('ana@correo.test', 'd1')).toMatchObject({ userId: 5 });
    expect(published).toHaveLength(1);
  });

  it('leaves nothing of another customer on the phone, and publishes no sign-out', async () => {
    const manager = TestBed.inject(SessionManagerService);
    const clearDataSet = vi.fn();
    manager.registerDataSet({
      getId: () => 'addresses',
      getDataSet: vi.fn(),
      updateDataSet: vi.fn(),
      setDataSet: vi.fn(),
      clearDataSet,
    });
    // Customer 4 is still the principal when customer 5 signs in, so data sets and session values
    // of the former have to go.
    session.setPrincipal({ userId: 4, token: 1 });
    manager.set('userInfoUpdated', true);
    await login.loginWithEmail('ana@correo.test', 'd1');
    expect(clearDataSet).toHaveBeenCalledOnce();
    expect(manager.get('userInfoUpdated')).toBeNull();
    // The clean-up must not look like a sign-out to those who listen: one event for the start,
    // none for an end.
    expect(published.map(({ name }) => name)).toEqual([event.AUTH_SESSSION_STARTED]);
  });

  // Each row gives the stored principal and what is left of the searches. A stored customer
  // without `token: null` counts as still signed in, so the searches go unless the id is 5. With
  // `token: null` the customer had signed out, and searches made since then stay.
  it.each([
    [
      'deletes the recent searches of another customer, whom the start could not restore',
      { userId: 4 },
      null,
    ],
    ['deletes the recent searches of an unknown customer, whom the start could not restore', {}, null],
    [
      'keeps the recent searches of the same customer, whom the start could not restore',
      { userId: 5 },
      ['tv'],
    ],
    [
      'keeps the recent searches made after another customer had signed out',
      { userId: 4, token: null },
      ['tv'],
    ],
    ['keeps the recent searches of a phone on which nobody had signed in', null, ['tv']],
  ])('%s', async (_, stored, left) => {
    // Only the store knows this customer, while the session has no principal. That is the state
    // after a start that could not restore it.
    await store.set('$principal', stored);
    await store.set('$searchTermLog', ['tv']);
    await login.loginWithEmail('ana@correo.test', 'd1');
    expect(await store.get('$searchTermLog')).toEqual(left);
    expect(await store.get('$principal')).toMatchObject({ userId: 5, token: 77 });
  });

  it('changes nothing when someone else has signed in meanwhile', async () => {
    const late = lateResponse();
    shop.on('AutenticaUsuario', late.response);
    const slow = login.loginWithEmail('late@correo.test', 'd1');
    // Waits until the slow request is under way; only then does the other sign-in overtake it.
    await expect.poll(() => shop.requests).toHaveLength(1);
    const other = await login.loginWithGoogle();
    // The id 6 differs from the 5 of the other customer, so a late reply that took over the
    // session would show.
    late.give({ ...signInRow, id_usuario: 6 });
    expect(await slow).toBeNull();
    expect(session.getPrincipal()).toBe(other);
    expect(await store.get('$loginMethod')).toBe('google');
  });
});

// The last column is either true or the key of the text with which the registration must fail.
it.each([
  ["succeeds when the response has the customer's id", { id_usuario: 5 }, true],
  ['fails with error.004 when the response has no id', { estado: 1 }, 'error.004'],
  ['fails with error.004 when the response is empty', null, 'error.004'],
  ['fails with error.001 without a connection', new Error('offline'), 'error.001'],
] as const)('a registration %s', async (_, reply, outcome) => {
  shop.on('Registro', reply);
  const registered = login.signup({ email: 'ana@correo.test' });
  if (outcome === true) await expect(registered).resolves.toBeUndefined();
  else await expect(registered).rejects.toThrow(textOf(outcome));
});

describe('a sign-in with a social network', () => {
  const flows = {
    google: 'loginWithGoogle',
    facebook: 'loginWithFacebook',
    apple: 'loginWithApple',
  } as const;
  // Drops the parameters, so that a test can compare just the order of the resources.
  const resources = () => shop.addresses.map((request) => request.split('?')[0]);
  const graph = '/pictures/facebook/1/picture?width=512&height=512';

  // The last column is the picture that the customer ends up with. Google's "photo" gets a size
  // added, Facebook's address is built from the user id 1, and Apple leaves the shop's picture,
  // although the mocked profile has an `imageUrl` for it as well.
  it.each([
    ['google', 'AutenticaUsuarioRS', 'google-token', 'photo?sz=512'],
    ['facebook', 'AutenticaUsuarioRS', 'facebook-token', expect.stringContaining(graph)],
    ['apple', 'AutenticaUsuarioAID', idToken, 'kept'],
  ] as const)('takes a known %s account', async (network, resource, token, picture) => {
    const user = await login[flows[network]]();
    // With Apple there is no new picture to save, so the request for it must be missing.
    const saved = network === 'apple' ? [] : ['ModificaImagen'];
    expect(resources()).toEqual(['ExisteCorreo', resource, ...saved]);
    expect(shop.addresses[1]).toBe(
      `${resource}?metodoacceso=${network}&correo=ana%40correo.test&password=` +
        `&usuario_rs=${encodeURIComponent(token)}&pais=&modelo=&plataforma=&moneda=&uuid=`,
    );
    expect(user).toMatchObject({ userId: 5, existent: true, picture });
    expect(published).toEqual([{ name: event.AUTH_SESSSION_STARTED, principal: user }]);
    expect(await store.get('$loginMethod')).toBe(network);
    // The start-up check later compares this stored token with the one in the shop's record, so it
    // has to be there after a sign-in with Apple, and only then.
    expect(await store.get('cydep-ufidr-jhncx')).toBe(network === 'apple' ? idToken : null);
  });

  it.each([
    ['google', 'Google', 'Rojas', 'google-token'],
    ['facebook', 'Facebook', 'Rojas', 'facebook-token'],
    ['apple', 'Apple', 'Rojas', ''],
  ] as const)('registers a new %s account first', async (network, name, surname, token) => {
    // Fakes `setTimeout` alone, which holds back the delayed analytics event while the other
    // timing functions stay real.
    vi.useFakeTimers({ toFake: ['setTimeout'] });
    // An empty list means that no account has this address, which sends the flow through
    // `Registro`.
    shop.on('ExisteCorreo', []);
    expect(await login[flows[network]]()).toMatchObject({ userId: 5, existent: true });
    expect(shop.addresses[1]).toContain(
      `Registro?correo=ana%40correo.test&password=&nombre=Ana&primerapellido=${surname}&segundoapellido=&genero=O`,
    );
    expect(shop.addresses[1]).toContain(`&metodoacceso=${network}&usuario_rs=${token}&tipoimagen=url&`);
    expect(resources()).not.toContain('ModificaImagen');
    // The sign-in has ended, yet the event is still waiting; it has to come within the next
    // second.
    expect(log).not.toHaveBeenCalled();
    vi.advanceTimersByTime(1000);
    expect(log.mock.calls).toEqual([['fb_mobile_complete_registration', { fb_registration_method: name }]]);
  });

  // The same status 16 leads to three outcomes: error.016 with Google, no error with Facebook and
  // error.005 with Apple. The row with `new Error('17')` makes sure that a number in the message
  // is not taken for a status.
  it.each([
    [
      'with Google fails with error.016 when the customer closes it',
      'google',
      new SocialSignInError('closed', 16),
      'error.016',
    ],
    [
      'with Google fails with error.022 without a connection',
      'google',
      new SocialSignInError('offline', 7),
      'error.022',
    ],
    [
      'with Google fails with error.005 after an unknown status',
      'google',
      new SocialSignInError('unlisted', 12),
      'error.005',
    ],
    [
      'with Google fails with error.005 after an error without a status',
      'google',
      new Error('17'),
      'error.005',
    ],
    [
      'with Facebook ends without an error when the customer closes it',
      'facebook',
      new SocialSignInError('closed', 16),
      null,
    ],
    [
      'with Facebook fails with error.012 after an error without a status',
      'facebook',
      new Error('down'),
      'error.012',
    ],
    [
      'with Apple fails with error.005 when the customer closes it',
      'apple',
      new SocialSignInError('closed', 16),
      'error.005',
    ],
  ] as const)('%s', async (_, network, failure, outcome) => {
    networks.signIn.mockRejectedValue(failure);
    const signedIn = login[flows[network]]();
    if (outcome) await expect(signedIn).rejects.toThrow(textOf(outcome));
    else expect(await signedIn).toBeNull();
    // The network fails before the shop is asked anything, so no request may have gone out.
    expect(shop.addresses).toEqual([]);
    expect(await store.get('$loginMethod')).toBeNull();
    expect(published).toEqual([]);
  });

  it.each([
    ['google', null],
    ['facebook', null],
  ] as const)('registers nobody for whom %s gives the access token %j', async (network, accessToken) => {
    // The address and the identity token are there, so only the lack of an access token can cause
    // the refusal. It has to come before `ExisteCorreo`.
    const profile = { userID: '1', email: 'ana@correo.test' };
    networks.signIn.mockResolvedValue({ accessToken, idToken, profile });
    shop.on('ExisteCorreo', []);
    await expect(login[flows[network]]()).rejects.toThrow(textOf('error.005'));
    expect(shop.addresses).toEqual([]);
  });

  it.each(['ExisteCorreo', 'Registro', 'AutenticaUsuarioRS'])('fails when %s does', async (resource) => {
    // Makes the account a new one, so that `Registro` is reached at all. The next line must follow
    // it, as it replaces this reply in the row for `ExisteCorreo`.
    shop.on('ExisteCorreo', []);
    shop.on(resource, new Error('down'));
    await expect(login.loginWithGoogle()).rejects.toThrow(textOf('error.005'));
    expect(session.getPrincipal()).toBeNull();
  });

  it('signs nobody in when the shop refuses the account, and resolves to "existent: false"', async () => {
    // A reply without an id counts as a refusal. The result then has the address and `existent:
    // false` and nothing else.
    shop.on('AutenticaUsuarioRS', { estado: 1 });
    expect(await login.loginWithGoogle()).toEqual({
      email: 'ana@correo.test',
      existent: false,
    });
    expect(session.getPrincipal()).toBeNull();
  });

  it('keeps the picture of an account that has none at the network', async () => {
    // A blank address counts as no picture, so neither the customer nor the shop gets it.
    const profile = { email: 'ana@correo.test', imageUrl: ' ' };
    networks.signIn.mockResolvedValue({ accessToken: { token: 't' }, profile });
    expect(await login.loginWithGoogle()).toMatchObject({ picture: 'kept' });
    expect(resources()).not.toContain('ModificaImagen');
  });

  it('does not depend on saving the picture', async () => {
    // The customer still gets the network's picture on the phone; only saving it at the shop has
    // failed.
    shop.on('ModificaImagen', new Error('too large'));
    expect(await login.loginWithGoogle()).toMatchObject({
      userId: 5,
      picture: 'photo?sz=512',
    });
  });
});

describe('the start-up check', () => {
  const apple = { $loginMethod: 'apple', 'cydep-ufidr-jhncx': 't1' };

  // The columns are the stored entries, the replies that differ from the default, whether the
  // customer stays, and the exact requests. An empty list of requests means that the decision fell
  // before the shop was asked. A lost or busy answer keeps the customer; a clear refusal does not.
  it.each<[string, object, Record<string, object>, boolean, string[]]>([
    ['keeps a customer whose session the shop confirms', {}, {}, true, ['EstadoSesion']],
    [
      'signs out a customer when the status is not a bare text',
      {},
      { EstadoSesion: { estado: 'A' } },
      false,
      ['EstadoSesion'],
    ],
    [
      'keeps a customer without a connection',
      {},
      { EstadoSesion: new Error('offline') },
      true,
      ['EstadoSesion'],
    ],
    [
      'keeps a customer while the shop is busy',
      {},
      { EstadoSesion: new RequestError(429, 'busy') },
      true,
      ['EstadoSesion'],
    ],
    [
      'signs out a customer whose session the shop refuses with a 401',
      {},
      { EstadoSesion: new RequestError(401, 'ended') },
      false,
      ['EstadoSesion'],
    ],
    [
      'asks no social network for the unknown login method "Google"',
      { $loginMethod: 'Google' },
      {},
      true,
      ['EstadoSesion'],
    ],
    ['signs out a customer whom Google no longer knows', { $loginMethod: 'google' }, {}, false, []],
    ['signs out a customer whom Facebook no longer knows', { $loginMethod: 'facebook' }, {}, false, []],
    ['signs out an Apple customer whose token is not on the phone', { $loginMethod: 'apple' }, {}, false, []],
    [
      'keeps an Apple customer whose token is the one that the shop has',
      apple,
      { ConsultaMaestra: { token_aid: 't1' } },
      true,
      ['ConsultaMaestra', 'EstadoSesion'],
    ],
    [
      'signs out an Apple customer who has since signed in elsewhere',
      apple,
      { ConsultaMaestra: { token_aid: 't2' } },
      false,
      ['ConsultaMaestra'],
    ],
    [
      'keeps an Apple customer whose record cannot be loaded',
      apple,
      { ConsultaMaestra: new RequestError(403, 'blocked') },
      true,
      ['ConsultaMaestra'],
    ],
    [
      'signs out an Apple customer whose token the shop does not have',
      apple,
      { ConsultaMaestra: { correo: '' } },
      false,
      ['ConsultaMaestra'],
    ],
  ])('%s', async (_, stored, replies, valid, resources) => {
    for (const [key, value] of Object.entries(stored)) await store.set(key, value);
    // Holds for each row, so the customer with the method "Google" can only stay if no network is
    // asked. With "google" the same answer signs the customer out.
    networks.isSignedIn.mockResolvedValue(false);
    for (const [resource, response] of Object.entries(replies)) shop.on(resource, response);
    session.setPrincipal({ userId: 5, token: 77 });
    expect(await firstValueFrom(login.checkIfTokenIsValid())).toBe(valid);
    expect(shop.addresses).toEqual(resources.map((resource) => `${resource}?id_usuario=5&token=77`));
  });

  it.each(['google', 'facebook'])('keeps a customer whom %s still knows', async (method) => {
    await store.set('$loginMethod', method);
    session.setPrincipal({ userId: 5, token: 77 });
    expect(await firstValueFrom(login.checkIfTokenIsValid())).toBe(true);
  });

  it.each(['EstadoSesion', 'ConsultaMaestra'])(
    'waits ten seconds for %s, and signs nobody out',
    async (late) => {
      for (const [key, value] of Object.entries(late === 'ConsultaMaestra' ? apple : {}))
        await store.set(key, value);
      // This response is not given at any time, so nothing but the time limit can end the wait.
      shop.on(late, lateResponse().response);
      session.setPrincipal({ userId: 5, token: 77 });
      vi.useFakeTimers();
      const valid = firstValueFrom(login.checkIfTokenIsValid());
      // Modules that load through `import()` need real time, which moving the fake clock does not
      // give them. Without this step, the clock could move before the code has reached its time
      // limit.
      await vi.dynamicImportSettled();
      await vi.advanceTimersByTimeAsync(10_000);
      expect(await valid).toBe(true);
    },
  );

  // False means here that there is no session to keep, not that a customer was signed out.
  it('needs no request for a guest', async () => {
    expect(await firstValueFrom(login.checkIfTokenIsValid())).toBe(false);
    expect(shop.addresses).toEqual([]);
  });
});

describe('a sign-out', () => {
  const principal = { userId: 5, token: 77 };

  // Runs after the outer `beforeEach`. `save` puts the principal into the store too, so that the
  // tests can see what a sign-out leaves there.
  beforeEach(async () => {
    session.setPrincipal(principal);
    await session.save();
    await store.set('$searchTermLog', ['tv']);
    await store.set('quobi-session-cache-addresses', ['home']);
  });

  it.each(['google', 'facebook', 'apple', 'email'])(
    'after a sign-in with %s forgets the customer',
    async (method) => {
      const manager = TestBed.inject(SessionManagerService);
      manager.setRedirectCallback(vi.fn());
      await store.set('$loginMethod', method);
      expect(await login.logout()).toBe(true);
      expect(shop.addresses).toEqual(['CerrarSesion?id_usuario=5&token=77']);
      expect(session.isAuthenticated()).toBe(false);
      expect(manager.getRedirectCallback()).toBeNull();
      expect(published).toEqual([{ name: event.AUTH_SESSSION_FINISHED, principal: null }]);
      // Only Google and Facebook have a session of their own to end; for Apple and e-mail no
      // network may be called.
      const social = method === 'google' || method === 'facebook';
      expect(networks.signOut.mock.calls).toEqual(social ? [[method]] : []);
      // Only Apple's login method is removed; the others stay in the store.
      expect(await store.get('$loginMethod')).toBe(method === 'apple' ? null : method);
      // The id stays and the token goes. The next sign-in can tell from this that the customer had
      // signed out, and `restore` finds nobody to bring back.
      expect(await store.get('$principal')).toMatchObject({ userId: 5, token: null });
      expect(await session.restore()).toBe(false);
      expect(await store.get('quobi-session-cache-addresses')).toBeNull();
      expect(await store.keys()).not.toContain('$searchTermLog');
    },
  );

  it('forgets the customer although the login method cannot be read', async () => {
    // Breaks each read of the store, so the sign-out has to get by without knowing which network
    // to tell.
    vi.spyOn(store, 'get').mockRejectedValue(new Error('broken'));
    expect(await login.logout()).toBe(true);
    expect(session.getPrincipal()).toBeNull();
    expect(published).toHaveLength(1);
  });

  // `EstadoSesion` still answers "A" here, so the session goes on at the shop and the phone must
  // not forget the customer.
  it.each([
    ['does not come', new Error('offline')],
    ['is an empty list', []],
    ['is empty', null],
  ])('changes nothing if the response %s', async (_, reply) => {
    shop.on('CerrarSesion', reply);
    expect(await login.logout()).toBe(false);
    expect(session.getPrincipal()).toBe(principal);
    expect(await store.get('quobi-session-cache-addresses')).toEqual(['home']);
    expect(published).toEqual([]);
  });

  it('is done when the shop refuses it because it has ended the session itself', async () => {
    // The same failed request as above, but now the shop reports the session as ended, so nothing
    // is left to sign out from.
    shop.on('CerrarSesion', new Error('refused')).on('EstadoSesion', 'I');
    expect(await login.logout()).toBe(true);
    expect(session.isAuthenticated()).toBe(false);
    expect(published).toHaveLength(1);
  });

  it('from a closed account is final even where the shop keeps its session', async () => {
    // The session state stays "A", with which a plain sign-out would change nothing. After a
    // closed account the phone forgets the customer all the same.
    shop.on('InactivarUsuario', [{ estado: 0 }]).on('CerrarSesion', new Error('refused'));
    await login.closeAccount();
    const credentials = 'id_usuario=5&token=77';
    expect(shop.addresses).toEqual([`InactivarUsuario?${credentials}`, `CerrarSesion?${credentials}`]);
    expect(await session.restore()).toBe(false);
  });
});

describe('an account', () => {
  // The status 0 stands for an answer that got lost, so the shop may have closed the account. With
  // the 401 it has answered and refused.
  const lost = new RequestError(0, 'offline');
  const refused = new RequestError(401, 'no such session');

  // Replies, session states and outcomes are used up one per attempt. In the second row, the first
  // attempt loses both answers and fails, and the second meets a 401 and the state "I". It counts
  // as closed, because the first may have reached the shop. In the last row no attempt was lost
  // before, so the same 401 and "I" prove nothing.
  it.each([
    ['is closed if the response is lost and its session has ended', [lost], ['I'], [true]],
    [
      'is closed if a second attempt is refused and its session has ended',
      [lost, refused],
      [lost, 'I'],
      [false, true],
    ],
    ['stays open if the response is lost and its session goes on', [lost], ['A'], [false]],
    [
      'stays open if the first attempt is refused because its session had ended before',
      [refused],
      ['I'],
      [false],
    ],
  ])('%s', async (_, answers, states, outcomes) => {
    session.setPrincipal({ userId: 5, token: 77 });
    shop.on('InactivarUsuario', ...answers).on('EstadoSesion', ...states);
    for (const isClosed of outcomes) {
      // `succeeds` turns the promise into true or false, so a failed attempt does not end the loop
      // and the next one can follow.
      expect(await succeeds(login.closeAccount())).toBe(isClosed);
      expect(session.isAuthenticated()).toBe(!isClosed);
    }
  });
});

describe('the name of an Apple account', () => {
  // Signs in with Apple as a new account and returns the name that the registration sent. The list
  // is empty for `ExisteCorreo` at each call, so even a repeated address is registered again.
  const signIn = async (email: string, givenName: string | null) => {
    const token = `x.${btoa(JSON.stringify({ email }))}.x`;
    networks.signIn.mockResolvedValue({ idToken: token, profile: { givenName, familyName: 'Rojas' } });
    shop.on('ExisteCorreo', []);
    await login.loginWithApple();
    // The last request is the sign-in, so the registration is the one before it. The match starts
    // after "nombre=" and takes in the first surname, as in "Ana&primerapellido=Rojas".
    return /nombre=(.*)&segundoapellido/.exec(shop.addresses.at(-2) ?? '')?.[1];
  };

  it('comes at the first sign-in only, and is kept for that account alone', async () => {
    // The second call has no given name and gets "Ana" from the first, although the address is now
    // written in lower case. The third has another address and a blank name: it gets nothing of
    // Ana's, and the surname "Rojas" is left out too.
    expect(await signIn('Ana@correo.test', 'Ana')).toBe('Ana&primerapellido=Rojas');
    expect(await signIn('ana@correo.test', null)).toBe('Ana&primerapellido=Rojas');
    expect(await signIn('luis@correo.test', ' ')).toBe('&primerapellido=');
  });
});
