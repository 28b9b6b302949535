/**
 * Every outside address, account and key of the app. Here they lead to the local shop, which answers under the address
 * that the app itself came from. A real shop's belong into `settings.real.ts`.
 */
const shop = globalThis.location?.origin ?? 'http://localhost';
const { protocol, port } = new URL(shop);
/** Browsers take every name under "localhost" for this machine, and each for an origin of its own. */
const siteOf = (name: string) => `${protocol}//${name}.localhost${port && `:${port}`}`;

export const settings = {
  /** The shop's REST API, and the second base that serves a few resources. */
  endpoint: `${shop}/API`,
  velmoraEndpoint: `${shop}/velmora/API`,

  /** The web site of the shop. It serves the search and card payments with 3-D Secure; invitation links open it. */
  shopWebBase: `${shop}/web`,
  /** Where the search's word list is published. */
  catalogueWebBase: `${shop}/web`,
  /** Among others, charges by the lenders, and the distributors' stock and orders. */
  corporateServicesBase: `${shop}/corporate`,
  /** The makers' texts about their products. */
  contentServiceBase: `${shop}/content`,
  /** The card gateway. The first address opens a payment. The second takes the encrypted card. */
  gatewayOrderBase: `${shop}/gateway/order`,
  gatewayCheckoutBase: `${shop}/gateway/checkout`,
  /** SINPE Móvil: the transfers that a customer has made. */
  integrationServiceBase: `${shop}/integration`,
  /** A second way to return charges by the lender Credix. The app has no caller for it yet. */
  lenderServiceBase: `${shop}/lender`,

  /** The shop's account at the product-content service. */
  contentServiceUser: 'quobi',
  /** The script that displays that service's story pages. */
  storyScript: `${shop}/content/presentation.js`,
  /** Where the products' videos are played, and where their stills are. */
  videoPageBase: `${shop}/content/videos`,
  videoStillBase: `${shop}/pictures/videos`,
  /** The animated picture beside the price of a promotion. */
  promotionBadge: `${shop}/pictures/rararuzararodururari/Rot-zoom-35x35.gif`,
  /** The shape of the home's banners: width by height. One of another shape shows whole. */
  bannerShape: 2.4,

  /** Window messages count only from these two: the 3-D Secure provider's pages, and the gateway's. */
  threeDSecureOrigin: siteOf('secure'),
  gatewayCheckoutOrigin: siteOf('gateway'),

  /** The realtime server's address: "https" stands for a connection over TLS. */
  realtimeBase: shop,
  realtimeAppKey: 'localrealtimekey0000',

  googleWebClientId: '',
  googleIosClientId: '',
  facebookAppId: '',
  facebookClientToken: '',
  /** Where Facebook keeps the pictures of its accounts. */
  facebookGraphBase: `${shop}/pictures/facebook`,
  /** The account at the older tracker. Empty: only GA4 gets reports. */
  googleAnalyticsId: '',
  ga4MeasurementId: '',
  /** The address of the tag library's host. The library sends the reports. Empty: it is not loaded. */
  ga4TagUrl: '',
  /** The card gateway's library that fingerprints the paying device. */
  fraudCheckUrl: `${shop}/gateway/device-data.js`,
  /** The digest of that library, as browsers check it: "sha384-...". */
  fraudCheckIntegrity: '',

  /** The paths of Firebase's "google-services.json" and "GoogleService-Info.plist". Empty: no notifications. */
  pushAndroidFile: '',
  pushIosFile: '',

  /** The name under the app's icon. */
  appName: 'Quobi',
  androidPackageId: 'cr.quobi.app',
  iosBundleId: 'cr.quobi.app',
  iosStoreId: '0000000000',
  playStoreUrl: 'https://play.google.com',
  appStoreUrl: 'https://apps.apple.com',
  appGalleryPage: 'https://appgallery.huawei.com/app/C000000000',

  whatsAppBase: 'https://api.whatsapp.com',
  facebookBase: 'https://www.facebook.com',

  callCenterPhone: '(506) 2222-0000',
  /** Both in international form. */
  helpPhone: '+50622220000',
  whatsAppPhone: '+50688880000',
  customerServiceEmail: 'servicioalcliente@quobi.test',
};
