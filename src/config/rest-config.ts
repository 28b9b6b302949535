import { settings } from './settings';

const SEARCH_ENGINE = `${settings.shopWebBase}/api/search/v1`;

/**
 * All that the app asks for: resources of the shop's REST API by name, and the addresses of the services outside it.
 * A test of the local shop fails for an entry that it does not answer.
 */
export const RESTConfig = {
  ENDPOINT: settings.endpoint,
  VELMORA_ENDPOINT: settings.velmoraEndpoint,

  // Accounts, sign-in and device
  WS_SECURITY_REGISTRATION: 'Registro',
  WS_SECURITY_AUTH: 'AutenticaUsuario',
  WS_SECURITY_AUTH_SOCIAL_NETWORK: 'AutenticaUsuarioRS',
  WS_SECURITY_AUTH_APPLE_NETWORK: 'AutenticaUsuarioAID',
  WS_SECURITY_EXIST_ACCOUNT: 'ExisteCorreo',
  WS_SECURITY_GET_USER: 'ConsultaMaestra',
  WS_SECURITY_MODIFY_USER: 'ModificarUsuario',
  WS_SECURITY_MODIFY_USER_IMAGE: 'ModificaImagen',
  WS_SECURITY_USER_INACTIVATION: 'InactivarUsuario',
  WS_SECURITY_CHANGE_USER_PASSWORD: 'CambiarPassword',
  WS_SECURITY_CHANGE_USER_PASSWORD_EMAIL: 'EnviaCorreoRC',
  WS_CLOSE_SESSION_USER: 'CerrarSesion',
  WS_SESSION_STATUS: 'EstadoSesion',
  WS_USER_NAVIGATION: 'NavegacionUsuario',
  WS_SEARCH_ID: 'ConsultaNombreXID',
  WS_REGISTER_IMEI: 'RegistraIMEI',
  WS_QUERY_IMEI: 'ConsultaIMEI',

  // Security questions
  WS_SECURITY_QUESTIONS: 'TraePreguntasSeguridad',
  WS_USER_SECURITY_QUESTIONS: 'TraePreguntasSeguridadUsuario',
  WS_USER_SECURITY_ADD_QUESTION: 'AgregarPregSeguridad',
  WS_USER_SECURITY_MODIFY_QUESTION: 'ActualizarPregSeguridad',
  WS_DELETE_SECURITY_USER_QUESTION: 'EliminarPregSeguridad',

  // Delivery addresses
  WS_GET_ADDRESS_USER: 'ConsultaDireccionEnvio',
  WS_ADD_ADDRESS_USER: 'AgregarDireccion',
  WS_MODIFY_ADDRESS_USER: 'ModificarDireccion',
  WS_DELETE_ADDRESS_USER: 'EliminarDireccion',

  // Saved payment options
  WS_CARDS: 'ConsultaTarjeta',
  WS_ADD_CARDS: 'AgregarTarjetaV2',
  WS_MODIFY_CARDS: 'ModificarTarjeta',
  WS_REMOVE_CARDS: 'EliminarTarjeta',
  WS_VALIDATE_CARDS: 'ValidaTarjeta',
  WS_SET_DEFAULT_CARD: 'cambiaPagoPredet_quobi',

  // Categories, families and interests
  WS_PRODUCT_CATEGORIES: 'Categorias',
  WS_PRODUCT_USER_CATEGORIES: 'CategoriasPreferidas',
  WS_PRODUCT_USER_ADD_CATEGORY: 'AgregarCategoria',
  WS_PRODUCT_USER_REMOVE_CATEGORY: 'EliminarCategoria',
  WS_SEARCH_FAMILIES: 'Familias',
  WS_SEARCH_SUBFAMILIES: 'SubFamilias',
  WS_CONSULT_GROUPS: 'CriteriosAgrupa',

  // Product records, attributes, media, recommendations and saved products
  WS_CONSULT_ARTICLES: 'ConsultaArticuloswebv2',
  WS_CONSULT_ATTRIBUTES: 'ConsultaAtributos',
  WS_PRODUCT_ATTRIBUTES: 'ConsultaDetalleAtributos',
  WS_PRODUCT_ATTRIBUTES_INFO: 'ConsultaDetalleAtributosInfo',
  WS_PRODUCT_IMAGES: 'ConsultaIVG',
  WS_RELATED_PRODUCTS: 'ConsultaRelacionados',
  WS_SIMILAR_PRODUCTS: 'ConsultaSimilares',
  WS_ADD_RECOMMENDATION: 'AgregaRecomendacion',
  WS_CONSULT_RECOMMENDATION: 'ConsultaRecomendacion',
  WS_CONSULT_DET_ART_BANNER: 'DetArtBanner',
  WS_REGISTER_PRODUCT_WITHOUT_AVAILABLE: 'AgregaNoDisponibles',
  WS_USER_VIEWED_PRODUCTS: 'HistoricoBusqueda',
  WS_ADD_PRODUCTS_SAVED: 'AgregaGuardados',
  WS_DELETE_PRODUCTS_SAVED: 'EliminaGuardados',
  WS_CONSULT_PRODUCTS_SAVED: 'ConsultaGuardados',
  WS_CART_BANNER: 'traecart_banner_quobi',

  // Search
  WS_LOOK_PRODUCTS: 'BusquedaArts',
  WS_LOOK_PRODUCTS_NEW_V2: 'LupaArtsV2',
  WS_LOOK_SIMILAR_PRODUCTS: 'BusquedaArtsSimilares',
  WS_LOOK_PRODUCTS_FILTERS: 'ConsultaAtributosXBusqueda',
  WS_LOOK_PRODUCTS_FILTERS_VALUES: 'ConsultaValoresXAtributoBusq',
  WS_LOOK_PRODUCTS_BY_FILTER: 'ConsultaArtsXAtribBusqueda',
  WS_SEARCH_HISTORY_ADD: 'NavDescUsuario',
  WS_SEARCH_HISTORY_QUERY: 'HistoricoBusqDesc',
  WS_SEARCH_BY_FAMILY: 'ConsultaArtsXCF',
  WS_SEARCH_BY_FAMILY_OR_CATEGORY: 'ConsultaArtsXCFS',
  WS_SEARCH_WORDS: `${settings.catalogueWebBase}/util/palabras-buscador-quobi/files/datos.txt`,
  WS_ENGINE_SEARCH: `${SEARCH_ENGINE}/search`,
  WS_ENGINE_RECOMMENDATIONS: `${SEARCH_ENGINE}/recommendations`,
  WS_ENGINE_VIEW: `${SEARCH_ENGINE}/view`,
  WS_ENGINE_CLICK: `${SEARCH_ENGINE}/click`,
  WS_ENGINE_CONVERSION: `${SEARCH_ENGINE}/conversion`,
  WS_ENGINE_DECREASE_STOCK: `${SEARCH_ENGINE}/decrease-stock`,
  WS_ENGINE_RESTORE_STOCK: `${settings.corporateServicesBase}/pirel/order/v1/updateStockAlgProductsByIdOrder`,

  // Home listings, carousels, banners and seasons
  WS_LOBBY_SUGGESTED_PRODUCTS: 'ConsultaDeTodoUnPoco',
  WS_LOBBY_SUGGESTED_MY_INTEREST_PRODUCTS: 'ConsultaDeTodoUnPocoMI',
  WS_LOBBY_FAVORITED_PRODUCTS: 'ConsultaFavoritos',
  WS_LOBBY_PROMO_PRODUCTS: 'ConsultaPromociones',
  WS_LOBBY_PROMO_PRODUCTS_INI: 'ConsultaPromocionesIni',
  WS_LOBBY_PRODUCTS_BY_CATEGORY: 'ConsultaArtsXCategoria',
  WS_LOBBY_PRODUCTS_BY_CATEGORY_INI: 'ConsultaArtsXCategoriaIni',
  WS_LOBBY_SEASONS: 'ConsultaTemporadas',
  WS_CONSULT_SEASON_PRODUCTS: 'ConsultaArtsXTemporada',
  WS_LOBBY_MAIN_CARRUSEL: 'CarruselPrincipalDeTodoUnPoco',
  WS_LOBBY_FEATURED_CARRUSEL: 'CarruselDestacadosDeTodoUnPoco',
  WS_LOBBY_NEW_PRODUCTS_CARRUSEL: 'CarruselNuevosDeTodoUnPoco',
  WS_GENERAL_CARRUSEL: 'CARRUSELPRINCIPAL',
  WS_BANNER_LIST_PRODUCTS: 'ConsultaListaArtsBanner',
  WS_BANNER_BRAND_PRODUCTS: 'ConsultaMarcaArtsBanner',
  WS_BANNER_PROVIDER_PRODUCTS: 'ConsultaProvArtsBanner',

  // Promotion sections and aisles
  WS_PROMO_TITLE_LIST: 'ConsultaTipoPromociones',
  WS_PROMO_SECTION_TYPE_LIST: 'ConsultaTipoSeccion',
  WS_LOBBY_PROMO_PRODUCTS_SECTION_TYPE: 'ConsultaArtsSecTipo',
  WS_LOBBY_PROMO_GROUPS: 'ConsultaPasillosSeccion',
  WS_LOBBY_PROMO_IMAGES_BY_GROUP: 'ConsultaImagXPasilloSeccion',
  WS_LOBBY_PROMO_SECTIONS_BY_HALLWAY: 'ConsultaSeccionPasillo',
  WS_LOBBY_PROMO_PRODUCTS_BY_SECTION: 'ConsultaArtsXPasSeccion',

  // Home sections and aisles
  WS_LOBBY_SECTIONS: 'ConsultaSecciones',
  WS_LOBBY_SECTIONS_DETAIL: 'ConsultaArtsXSec',
  WS_LOBBY_SECTION_GROUPS: 'GrupoSeccion',
  WS_LOBBY_SECTIONS_BY_GROUP: 'ConsultaSecXGrupo',
  WS_LOBBY_FEATURED_PRODUCTS_BY_GROUP: 'ConsultaArtsXGrupoSecPag',
  WS_LOBBY_FEATURED_PRODUCTS_SECTION: 'ConsultaArtsXGrupoSecIni',
  WS_LOBBY_MISUPER_GROUPS: 'ConsultaPasillos',
  WS_LOBBY_MISUPER_GROUPS_IMAGES: 'ConsultaImagenesXPasillo',
  WS_LOBBY_MISUPER_GROUPS_SECTIONS: 'ConsultaSecXPasillo',
  WS_LOBBY_MISUPER_GROUPS_PRODUCTS: 'ConsultaArtsXSecXPas',
  WS_LOBBY_MISUPER_VORN_PRODUCTS: 'ConsultaArtsXPasilloPag',
  WS_LOBBY_CATEGORY_VORN_PRODUCTS: 'ConsultaArtsXCFPag',
  WS_LOBBY_MISUPER_VORN_SECTION_LIST_PRODUCTS: 'ConsultaArtsXSeccionPag',
  WS_LOBBY_OFFERS_GROUPS: 'ConsultaPasillosPromo',
  WS_LOBBY_OFFERS_GROUPS_IMAGES: 'ConsultaImagXPasilloPromo',
  WS_LOBBY_OFFERS_GROUPS_PRODUCTS: 'ConsultaArtsXPasPromo',

  // Wish lists
  WS_ADD_LIST_USER: 'AgregarListaDeseos',
  WS_MODIFY_LIST_USER: 'ActualizaListaDeseos',
  WS_DELETE_LIST_USER: 'EliminarListaDeseos',
  WS_ADD_PRODUCT_LIST_USER: 'AgregarArtsListaDeseos',
  WS_DELETE_PRODUCT_LIST_USER: 'EliminaArtsListaDeseos',
  WS_CONSULT_LIST_USER: 'ConsultaListaDeseos',
  WS_CONSULT_PRODUCT_LIST_USER: 'ConsultaArtsXListaDeseos',

  // Purchase orders, order lines, reservations and purchase log
  WS_CONSULT_PURCHASE_ORDER: 'ConsultaOC',
  WS_ADD_PURCHASE_ORDER: 'AgregaOC',
  WS_MODIFY_PURCHASE_ORDER: 'ModificarOC',
  WS_DELETE_PURCHASE_ORDER: 'EliminaOC',
  WS_CONSULT_PRODUCT_PURCHASE_ORDER: 'ConsultaDetOC',
  WS_ADD_PRODUCT_PURCHASE_ORDER: 'AgregaDetOC',
  WS_MODIFY_PRODUCT_PURCHASE_ORDER: 'ModificaDetOC',
  WS_DELETE_PRODUCT_PURCHASE_ORDER: 'EliminaDetOC',
  WS_VALIDATE_PURCHASE_ORDER: 'ValidaOC',
  WS_ACTIVE_PURCHASE_ORDER: 'ActivaOC',
  WS_APPLY_ORDER_COUPON: 'APLICACUPON',
  WS_ORDER_PAYMENT_INFO: 'OCPago',
  WS_LOCK_PRODUCT_DETAIL: 'ReservaArticulo',
  WS_RELEASE_PRODUCT_DETAIL: 'LiberaArticulo',
  WS_ADD_PURCHASE_LOG: 'RegistraErrorBitacora',
  WS_CONSULT_FAST_CHECKOUT_STATE: 'estadoFastChkoutQuobi',

  // Delivery, tracking and post-office branches
  WS_CONSULT_FREIGHT: 'ConsultaFletesV3',
  WS_CONSULT_DEFAULT_FREIGHT: 'TraeTipoEntUsr',
  WS_SAVE_DEFAULT_FREIGHT: 'CambiaTipoEntUsr',
  WS_TRACING_PURCHASE_ORDER: 'SeguimientoOC',
  WS_TRACING_PURCHASE_ORDER_VIA_CCR: 'TrazabilidadPedidos',
  WS_SUBSIDIARY_PROVINCES: 'ConsultaProvinciasCCR',
  WS_SUBSIDIARY_CANTONS: 'ConsultaCantonesCCR',
  WS_SUBSIDIARY_LIST: 'ConsultaSucursalesCCR',

  // Card gateway and 3-D Secure
  WS_GREENPAY_CONFIG: 'InfoGP',
  WS_GREENPAY_TOKENIZE_ORDER: `${settings.gatewayOrderBase}/tokenize`,
  WS_GREENPAY_TOKENIZE_CARD: `${settings.gatewayCheckoutBase}/tokenize`,
  WS_GREENPAY_CHECKOUT_ORDER: settings.gatewayOrderBase,
  WS_GREENPAY_CHECKOUT_CARD_KOUNT: `${settings.gatewayCheckoutBase}/kount`,
  WS_GREENPAY_SETUP_3DS: `${settings.shopWebBase}/api/gp/3ds/setup`,
  WS_GREENPAY_ENROLLMENT_3DS: `${settings.shopWebBase}/api/gp/3ds/enrollment`,
  WS_GREENPAY_VALIDATE_3DS: `${settings.shopWebBase}/api/gp/3ds/validate`,
  WS_GREENPAY_TOKENIZE_CARD_3DS: `${settings.shopWebBase}/api/gp/3ds/tokenize`,
  WS_GREENPAY_TOKEN_PAYMENT_3DS: `${settings.shopWebBase}/api/gp/3ds/tokenPayment`,
  WS_GREENPAY_REVERT_TRANSACTION_3DS: `${settings.shopWebBase}/api/gp/3ds/revert`,
  WS_GREENPAY_CREATE_ORDER_3DS: `${settings.corporateServicesBase}/pirel/greenpay/v2/createOrder`,

  // Installment payments with partner lenders
  WS_INSTALLMENT_METHODS: 'ConsultaCuotas',
  WS_INSTALLMENT_PLANS: 'ConsultaCuotasDetXArt',
  WS_INSTALLMENT_LOG: 'AgregarBitacoraCredix',
  WS_INSTALLMENT_PAY_CREDIX: `${settings.corporateServicesBase}/pirel/credix/v1/processOrder`,
  WS_INSTALLMENT_CANCEL_CREDIX: `${settings.corporateServicesBase}/pirel/credix/v1/deleteOrder`,
  WS_INSTALLMENT_CANCEL_CREDIX_NO_ID: `${settings.lenderServiceBase}/transaction/reversetransaction`,
  WS_INSTALLMENT_PAY_BAC_SALE: `${settings.corporateServicesBase}/pirel/payments/bac/v1/sale`,
  WS_INSTALLMENT_PAY_BAC_VOID: `${settings.corporateServicesBase}/pirel/payments/bac/v1/void`,
  WS_INSTALLMENT_PAY_BN: `${settings.corporateServicesBase}/pirel/greenpay/v1/checkoutPlease`,
  WS_INSTALLMENT_PAY_BN_VOID: `${settings.corporateServicesBase}/pirel/greenpay/v1/voidPlease`,

  // SINPE Móvil
  WS_SINPE_GET_INFO: 'InfoSinpe',
  WS_SINPE_GET_PHONE_NUMBER: 'TelSinpe',
  WS_SINPE_GET_STATUS: 'EstadoSinpeQuobi',
  WS_SINPE_SAVE_TRANSACTION: 'AplicaSinpeQuobi',
  WS_SINPE_SAVE_TRANSACTION_LOG: 'BitSinpe_Quobi',
  WS_SINPE_GET_TOKEN: `${settings.integrationServiceBase}/api/Integracion/ObtenerToken`,
  WS_SINPE_CONSULTA_PAGO: `${settings.integrationServiceBase}/api/Pago/ConsultaPago`,
  WS_SINPE_VINCULAR_PAGO: `${settings.integrationServiceBase}/api/Pago/VincularPago`,

  // Distributor stock and orders, product content and images, back-end health
  WS_GET_STATUS_DB: `${settings.corporateServicesBase}/pirel/global/v1/health/oracle`,
  WS_CONSULT_EXTERNAL_ARTICLES: `${settings.corporateServicesBase}/pirel/global/v1/getProductData`,
  WS_CONSULT_ARTICLES_BUNDLE_EXTERNAL: `${settings.corporateServicesBase}/pirel/global/v1/getOCStock`,
  WS_PLACE_ORDER_EXTERNAL: `${settings.corporateServicesBase}/pirel/global/v1/placeOrder`,
  WS_CONSULT_ARTICLES_ICECAT: `${settings.contentServiceBase}/api`,
  WS_GET_PRODUCT_IMAGES: `${settings.corporateServicesBase}/pirel/product/v1/getImagesProductsQuobi`,

  // Gift cards, points, coupons and referrals
  WS_USER_GIFT_CARDS: 'ConsultaTarjetasRegalo',
  WS_SEND_GIFT_CARD: 'EnviarTarjetaRegalo',
  WS_GIFT_CARD_TYPE: 'ConsultaMontoTR',
  WS_GIFT_CARD: 'ConsultaTipoTR',
  WS_ADD_GIFT_CARD: 'AgregaTR',
  WS_INVITE_FRIEND: 'InvitarAmigo',
  WS_CONSULT_ACTIVATION_PROMOTIONS: 'ConsultaActPromociones',
  WS_CONSULT_POINTS_ACCUMULATED: 'ConsultaPuntos',
  WS_CONSULT_DISCOUNT_COUPONS: 'ConsultaCupones',
  WS_CODIGO_RA: 'ConsultaCodigoRA',
  WS_MONTO_RA: 'ConsultaMontoRA',
  WS_CUPONES_RA: 'ConsultaCuponesRA',
  WS_UPDATE_CUPON_RA: 'ActualizaCodIA',
  WS_TYC: 'ConsultaTyC_IA',

  // Notifications and offers
  WS_CHECK_NOTIFICATION: 'ConsultaNotificaciones',
  WS_MARK_NOTIFICATION_AS_READ: 'MarcaLeidaNotif',
  WS_CONSULT_NOTIFICATION_OFFERS: 'ConsultaNotificacionesOfertas',
  WS_MARK_NOTIFICATION_OFFER: 'MarcaLeidaOferta',
  WS_CONSULT_NOTIFICATION_POINTS: 'ConsultaNotificacionesPG',
  WS_CONSULT_NOTIFICATION_ORDERS: 'ConsultaNotificacionesOC',
  WS_CONSULT_CONFIGURATION: 'ConsultaConfNotif',
  WS_CONSULT_CONFIGURATION_TYPE: 'ConsultaTipoNotificaciones',
  WS_MODIFY_NOTIFICATION_SETTINGS: 'ModificaConfNotif',
  WS_CONSULT_OFFERS: 'Ofertas',
  WS_OFFER_PRODUCTS: 'ArtsXOferta',

  // Support, chat, terms and refunds
  WS_QUERY_TOPICS: 'ConsultaTopicos',
  WS_QUERY_TOPICS_DETAIL: 'ConsultaInfTopicos',
  WS_FAQs: 'ConsultaPregFrec',
  WS_FAQs_DETAIL: 'ConsultaInfPregFrec',
  WS_CHAT_MESSAGE: 'EnviarMensaje',
  WS_RECEIVE_MESSAGE: 'RecibirMensaje',
  WS_TERMS_CONDITIONS: 'ConsultaTerminosCondiciones',
  WS_REFUND_SUBJECT: 'ConsultaTemasDev',
  WS_REFUND_SUBJECT_DETAIL: 'ConsultaDetTemasDev',
  WS_REFUND_REASONS: 'ConsultaMotDev',
  WS_REFUND_ORDER: 'AgregarOrdenDev',
  WS_REFUND_ORDER_LIST: 'ConsultaDetOrdDev',
  WS_REFUND_ADD_IMAGE: 'AgregaImagenOrdenDev',

  // App shell
  WS_APPRATE: 'ConsultaValorarApp',
  WS_VERSION_CONTROL: 'ConsultaVersion',
  WS_PARAM_SHARE_URL: 'ConsultaUrlCompartir',
} as const;

const hostOf = (url: string) => /^https?:\/\/([^/?]+)/.exec(url)?.[1];

const PAYMENT_HOSTS = new Set(
  [
    settings.gatewayOrderBase,
    settings.gatewayCheckoutBase,
    settings.shopWebBase,
    settings.corporateServicesBase,
    settings.lenderServiceBase,
    settings.integrationServiceBase,
  ].map(hostOf),
);

/** Whether the address lies on a host that also takes charges. */
export const isPaymentHost = (url: string): boolean => PAYMENT_HOSTS.has(hostOf(url));
