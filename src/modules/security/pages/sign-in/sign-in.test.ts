import { TestBed } from '@angular/core/testing';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { LoginPage } from '@/modules/security/pages/login/login';
import { SignupPage } from '@/modules/security/pages/signup/signup';
import { LoginService } from '@/modules/security/providers/login-service';
import { signInScreens } from '@/modules/security/providers/sign-in-screens';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { FacebookAnalytics } from '@/platform/analytics/facebook-analytics';
import { Phone } from '@/platform/phone';
import { openScreen, settle, setUpApp, signIn } from '@/testing/app';
import { at } from '@/testing/at';
import { lateResponse } from '@/testing/shop';

type Variant = keyof typeof signInScreens;

const SECTIONS = RESTConfig.WS_LOBBY_SECTIONS;
const QUESTION = 'TraePreguntasSeguridadUsuario';
const OFFLINE = 'No tienes conexión de Internet.';
/** Of " Secreta12". */
const DIGEST = '2f8eede15f5ebf163aade1b28c615fe5';
const failed = new Error('failed');

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** Opens the screen with a valid form, against a shop that accepts it. */
async function open(variant: Variant, entries: Record<string, string> = {}, params: object = {}) {
  const log = vi.fn();
  const app = setUpApp(
    { provide: FacebookAnalytics, useValue: { log } },
    { provide: Phone, useValue: { isIOS: true } },
  );
  app.shop
    .on('ExisteCorreo', [])
    .on('Registro', [{ id_usuario: 5 }])
    .on('AutenticaUsuario', [{ id_usuario: 5, token: 77 }])
    .on(SECTIONS, [{ id_seccion: 1, tipo: 'DE_TODO_UN_POCO' }])
    .on(QUESTION, [{ id_pregunta: 1 }]);
  const isLogin = variant.startsWith('Login');
  const screen = await openScreen<unknown>(isLogin ? LoginPage : SignupPage, { variant, ...params });
  const valid: Record<string, string> = isLogin
    ? { 'Correo electrónico': '\u200eAna@\u200bCorreo.test ', Contraseña: ' Secreta12' }
    : {
        'Nombre *': 'Ana',
        '1er. Apellido *': 'Mora',
        'Correo electrónico *': 'Ana@Correo.test ',
        'Contraseña *': ' Secreta12',
        [variant === 'SignupFrontPage' ? 'Confirmar *' : 'Confirmar Contraseña *']: ' Secreta12',
      };
  await screen.fill({ ...valid, ...entries });

  const moves: unknown[] = [];
  app.navigation.popToRoot.mockImplementation(async () => void moves.push('back'));
  for (const move of [app.navigation.push, app.navigation.setRoot])
    move.mockImplementation(async (name) => moves.push(name) > 0);
  const submit = () => screen.press(isLogin ? 'Iniciar sesión' : 'Registrarme');
  const pressNetwork = async (name: string) => {
    screen.element.querySelector<HTMLElement>(`img[src*="social/${name}"]`)?.click();
    await settle();
  };
  return { ...app, screen, moves, submit, pressNetwork, log, session: TestBed.inject(SessionManagerService) };
}

describe('after a sign-in or sign-up', () => {
  const inApp = 'ChangeSecurityQuestionInAppPage';
  it.each<[Variant, 'a stored' | 'no stored', 'for a product' | 'without a product', string[]]>([
    ['LoginPage', 'a stored', 'for a product', ['HomeFlexPage']],
    ['LoginPage', 'no stored', 'without a product', ['ChangeSecurityQuestionPage']],
    ['LoginFrontPage', 'a stored', 'for a product', ['back']],
    ['LoginFrontPage', 'no stored', 'without a product', [inApp]],
    ['LoginInAppPage', 'a stored', 'for a product', ['back', 'product']],
    ['LoginInAppPage', 'no stored', 'for a product', [inApp]],
    ['SignupPage', 'no stored', 'for a product', ['ChangeSecurityQuestionPage']],
    ['SignupFrontPage', 'no stored', 'for a product', ['back', 'product']],
    ['SignupFrontPage', 'no stored', 'without a product', [inApp]],
    ['SignupInAppPage', 'no stored', 'for a product', ['back', 'product']],
  ])('%s with %s security question, opened %s, leads to %o', async (variant, question, opened, expected) => {
    const { shop, dialogs, moves, submit, session } = await open(variant);
    if (question === 'no stored') shop.on(QUESTION, [{ id_pregunta: '' }]);
    if (opened === 'for a product') session.setRedirectCallback(() => moves.push('product'));
    await submit();

    expect(moves).toEqual(expected);
    expect(!!session.getRedirectCallback()).toBe(opened === 'for a product' && !expected.includes('product'));
    expect(shop.sent('AutenticaUsuario')).toMatchObject([{ correo: 'ana@correo.test', password: DIGEST }]);
    expect(dialogs).toMatchObject({ toasts: [], indicators: 0 });
  });

  it('chooses HomeFlexPage if the shop has sections, else HomePage, also before it asks for a security question', async () => {
    const { shop, moves, submit, screen, session } = await open('LoginPage');
    shop.on(SECTIONS, []).on(QUESTION, failed);
    await screen.press('No tengo cuenta, solo quiero ENTRAR');
    shop.on(SECTIONS, [{ id_seccion: 1 }]);
    await submit();
    expect(moves).toEqual(['HomePage', 'ChangeSecurityQuestionPage']);
    expect(session.get(AppConfig.session.FLEX_HOME_ACTIVE)).toBe(true);
  });

  it('asks no question after a social sign-in', async () => {
    const { shop, moves, pressNetwork } = await open('LoginPage');
    shop.on(QUESTION, []);
    vi.spyOn(TestBed.inject(LoginService), 'loginWithGoogle').mockImplementation(async () => {
      signIn();
      return { existent: true };
    });
    await pressNetwork('google');
    expect(moves).toEqual(['HomeFlexPage']);
  });

  it.each<Variant>(['LoginPage', 'SignupPage'])(
    '%s opens the home at the second press if the sections could not be loaded at the first',
    async (variant) => {
      const { shop, dialogs, moves, submit } = await open(variant);
      shop.on(SECTIONS, failed, [{ id_seccion: 1 }]);
      await submit();
      expect(dialogs.toasts).toEqual([
        'Error al conectar con nuestros servicios. Intente nuevamente más tarde',
      ]);
      await submit();
      expect(moves).toEqual(['HomeFlexPage']);
      expect(shop.sent('AutenticaUsuario')).toHaveLength(1);
    },
  );

  it('signs out a customer whose home could not be loaded and who then enters without an account', async () => {
    const { shop, moves, submit, screen, session } = await open('LoginPage');
    shop.on(SECTIONS, failed, failed, [{ id_seccion: 1 }]).on('CerrarSesion', [{ estado: 0 }]);
    await submit();
    shop.on('AutenticaUsuario', [{ id_usuario: 6, token: 88 }]);
    await screen.fill({ 'Correo electrónico': 'luis@correo.test', Contraseña: 'Secreta34' });
    await submit();
    expect(session.getPrincipal()?.userId).toBe(6);

    await screen.press('No tengo cuenta, solo quiero ENTRAR');
    expect(moves).toEqual(['HomeFlexPage']);
    expect(session.isAuthenticated()).toBe(false);
  });

  it.each([
    [
      'goes on with the carousel if the sections cannot be loaded',
      { carousel: [], sections: failed, moved: true },
    ],
    [
      'goes on with the carousel while the sections still load',
      { carousel: [], sections: lateResponse().response, moved: true },
    ],
    [
      'goes on with the sections if the carousel cannot be loaded',
      { carousel: failed, sections: [{ id_seccion: 1 }], moved: true },
    ],
    [
      'shows a message if neither the carousel nor the sections can be loaded',
      { carousel: failed, sections: failed, moved: false },
    ],
  ])('LoginFrontPage %s', async (_, { carousel, sections, moved }) => {
    const { shop, dialogs, moves, submit } = await open('LoginFrontPage');
    shop.on(RESTConfig.WS_GENERAL_CARRUSEL, carousel).on(SECTIONS, sections);
    await submit();
    expect(moves).toEqual(moved ? ['back'] : []);
    expect(dialogs).toMatchObject({ toasts: moved ? [] : [expect.any(String)], indicators: 0 });
  });

  it('sends one request for two presses, and stays where the customer has gone meanwhile', async () => {
    const { shop, moves, submit, screen } = await open('LoginInAppPage');
    const late = lateResponse();
    shop.on('AutenticaUsuario', late.response);
    screen.element.querySelector('form')?.requestSubmit();
    await submit();
    screen.fixture.destroy();
    late.give([{ id_usuario: 5, token: 77 }]);
    await settle();
    expect(shop.sent('AutenticaUsuario')).toHaveLength(1);
    expect(moves).toEqual([]);
  });
});

describe('refusals', () => {
  it.each<[Variant, Record<string, string>, string]>([
    ['LoginPage', { Contraseña: '  ' }, 'Por favor ingrese los datos solicitados'],
    ['LoginPage', { 'Correo electrónico': 'ana@correo' }, 'Por favor ingresa tu correo de manera correcta'],
    ['SignupPage', { '1er. Apellido *': '' }, 'Por favor ingrese los datos solicitados'],
    [
      'SignupPage',
      { 'Contraseña *': 'secreta12' },
      'Tu contraseña debe tener entre 7 y 12 caracteres, mayúsculas, minúsculas y algún número',
    ],
    ['SignupPage', { 'Contraseña *': 'Secreta12' }, 'Las contraseñas ingresadas no coinciden'],
    ['SignupPage', { 'Confirmar Contraseña *': '' }, 'Las contraseñas ingresadas no coinciden'],
    ['SignupPage', { Identificación: '1234' }, 'La Cédula de Identidad debe estar compuesta por 9 dígitos'],
  ])('%s sends nothing with %j', async (variant, entries, toast) => {
    const { shop, dialogs, submit } = await open(variant, entries);
    await submit();
    expect(dialogs.toasts).toEqual([expect.stringContaining(toast)]);
    expect(shop.requests).toEqual([]);
  });

  it('marks every entry that a registration lacks, the confirmation among them', async () => {
    const { submit, screen } = await open('SignupFrontPage', { 'Nombre *': '', 'Confirmar *': '' });
    await submit();
    expect(screen.texts('.box.invalid label')).toEqual(['Nombre *', 'Confirmar *']);
  });

  it.each<[string, string, object, string]>([
    [
      'the look-up of the e-mail address fails',
      'ExisteCorreo',
      failed,
      'No hemos podido crear tu cuenta. ¿Puedes intentar nuevamente?',
    ],
    ['the registration is refused', 'Registro', [], 'No se puede crear la cuenta.'],
    ['the registration fails', 'Registro', failed, 'Problemas de conexion.'],
    [
      'the sign-in is refused',
      'AutenticaUsuario',
      [],
      'Tu usuario o contraseña no son válidos. Verifica los datos ingresados.',
    ],
    [
      'the sign-in fails',
      'AutenticaUsuario',
      failed,
      'No pudimos verificar tu informacion. Por favor intenta nuevamente.',
    ],
  ])('SignupFrontPage stays open with a message when %s', async (_, resource, reply, toast) => {
    const { shop, dialogs, moves, submit, screen } = await open('SignupFrontPage');
    shop.on(resource, reply);
    await submit();
    await submit();
    expect(dialogs).toMatchObject({ toasts: [toast, toast], indicators: 0 });
    expect(screen.field('Contraseña *').value).toBe(' Secreta12');
    expect(moves).toEqual([]);
  });

  it('a registration with a known e-mail address signs in only with the right password, as after a lost response', async () => {
    const { shop, dialogs, moves, submit } = await open('SignupFrontPage');
    shop
      .on('ExisteCorreo', [], [{ correo: 'ana@correo.test' }])
      .on('Registro', failed)
      .on('AutenticaUsuario', [], [{ id_usuario: 5, token: 77 }]);
    for (let press = 0; press < 3; press++) await submit();
    expect(dialogs.toasts).toEqual([
      'Problemas de conexion.',
      'Ya existe una cuenta con el correo especificado',
    ]);
    expect(shop.sent('Registro')).toHaveLength(1);
    expect(moves).toEqual(['back']);
  });

  it.each<[string, Variant, string | undefined, boolean, string]>([
    [
      'SignupFrontPage with the flag "hideRegisration"',
      'SignupFrontPage',
      'hideRegisration',
      false,
      'LoginInAppPage',
    ],
    ['SignupFrontPage', 'SignupFrontPage', undefined, true, 'pop'],
    ['SignupPage', 'SignupPage', undefined, true, 'pop'],
    ['SignupInAppPage', 'SignupInAppPage', undefined, true, 'LoginInAppPage'],
  ])(
    '%s leads a customer who already has an account to the sign-in',
    async (_, variant, flags, isLinked, to) => {
      const { shop, moves, navigation, submit, screen } = await open(variant, {}, { flags });
      navigation.pop.mockImplementation(async () => void moves.push('pop'));
      shop.on('ExisteCorreo', [{ correo: 'ana@correo.test' }]).on('AutenticaUsuario', []);
      const link = '¿Ya tienes una cuenta? INGRESA AQUÍ';
      expect(screen.texts('.sentence')).toEqual(isLinked ? [link] : []);
      await submit();
      await screen.press(link);
      expect(moves).toEqual([to]);
    },
  );

  const apple = 'El proceso con Apple no se pudo completar';
  it.each<[Variant, string, string]>([
    ['LoginPage', 'apple', OFFLINE],
    ['LoginFrontPage', 'google', OFFLINE],
    ['LoginFrontPage', 'apple', 'Its cause'],
    ['LoginInAppPage', 'facebook', 'No pudimos completar el proceso con Facebook'],
    ['SignupPage', 'apple', apple],
    ['SignupInAppPage', 'google', 'Its cause'],
  ])('%s with %s and no network: %s', async (variant, network, toast) => {
    const { dialogs, pressNetwork } = await open(variant);
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
    const login = TestBed.inject(LoginService);
    vi.spyOn(login, 'loginWithGoogle').mockRejectedValue(new Error('Its cause'));
    vi.spyOn(login, 'loginWithApple').mockRejectedValue(new Error('Its cause'));
    vi.spyOn(login, 'loginWithFacebook').mockResolvedValue(null);
    await pressNetwork(network);
    expect(dialogs.toasts).toEqual([toast]);
  });
});

it.each<Variant>(['LoginInAppPage', 'SignupInAppPage'])(
  '%s asks for no terms without a network',
  async (variant) => {
    const { shop, dialogs, screen } = await open(variant);
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
    await screen.press('Términos & Condiciones');
    expect(dialogs.toasts).toEqual([OFFLINE]);
    expect(shop.sent(RESTConfig.WS_TERMS_CONDITIONS)).toEqual([]);
  },
);

it('registers a residence card of sixteen digits whole', async () => {
  const number = '1558000123456789';
  const { shop, submit } = await open('SignupPage', {
    'TIPO DE ID.': 'CÉDULA DE RESIDENCIA',
    Identificación: number,
  });
  await submit();
  expect(shop.sent('Registro')).toMatchObject([{ tipo_identificacion: 'R', identificacion: number }]);
});

it('registers what was typed, with the type chosen before a visit to the terms', async () => {
  vi.useFakeTimers();
  const { shop, navigation, screen, submit, log } = await open('SignupPage', {
    'TIPO DE ID.': 'PASAPORTE',
    Identificación: 'ab12',
  });
  shop.on(QUESTION, []);
  await screen.leave();
  await screen.enter();
  expect(screen.field('Contraseña *').value).toBe('');
  await screen.fill({ 'Contraseña *': ' Secreta12' });
  await submit();
  await vi.advanceTimersByTimeAsync(1000);

  expect(
    Object.fromEntries(Object.entries(at(shop.sent('Registro'), 0)).filter(([, value]) => value)),
  ).toEqual({
    correo: 'ana@correo.test',
    password: DIGEST,
    nombre: 'ANA',
    primerapellido: 'MORA',
    genero: 'O',
    metodoacceso: 'email',
    pais: 'CR',
    modelo: 'Pixel',
    plataforma: 'android',
    moneda: 'CRC',
    huella: 'N',
    envianotificaciones: 'N',
    uuid: 'phone-1',
    tipo_identificacion: 'P',
    identificacion: 'AB12',
  });
  expect(navigation.setRoot).toHaveBeenCalledWith('ChangeSecurityQuestionPage', { enforce: true });
  expect(log.mock.calls).toMatchObject([
    ['fb_mobile_complete_registration', { fb_registration_method: 'Email' }],
  ]);
});
