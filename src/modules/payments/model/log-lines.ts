/** The shop traces payments by these exact texts. "{}" stands for the step's detail, "{lender}" for the lender, "{stack}" for a failure's trace. */
export interface LogLine {
  /** What follows "CARRITO" and the order's number in the purchase log, on each checkout or on both. */
  both?: string;
  /**
   * Text for the step-by-step checkout. The entries below that give `both` give neither `steps`
   * nor `fast`, though the type would let them stand together.
   */
  steps?: string;
  /**
   * Text for the fast checkout. Where it is left out, as in `setupRefused` or `tokenized`, the
   * step has no wording for that checkout. Entries such as `bnVoided` pair it with `process` and
   * have no `steps`, so a missing `steps` does not mean that the lenders' log has no text either.
   */
  fast?: string;
  /** The process in the lenders' own log, which only the step-by-step checkout writes. */
  process?: string;
}

/**
 * Begins with a space because it follows the order's number, and has none after the hyphen. Other
 * entries spell the same words " - payBancoNacional-paymentConfirm", so using this constant there
 * would change a traced text. It is built into cash and card entries, and none of the `bn` entries
 * uses it, so an edit here reaches well beyond one lender.
 */
const BN = ' -payBancoNacional-paymentConfirm';
/**
 * Shared by seven steps, from `cardOrder` to `savedCardRefused`, successes and failures alike. On
 * the fast checkout only the detail put in for "{}" tells them apart: with the detail "OK" the
 * line ends in "gpValidate() : OK)". The closing parenthesis belongs to the text although nothing
 * here opens it.
 */
const FAST_CARD = `${BN} gpValidate() : {})`;
/**
 * The fast checkout words an accepted, a refused, a failed and a challenged enrollment the same
 * way, so the detail has to carry the difference. `enrollmentSent` has no fast text.
 */
const FAST_ENROLLMENT = ' - gpEnrollment : {})';
/**
 * Used for a completed and for a failed set-up; a refused one has no fast text. It is written out
 * in full because `BN` lacks the space after the hyphen.
 */
const FAST_SETUP = ' - payBancoNacional-paymentConfirm gpSetup3DS : {})';
/**
 * Has no leading " - ", unlike the constants above, because it also serves unchanged as the
 * `process` of `bnRefused` and `bnUnanswered`. Their other texts add the hyphen themselves. Those
 * two steps differ only in `steps`, by one or two spaces before "CUOTAS BN", so collapsing the
 * double space would make them identical.
 */
const BN_TOKEN = 'payBancoNacional3DS-paymentConfirm gpOrderTokenPaymentV2';

/**
 * One entry for each step that can be traced, with a text for each log or checkout that words it.
 * Spacing and punctuation around the placeholders are part of the texts. Nothing separates
 * "{lender}{}" in `bnVoided`: the lender "X" and the detail "OK" give "--XOK)". `bacFailed` puts
 * the detail first and gives "OK--X". Where a text ends in a word followed directly by "{}", as in
 * "creada{}", a separator can only come from the detail itself.
 */
export const logLines = {
  cash: {
    steps: ' - contado : COMPRA DE CONTADO PROCESADA CORRECTAMENTE)',
    fast: `${BN} gpValidate() : COMPRA DE CONTADO PROCESADA CORRECTAMENTE)`,
  },
  failed: { steps: ' - error contado : {}ERROR)' },
  outcome: { steps: ' -performCheckout-paymentConfirm Resultado de GP : {})' },
  noOutcome: {
    steps: ' - ERROR CRÍTICO: paymentResultsGP vacío antes de crear checkoutResultCard en performCheckout',
  },
  noLines: { both: ' - CHECKOUT (VALIDACION DETALLES{})' },

  gatewayOrder: { both: ' - createNewOrderGreenPayV2 EXITOSO: Orden GreenPay creada{}' },
  gatewayOrderFailed: { both: ' - createNewOrderGreenPayV2 ERROR: {}' },
  cardOrder: {
    steps: `${BN} createNewOrderGreenPayV2 performCheckout() gpV2OrderInfo : {})`,
    fast: FAST_CARD,
  },
  cardOrderFailed: {
    steps:
      ' - ERROR: performCheckout Respuesta GreenPay gpV2OrderInfo de createNewOrderGreenPayV2 sin token o session: {}',
  },
  setupCompleted: {
    steps: ' - gpSetup3DS COMPLETED - Autenticación 3D Secure exitosa',
    fast: FAST_SETUP,
    process: 'gpSetup3DS - Autenticación 3D Secure completada',
  },
  setupRefused: { steps: ' - gpSetup3DS ERROR: {}' },
  setupFailed: { steps: ' - gpSetup ERROR CRÍTICO: {} - Stack: {stack}', fast: FAST_SETUP },
  enrollmentSent: { steps: ' - gpEnrollment: Enviando enrollment payload: {}' },
  enrollmentAccepted: { steps: ' - gpEnrollment SUCCESSFUL : {})', fast: FAST_ENROLLMENT },
  enrollmentRefused: { steps: ' - gpEnrollment ERROR: {}', fast: FAST_ENROLLMENT },
  enrollmentFailed: { steps: ' - gpEnrollment ERROR CRÍTICO: {}', fast: FAST_ENROLLMENT },
  challenge: {
    steps: ' - gpEnrollment: Se requiere autenticación adicional 3DS (challenge)',
    fast: FAST_ENROLLMENT,
  },
  validationSent: {
    steps: `${BN} gpValidate() payload : {})`,
    process: 'payBancoNacional-paymentConfirm gpValidate() payload : ',
  },
  validationAccepted: {
    steps: `${BN} gpValidate() SUCCESSFUL : {})`,
    fast: FAST_CARD,
    process: 'payBancoNacional-paymentConfirm gpValidate()',
  },
  validationRefused: {
    steps: ' - gpValidate ERROR: {}',
    fast: FAST_CARD,
    process: 'gpValidate - Error en validación',
  },
  validationFailed: { steps: ' - gpValidate ERROR CRÍTICO: {} - Stack: {stack}', fast: FAST_CARD },
  tokenized: { steps: `${BN} gptokenizeCard3DS() SUCCESSFUL : {})` },
  tokenizingFailed: {
    steps: ' - payBancoNacional-paymentConfirm gptokenizeCard3DS() Error : {})',
    fast: FAST_CARD,
    process: 'payBancoNacional-paymentConfirm gptokenizeCard3DS() ERROR:',
  },

  tokenPayment: { both: ' - CHECKOUT gpTokenPaymentV2 : {}' },
  tokenPaymentFailed: { both: ' - CHECKOUT gpTokenPaymentV2 ERROR: {}' },
  savedCardAccepted: { steps: `${BN} performCheckout() okInTokenPaymentProcess: {})`, fast: FAST_CARD },
  savedCardRefused: {
    steps: `${BN} performCheckout() ERROR errorInTokenPaymentProcess :  {})`,
    fast: FAST_CARD,
  },
  reverted: { both: ' - Revert trasansaction gpRevertTransaction3DS : {})' },
  revertFailed: { both: ' - Revert trasansaction : {})' },

  bnStarted: { steps: ' - payBancoNacionalMethod: ***** INICIA EL PROCESO DE COMPRA EN CUOTAS BN *****' },
  bnOrder: { steps: ' - payBancoNacionalMethod: CUOTAS BN gpV2OrderInfo: {}' },
  bnAnswered: { steps: ' - payBancoNacionalMethod: CUOTAS BN gpOrderTokenPaymentV2: {}' },
  bnAccepted: {
    steps: ' - payBancoNacional-paymentConfirm payBancoNacionalMethod  CUOTAS BN : {})',
    fast: ' - payBancoNacional-paymentConfirm gpOrderTokenPaymentV2 : )',
    process: 'payBancoNacional3DS-paymentConfirm',
  },
  bnRefused: { steps: ` - ${BN_TOKEN}  CUOTAS BN : {})`, fast: ` - ${BN_TOKEN} : {})`, process: BN_TOKEN },
  bnUnanswered: { steps: ` - ${BN_TOKEN} CUOTAS BN : {})`, fast: ` - ${BN_TOKEN} : {})`, process: BN_TOKEN },
  bnPaid: {
    steps: ' - payBancoNacional-paymentConfirm  CUOTAS BN : Procesando la orden)',
    fast: ' - payBancoNacional-paymentConfirm : Procesando la orden)',
    process: 'payBancoNacional3DS-paymentConfirm Procesando la orden',
  },
  bnPartlyPaid: {
    steps: ' - payBancoNacional-paymentConfirm ERROR al procesar la orden CUOTAS BN: {})',
    fast: ' - payBancoNacional-paymentConfirm Error al procesar la orden: {})',
    process: 'payBancoNacional-paymentConfirm ERROR al procesar la orden CUOTAS BN ',
  },
  bnVoided: {
    fast: ' - cancelOrderBancoNacional-paymentConfirm : --{lender}{})',
    process: 'cancelOrderBancoNacional-paymentConfirm',
  },
  bnVoidFailed: {
    fast: ' - cancelOrderBancoNacionalvoid-paymentConfirm : --{})',
    process: 'cancelOrderBancoNacional-paymentConfirm',
  },

  credixAccepted: {
    fast: ' - Bac resultado prepare params{lender}',
    process: 'installmentCheckout-paymentConfirm',
  },
  credixRefused: { fast: ' - Bac resultado prepare params{}', process: 'installmentCheckout-paymentConfirm' },
  credixFailed: { fast: ' - Bac resultado paycredix{}', process: 'payCredix-paymentConfirm' },
  credixVoided: {
    fast: ' - cancelOrderCredix-paymentConfirm : --{lender}{})',
    process: 'cancelOrderCredix-paymentConfirm',
  },
  credixVoidFailed: {
    fast: ' - cancelOrderCredix-paymentConfirm : {})',
    process: 'cancelOrderCredix-paymentConfirm',
  },

  bacStarted: { fast: ' - Iniciando pago BAC' },
  bacSale: { fast: ' - Bac resultado prepare params{}' },
  bacAnswered: { fast: ' - Bac resultado payBacSale{}' },
  bacVerdict: {
    steps: ' - {lender} - payBacSale-paymentConfirm paymentResultWithQuote: {})',
    fast: ' - Bac resultado listenToBacResponses{}',
  },
  bacWithoutPage: {
    steps: ' - {lender} - payBacSale-paymentConfirm  ERROR: {})',
    fast: ' - Bac resultado paymentResultsBac{}',
    process: 'payBacSale-paymentConfirm',
  },
  bacFailed: {
    steps: ' - {lender} - payBacSale-paymentConfirm ERROR: {})',
    fast: ' - Bac ERROR paybacmethod {}--{lender}',
    process: 'payBacSale-paymentConfirm',
  },
  bacVoided: { steps: ' - cancelOrderBac-paymentConfirm RESPONSE: {})', fast: ' - Bac error de pagos' },
  bacVoidFailed: {
    steps: ' - cancelOrderBac-paymentConfirm ERROR: {})',
    fast: ' cancel orderbac{}--{lender}',
    process: 'cancelOrderBac-paymentConfirm ERROR: {}',
  },

  installmentsSaved: { fast: ' - Bac resultado checkoutOrderInstallment{}' },
  installmentsPlaced: { process: 'installmentCheckoutConfirmation-paymentconfirm' },
  installmentsUnplaced: {
    steps: ' - CHECKOUT (RESULTADO: false)',
    fast: ' - CHECKOUT (RESULTADO: false--{lender})',
    process: 'installmentCheckoutConfirmation-paymentconfirm-else',
  },
  result: { both: ' - CHECKOUT (RESULTADO: {})' },
} satisfies Record<string, LogLine>;

/**
 * The union of the keys above, so a misspelt step does not compile and a new entry extends the
 * type by itself. This depends on `satisfies`, which checks the entries but keeps their exact
 * keys; annotating `logLines` as a Record would let any string through. Since entries differ in
 * their fields, one picked by a variable step has to be treated as a `LogLine` before an optional
 * field can be read.
 */
export type LogStep = keyof typeof logLines;
