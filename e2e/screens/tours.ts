/*
 * Holds a table of tours, from which `screens.test.ts` makes one test per tour: it runs `prepare`,
 * starts the app, then takes the steps in the order written, checking after each that the screen
 * named by the key is in front. A step begins where the one before it ended, so moving, removing
 * or inserting an entry can break those after it. Most steps come from small factories such as
 * `address`, `button` and `tab`, joined by `inTurn` where a screen needs several moves. The keys
 * of all tours together have to match the app's own list of screens, as another test compares the
 * two.
 */
import type { Page } from '@playwright/test';
import { front, press, pressBack, tap } from '../app';
import { addFinancedProduct, choose, pay, typeCard } from '../checkout';
import { expect, type Shop } from '../shop';
import { complete, identify, PAYERS } from '../transfers';
import type { RunningApp } from './running-app';

/** Opens the screen of that name, starting where the step before it has ended. */
type Step = (at: { page: Page; app: RunningApp; name: string }) => Promise<unknown>;

/**
 * Each tour becomes a test with a page of its own. Its steps may therefore rely on what earlier
 * steps of the same tour opened, chose or typed, but not on another tour.
 */
interface Tour {
  /** Runs before the app starts. Without it the visitor is a guest. */
  prepare?: (shop: Shop, page: Page) => Promise<void>;
  /**
   * The key is more than a label: it is handed to the step as `name`, and `app.shown` then waits
   * for a screen opened under exactly that name. A screen may stand in one tour only, since the
   * comparison with the app's list doesn't drop duplicates.
   */
  screens: Record<string, Step>;
}

const customer = (shop: Shop) => shop.signIn();

/**
 * Makes one step of several. All of them get the same `at`, so a `directly` or `likeAnAisle` among
 * them still reads the name of the screen that the whole sequence is to open. The result is itself
 * a step and can be nested, as `toPaymentOptions` is.
 */
const inTurn =
  (...steps: Step[]): Step =>
  async (at) => {
    // One after the other and not at once, because each step acts on what the previous one has
    // left in front. If one fails, the rest don't run.
    for (const step of steps) await step(at);
  };

const home: Step = ({ app }) => app.goHome();

/**
 * Goes home first, so that it works from wherever the last step ended and screens don't pile up
 * over a tour. This counts on `page-home-flex` being the root to which `home` returns.
 */
const address = (segment: string): Step =>
  inTurn(home, async ({ page }) => {
    // The function runs in the browser and can't see `segment`, hence the argument. Setting the
    // hash doesn't reload the page, so the running app and the `window.app` that `start` has set
    // up both survive.
    await page.evaluate((hash) => (location.hash = hash), `#/${segment}`);
    // Home stays visible until the new screen covers it. Without this wait, a following step in
    // the same `inTurn` could look for its button or field on the home screen.
    await expect(page.locator('page-home-flex')).toBeHidden();
  });

/**
 * `exact` counts for strings only, where it asks for the whole name in the same case; a pattern
 * such as `/^PRECIO/` decides for itself how much has to match. Where several buttons fit, the
 * first is taken.
 */
const button =
  (name: string | RegExp): Step =>
  ({ page }) =>
    tap(front(page).getByRole('button', { name, exact: true }).first());

/**
 * Takes no first match as `button` does, so the name should belong to a single tab of the screen
 * in front.
 */
const tab =
  (name: string): Step =>
  ({ page }) =>
    tap(front(page).getByRole('tab', { name, exact: true }));

const option =
  (name: string): Step =>
  ({ page }) =>
    choose(page, name);

/**
 * Without `exact`, a label would match any part of a longer one regardless of case, which matters
 * for one as short as 'DE'. `fill` replaces whatever the field held.
 */
const type =
  (label: string, text: string): Step =>
  ({ page }) =>
    front(page).getByLabel(label, { exact: true }).fill(text);

/**
 * Serves two screens running in the search tour: the front screen is looked up at each call, so
 * the first call taps a category and the second a row of the family screen which that tap opened.
 */
const firstRow: Step = ({ page }) => tap(front(page).locator('search-rows button').first());

/** Closes the modal, or else the screen in front. */
const back: Step = async ({ page }) => {
  // Modals and stacked screens are counted together, so the same step fits whichever of them the
  // back button closes.
  const open = page.locator('ion-modal, ion-nav > .ion-page');
  // Has to be read before the press. With two screens and a modal it is 3, and the step is done
  // once 2 are left.
  const count = await open.count();
  await pressBack(page);
  // Waits until the closed one has left the document. Otherwise the second `back` of a pair, as on
  // the way to `PaymentStep3Page`, could come while the first is still closing.
  await expect(open).toHaveCount(count - 1);
};

/** For a screen that nothing in the app opens, or only a failure that has a test of its own. */
const directly =
  (how: Parameters<RunningApp['open']>[0], params?: object): Step =>
  ({ app, name }) =>
    app.open(how, name, params);

/**
 * Needs the on-demand listing to have been opened earlier in the same tour: its parameters are
 * read from `window.app.opened`, which starts empty with each start of the app, and would
 * otherwise be undefined.
 */
const likeAnAisle: Step = inTurn(home, ({ app, name }) =>
  app.pushLike('ProductTabbedVornOnDemandListingPage', name),
);

/**
 * Starts on the screen where the delivery is chosen. In 'checkout step by step' it also replaces
 * the pickup at a post office that an earlier step had chosen there.
 */
const toPaymentOptions = inTurn(option('Entrega a domicilio'), button('Siguiente'));

/** Every screen of the app, each with its way there. The screens of a tour share one start of the app. */
export const tours: Record<string, Tour> = {
  start: {
    screens: {
      OnboardingPage: address('onboarding'),
      VersionCheckPage: directly('setRoot'),
      OfflinePage: directly('setRoot', { cause: 'C02' }),
      // Has to stay the last step of its tour, because from here on no request to the API gets an
      // answer. The button it presses is on the `OfflinePage` that the step before has opened.
      StartupPage: async ({ page }) => {
        // A handler that neither continues, fulfils nor aborts leaves the request pending, which
        // keeps the start-up screen in view for as long as the checks take.
        await page.route('**/API/**', () => undefined);
        await press(page, 'Reintentar');
      },
    },
  },

  home: {
    prepare: customer,
    screens: {
      HomeFlexPage: directly('setRoot'),
      HomeSuggestedPage: tab('De todo un poco'),
      HomePromosPage: tab('Promociones'),
      HomeSeasonalPage: tab('Temporadas'),
      HomeSectionPage: tab('Tecnología'),
      HomePromosTemplatePage: tab('Semana del hogar'),
      HomeCategoriesTemplatePage: tab('Moda y belleza'),
      HomeCategoriesPage: tab('Categorías'),
      HomeFavsPage: tab('Favoritos'),
    },
  },

  'aisles and the classic home': {
    screens: {
      HomeMiSuperPage: tab('Re Zivor'),
      ProductTabbedVornOnDemandListingPage: button('Despensa'),
      ProductTabbedVornListingPage: likeAnAisle,
      ProductTabbedListingPage: likeAnAisle,
      HomePage: directly('setRoot'),
      HomeOffersPage: tab('Promociones'),
    },
  },

  search: {
    prepare: customer,
    screens: {
      SearchCategoriesPage: address('search-categories'),
      SearchCategoriesFamilyPage: firstRow,
      SearchCategoriesSubFamilyPage: firstRow,
      SearchPage: address('search'),
      ProductListingPage: async ({ page }) => {
        await front(page).getByRole('searchbox').fill('celular');
        // Goes to whatever has the focus, which is the search box, since `fill` has focused it.
        await page.keyboard.press('Enter');
      },
      SearchFilterPage: button('Filtros'),
      ProductListingFilteredPage: inTurn(button(/^PRECIO/), button('Aplicar')),
      LiveSearchPage: inTurn(address('live-search'), async ({ page }) => {
        await front(page).getByRole('searchbox').fill('celular');
        // The results come from typing alone, without Enter. Waiting for a product means that the
        // checks see a filled screen, and that the next step finds the filter button.
        await expect(front(page).locator('app-product-tile').first()).toBeVisible();
      }),
      FilterModalPage: button(/^Ordenar y Filtrar/),
    },
  },

  product: {
    prepare: customer,
    screens: {
      ProductHistoryPage: address('product-history'),
      // The product opened here is the base for the three steps that follow. Those after the
      // viewer begin with `back`, which closes what the previous step had opened on top of it.
      ProductDetailPage: ({ page }) => tap(front(page).locator('app-product-tile .face').first()),
      // Only a picture already marked as loaded will do, so the tap waits for the gallery instead
      // of hitting an unfinished picture.
      ProductViewerPage: ({ page }) => tap(front(page).locator('product-gallery img.loaded').first()),
      ProductDetailInstallmentDetailPage: inTurn(back, ({ page }) =>
        tap(front(page).locator('product-installments button').first()),
      ),
      ProductDetailBannerModalPage: inTurn(back, button(/Más información/)),
      ReasonsToBuyModalPage: inTurn(
        back,
        home,
        // Only a distributor's product comes with its maker's content.
        ({ app }) => app.open('push', 'ProductDetailPage', { productCode: '0100028' }),
        button('Razones para comprarlo'),
      ),
      ProductDetailTechspecsPage: inTurn(back, button('Especificaciones técnicas')),
      ProductDetailStoryPage: inTurn(back, button('Más detalles del producto')),
    },
  },

  'sign-in and sign-up': {
    screens: {
      LoginPage: address('login'),
      LoginFrontPage: address('login-front'),
      LoginInAppPage: address('login-inapp'),
      SignupPage: address('signup'),
      SignupFrontPage: address('signup-front'),
      SignupInAppPage: address('signup-inapp'),
      SignupSocialCompletionPage: address('signup-social-completion'),
      SignupResultPage: address('signup-result'),
      SecurityQuestionsPage: address('security-questions'),
      SecurityQuestionAnswerPage: address('security-question-answer'),
      ForgotPasswordPage: address('forgot-password'),
      ForgotPasswordQuestionPage: inTurn(type('Correo electrónico', 'cliente@quobi.test'), button('Aceptar')),
      ChangePasswordPage: inTurn(type('Respuesta', 'Canela'), button('Validar')),
    },
  },

  profile: {
    prepare: customer,
    screens: {
      ProfilePage: address('profile'),
      EditProfilePage: address('edit-profile'),
      DayPickerPage: button(/CUMPLEAÑOS/),
      EditAvatarPage: inTurn(back, address('edit-avatar')),
      EditEmailPage: address('edit-email'),
      EditPasswordPage: address('edit-password'),
      ChangeSecurityQuestionPage: address('change-security-question'),
      ChangeSecurityQuestionInAppPage: address('change-security-question-inapp'),
      EditRegionPage: address('edit-region'),
      CloseAccountPage: address('close-account'),
      ProductCategorySetupPage: address('product-category-setup'),
    },
  },

  'addresses, payment options and wish lists': {
    prepare: customer,
    screens: {
      AddressBookPage: address('address-book'),
      EditAddressPage: button('Editar'),
      AddressFinderPage: button(/^Provincia/i),
      AddressBookSelectionPage: inTurn(back, address('address-book-selection')),
      PaymentOptionSelectionPage: address('payment-option-selection'),
      PaymentOptionPage: address('payment-option'),
      EditPaymentOptionPage: button('Editar'),
      WishlistPage: address('wishlist'),
      WishlistDetailPage: button(/productos más/),
      EditWishListPage: address('edit-wishlist'),
    },
  },

  'orders and reviews': {
    prepare: customer,
    screens: {
      OrdersPage: address('orders'),
      OrdersDateChooserPage: button('Filtrar'),
      OrderDetailPage: inTurn(back, button('Ver Pedido')),
      OrderInfoPage: tab('Detalle'),
      OrderTrackingPage: tab('Seguimiento'),
      ReviewOrderPage: address('review-order'),
      ReviewOrderDetailPage: button('Evaluar'),
      ReviewOrderNotesPage: button('Calificar'),
      ProductReviewsPage: inTurn(back, button('Ver calificaciones')),
      ProductsPurchasedPage: address('products-purchased'),
      ProductRatingPage: address('product-rating'),
    },
  },

  'checkout step by step': {
    prepare: customer,
    screens: {
      CartPage: address('cart'),
      PaymentStep1Page: button('Comprar'),
      PaymentStep2Page: button('Siguiente'),
      PaymentStep2SubsidiaryPage: inTurn(option('Retiro en sucursal de Correos'), button('Siguiente')),
      SubsidiaryFinderPage: button('Provincia (SELECCIONE)'),
      PaymentStep3Page: inTurn(back, back, toPaymentOptions),
      PaymentConfirmPage: inTurn(option('Sinpe Móvil'), button('Revisar')),
      // Leaves the order unfinished: the next step goes back to the confirmation and presses
      // 'Procesar' there.
      EditProfileFEPage: ({ page }) => tap(front(page).locator('app-invoice-receiver button')),
      PaymentSinpePage: inTurn(back, button('Procesar')),
      // This modal is not opened by a button alone: the payer has to be identified and the
      // transfer completed on the `PaymentSinpePage` of the step before.
      PaymentSinpeModalPage: async ({ page }) => {
        await identify(page, PAYERS.tooMuch);
        await complete(page);
      },
      PaymentResultPage: ({ page }) => press(page, 'ENTENDIDO'),
    },
  },

  installments: {
    // The first step opens the cart straight away, so the product has to be in it before the app
    // starts.
    prepare: async (shop, page) => {
      await shop.signIn();
      await addFinancedProduct(page, shop);
    },
    screens: {
      PaymentStep4InstallmentPage: inTurn(
        address('cart'),
        button('Comprar'),
        ({ page }) => expect(front(page).getByText('Predeterminada')).toBeVisible(),
        button('Siguiente'),
        toPaymentOptions,
        ({ page }) => expect(front(page).getByRole('radiogroup', { name: 'Medio de pago' })).toBeVisible(),
        directly('push'),
      ),
      PaymentStep4InstallmentCardPage: inTurn(option('Credix'), button('Continuar')),
      PaymentStep4InstallmentProductsPage: inTurn(
        ({ page }) => typeCard(page, '4417650000051111'),
        button('Revisar'),
        ({ page }) => expect(front(page).getByText('IDENTIFICACIÓN:')).toBeVisible(),
        directly('push'),
      ),
      PaymentResultErrorPage: directly('push', { message: 'La transacción fue rechazada por el banco.' }),
      PaymentIframePage: directly('push', { redirectData: '<h1>Confirme la compra con su banco</h1>' }),
    },
  },

  'checkout on one screen': {
    // The account decides which checkout appears. For this one 'Comprar' in the cart opens
    // `FastCheckoutModalPage`, while for the default customer the same button leads to
    // `PaymentStep1Page`.
    prepare: (shop) => shop.signIn('rapida@quobi.test', 'Rapida12'),
    screens: {
      FastCheckoutModalPage: inTurn(address('cart'), button('Comprar')),
      // The message screen is reached through a payment that fails, so the route has to be in
      // place before `pay`. It stays for the rest of the tour, in which nothing else is paid.
      PaymentMessagePage: async ({ page }) => {
        await page.route('**/tokenPayment', (route) => route.fulfill({ status: 500 }));
        await pay(page);
      },
      MyCustomPopoverPage: inTurn(
        ({ page }) => press(page.locator('ion-modal'), 'Cerrar'),
        directly('openModal', {
          lista: [
            { deliveryDateLabel: 'Miércoles 30 de Diciembre', amount: 2500, currencySymbol: '₡' },
            { deliveryDateLabel: 'Jueves 31 de Diciembre', amount: 0 },
          ],
        }),
      ),
      EditProfileIdentificationPage: inTurn(back, directly('openModal')),
    },
  },

  'gift cards and rewards': {
    prepare: customer,
    screens: {
      RefFriendPage: address('ref-friend'),
      InviteFriendPage: address('invite-friend'),
      DailyBonusPage: address('daily-bonus'),
      RewardRedeemPage: address('reward-redeem'),
      RewardPage: address('reward'),
      RewardDashboardPage: tab('MIS PUNTOS'),
      RewardInfoPage: tab('Información'),
      GiftCardPage: address('giftcard'),
      GiftCardConfirmPage: inTurn(
        type('PARA', 'luis@correo.test'),
        type('DE', 'Mariana'),
        option('₡10,000'),
        button('VISTA PREVIA'),
      ),
      GiftCardCheckoutPage: button('Continuar'),
      // Reuses the parameters that the app gave to the checkout one step earlier, so it has to
      // come after that step.
      GiftcardSinpePage: ({ app, name }) => app.pushLike('GiftCardCheckoutPage', name),
    },
  },

  notifications: {
    prepare: customer,
    screens: {
      NotificationCenterPage: address('notification-center'),
      NotificationGeneralPage: tab('NOTICIAS'),
      NotificationDealsPage: tab('NOVEDADES Y PROMOS'),
      NotificationOrdersPage: tab('PEDIDOS'),
      NotificationSetupPage: address('notifications-setup'),
      NotificationRewardsPage: address('notifications-rewards'),
      NotificationDeailsDetailPage: directly('push', {
        notification: {
          read: 'N',
          message: 'Solo por hoy: café en oferta',
          details: [{ productCode: '1', description: 'Café molido, 500 g', price: 3500, realPrice: 4200 }],
        },
      }),
    },
  },

  support: {
    prepare: customer,
    screens: {
      ContactPage: address('contact'),
      SettingsPage: address('settings'),
      // Makes the questions fail to load, then opens the log that recorded it. The failure is
      // limited to one request, because `FAQsPage` is visited later in this tour and the checks
      // reject a screen that shows 'Presiona para reintentar'.
      LogPage: async (at) => {
        // The log is empty until something fails.
        await at.page.route('**/API/ConsultaPregFrec?*', (route) => route.fulfill({ status: 500 }), {
          times: 1,
        });
        await address('faqs')(at);
        // The message proves that the failure has reached the app. Opening the log any sooner
        // might find it still empty.
        await expect(at.page.getByText('Presiona para reintentar.')).toBeVisible();
        await address('log')(at);
      },
      Chat: address('chat'),
      FAQsPage: address('faqs'),
      TopicsPage: address('topics'),
      RefundPage: address('refund'),
      RefundListPage: address('refund-list'),
      RefundPoliciesPage: address('refund-policies'),
      InformationPage: button('Reembolsos'),
      RefundWizardPage: address('refund-wizard'),
      RefundWizardReasonPage: button('Devolver'),
      RefundWizardPicturePage: inTurn(option('El producto no funciona'), button('Siguiente')),
      RefundWizardResultPage: inTurn(type('Comentarios', 'No enciende'), button('Enviar'), ({ page }) =>
        press(page.locator('ion-alert'), 'Aceptar'),
      ),
    },
  },
};
