import { Provider } from '@angular/core';
import { RESTConfig } from '@/config/rest-config';
import { BankPages } from '@/modules/payments/providers/bank-pages';
import { Realtime } from '@/platform/realtime';
import { RequestError } from '@/util/request-error';
import { Row, rowOf } from '@/util/wire';
import { within } from '@/util/within';
import { TestShop } from './shop';

/**
 * What can go wrong with a request:
 * - "declined": the response refuses it, and nothing is done.
 * - "half": the work is done, but the response lacks the authorization or contradicts itself.
 * - "lost": the work is done, but no response arrives.
 * - "failed": the request itself does not arrive.
 * - "rejected": the response has the status 400, and nothing is done.
 * - "late": the work is done, and the response arrives a minute later.
 */
export const FAULTS = ['declined', 'half', 'lost', 'failed', 'rejected', 'late'] as const;
export type Fault = (typeof FAULTS)[number] | 'none';

export interface Booking {
  id: string;
  amount: number;
  returned: boolean;
}

/** Money sent by SINPE Móvil. */
export interface Transfer {
  codReferencia: string | number;
  monto: number;
  paired?: true;
}

/** Transfers of these amounts, named "T0", "T1" and so on. */
export const transfersOf = (...amounts: number[]): Transfer[] =>
  amounts.map((monto, index) => ({ codReferencia: `T${index}`, monto }));

interface Service {
  /** Does the work and gives the answer. */
  work: (fields: Row) => unknown;
  declined?: unknown;
  /** Where an answer can be contradictory. */
  half?: (answer: Row) => unknown;
}

const GATEWAY_KEY =
  'MIIBIjANBgkqhkiG9w0BAQEFAAOCAQ8AMIIBCgKCAQEA2V9aZckvv048UEpwX9qqiD2ZGt4JWQWSmNBchc4RwDQSfH+IBtbuwvZ+6GxGDS5TeJBVc48d/B+ZlYQhiXVR0PjwiNwbdh4XNK/rtlVL2wcYoXMorEF5g4k1SfzYMJvsyMMb6pU+0JhjloVhUjFZXsqFgSK5X2iumYdc0bVriQcJlZ1qI5e03/9cvOYYLpf5UX0DS/kxh4Nh0KLM/z0VuEJ+B4+ZQB+RIQODaBSqvdGp5U3HerQJTxYxoIYX8Aqx+lBbVoNQzUEwDFMxywFJbjBCqQU+qdLHQxazAycOFSp0boIjMibG16cvPceWFacRCkga5y2gWRMAAokCp32RuQIDAQAB';
const REFUSED_3DS = { result: { status: 'fail', error: { message: 'No' } } };
const CREDIX_REFUSED = { data: { type: 'error', responseCode: '51' } };
const NOT_PAIRED = { codRespuesta: 5, descripcion: 'No vinculado' };
const BAC_REFUSED = { Approved: false, IsoResponseCode: '05' };

/** Plays the gateway, the lenders, SINPE Móvil and the shop's sales in unit tests, and keeps books of the money. */
export class TestBank {
  readonly bookings: Booking[] = [];
  /** The order as it was last saved. */
  order: Row = { id_ordencompra: 812, estado: 'REC' };
  /** Those of the order. */
  lines: Row[] = [
    { articulo: 'A', cantidad: 1 },
    { articulo: 'B', cantidad: 2 },
  ];
  /** Each gift card as it was saved. */
  readonly giftCards: Row[] = [];
  transfers: Transfer[] = [];
  /** Whether the integration service still lists a paired transfer, and pairs it as often as it is asked. */
  pairsAgain = false;
  /** One for each request, in turn, or, under the name of a resource, for each request to that. All others go well. */
  faults: Fault[] | Partial<Record<string, Fault[]>> = [];
  /** Whether the bank asks card holders to prove who they are. */
  challenges = false;
  /** Runs before and after the work of each request; it may hold the request back for good. */
  onStep: () => Promise<void> | void = () => undefined;
  onCharge: (amount: number) => void = () => undefined;
  onSave: (order: Row) => void = () => undefined;
  onGiftCard: (card: Row) => void = () => undefined;
  onPair: (transfer: Transfer) => void = () => undefined;
  /** The shop is told of a transfer only once the app knows that it is paired. */
  onRecord: (record: Row) => void = () => undefined;

  private gatewayAmount = 0;
  private readonly listeners = new Map<string, (payload: unknown) => void>();
  private verdict?: () => Promise<void>;

  /** The bank's pages and its realtime channel. */
  readonly providers: Provider[] = [
    {
      provide: BankPages,
      useValue: {
        isShowing: () => false,
        collectDeviceData: () => this.run({ work: () => null }, {}),
        challenge: () => this.run({ work: () => null }, {}),
        showHtml: () => {
          void this.verdict?.();
          return { until: (end: Promise<unknown>) => within(600_000, end), close: () => undefined };
        },
      },
    },
    {
      provide: Realtime,
      useValue: {
        join: () =>
          this.run({ work: () => null }, {}).then(() => ({
            on: (event: string, listener: (payload: unknown) => void) => this.listeners.set(event, listener),
            close: () => this.listeners.clear(),
          })),
      },
    },
  ];

  answerOn(shop: TestShop): void {
    for (const [resource, service] of Object.entries(this.services()))
      shop.on(resource, (fields) => this.run(service, fields, resource));
    for (const log of [
      RESTConfig.WS_ADD_PURCHASE_LOG,
      RESTConfig.WS_SINPE_SAVE_TRANSACTION_LOG,
      'AgregarBitacoraCredix',
    ])
      shop.on(log, [{}]);
    shop
      .on(RESTConfig.WS_SINPE_SAVE_TRANSACTION, (record) => (this.onRecord(record), [{}]))
      .on(RESTConfig.WS_SINPE_GET_PHONE_NUMBER, [{ telefono: '8888-1234' }])
      .on(RESTConfig.WS_SINPE_GET_INFO, [
        {
          id_caja: 12,
          id_usuario: '34',
          usuario: ' till-user ',
          usr_contrasena: ' till-password ',
          tolerancia_mas: '100',
        },
      ])
      .on(RESTConfig.WS_GREENPAY_CONFIG, [{ publickey: GATEWAY_KEY }]);
  }

  charge(amount: unknown, id = String(this.bookings.length + 1)): string {
    this.onCharge(Number(amount));
    this.bookings.push({ id, amount: Number(amount), returned: false });
    return id;
  }

  private services(): Record<string, Service> {
    const pay3DS = () => {
      const authorization = this.charge(this.gatewayAmount);
      return { result: { transaction: { status: 'SUCCESSFUL', authorization, id: 'T' } } };
    };
    const withoutAuthorization = () => ({ status: 200, result: { transaction: { status: 'SUCCESSFUL' } } });
    const challenge = {
      result: { jwt: 'J', stepUpUrl: 'https://bank.test', authenticationTransactionId: 'A', code: 'E' },
    };
    const setup = {
      status: 'COMPLETED',
      jwt: 'J',
      deviceDataCollectionUrl: 'https://bank.test',
      referenceId: 'R',
      code: 'C',
    };
    return {
      [RESTConfig.WS_GREENPAY_CREATE_ORDER_3DS]: {
        work: ({ amount }) => ((this.gatewayAmount = Number(amount)), { session: 'S', token: 'K' }),
      },
      [RESTConfig.WS_GREENPAY_SETUP_3DS]: { work: () => ({ result: setup }), declined: REFUSED_3DS },
      [RESTConfig.WS_GREENPAY_ENROLLMENT_3DS]: {
        work: () => (this.challenges ? challenge : pay3DS()),
        declined: REFUSED_3DS,
        half: withoutAuthorization,
      },
      [RESTConfig.WS_GREENPAY_VALIDATE_3DS]: {
        work: pay3DS,
        declined: REFUSED_3DS,
        half: withoutAuthorization,
      },
      [RESTConfig.WS_GREENPAY_TOKENIZE_CARD_3DS]: {
        work: () => ({ result: { token: 'new-token', last4: '1111', brand: 'Visa', bin: '411111' } }),
      },
      [RESTConfig.WS_GREENPAY_TOKEN_PAYMENT_3DS]: {
        work: ({ order }) => ({
          status: 200,
          authorization: this.charge(rowOf(order)['amount']),
          transactionId: 'T',
        }),
        declined: { status: 400, error: 'No' },
        half: withoutAuthorization,
      },
      [RESTConfig.WS_GREENPAY_REVERT_TRANSACTION_3DS]: {
        work: ({ authorization }) => (this.giveBack(authorization) ? { statusCode: 200 } : REFUSED_3DS),
        declined: REFUSED_3DS,
      },
      [RESTConfig.WS_INSTALLMENT_PAY_CREDIX]: {
        work: ({ amount }) => ({
          data: { type: 'success', responseCode: '00', authorizationNumber: this.charge(amount) },
        }),
        declined: CREDIX_REFUSED,
        half: ({ data }) => ({ data: { ...rowOf(data), responseCode: '05' } }),
      },
      [RESTConfig.WS_INSTALLMENT_CANCEL_CREDIX]: {
        work: ({ authorizationCode, amount }) =>
          this.giveBack(authorizationCode, amount) ? { data: { type: 'success' } } : CREDIX_REFUSED,
        declined: CREDIX_REFUSED,
      },
      [RESTConfig.WS_INSTALLMENT_PAY_BAC_SALE]: { work: (sale) => this.bacSale(sale), declined: BAC_REFUSED },
      [RESTConfig.WS_INSTALLMENT_PAY_BAC_VOID]: {
        work: ({ TransactionIdentifier }) => ({ Approved: this.giveBack(TransactionIdentifier) }),
        declined: BAC_REFUSED,
      },
      [RESTConfig.WS_GREENPAY_CHECKOUT_ORDER]: {
        work: ({ amount }) => ((this.gatewayAmount = Number(amount)), { session: 'S', token: 'K' }),
      },
      [RESTConfig.WS_GREENPAY_CHECKOUT_CARD_KOUNT]: {
        work: () => ({
          orderId: 'G',
          authorization: this.charge(this.gatewayAmount),
          result: { resp_code: '00' },
        }),
        declined: { result: { resp_code: '51', reserved_private4: 'Fondos insuficientes' } },
        half: ({ result }) => ({ result }),
      },
      [RESTConfig.WS_SINPE_GET_TOKEN]: { work: () => ({ access_token: 'till-token' }), declined: {} },
      [RESTConfig.WS_SINPE_CONSULTA_PAGO]: {
        work: () => ({ pagos: this.transfers.filter(({ paired }) => !paired || this.pairsAgain) }),
        declined: { pagos: [] },
      },
      [RESTConfig.WS_SINPE_VINCULAR_PAGO]: {
        work: ({ codReferencia }) => this.pair(codReferencia),
        declined: NOT_PAIRED,
      },
      [RESTConfig.WS_ADD_GIFT_CARD]: {
        work: (card) => (this.onGiftCard(card), this.giftCards.push(card), [{ estado: 0 }]),
      },
      [RESTConfig.WS_USER_GIFT_CARDS]: { work: () => this.giftCards },
      [RESTConfig.WS_MODIFY_PURCHASE_ORDER]: {
        work: (order) => (this.onSave(order), (this.order = order), [{ estado: 0 }]),
        declined: [{ estado: 1 }],
      },
      [RESTConfig.WS_ORDER_PAYMENT_INFO]: { work: () => [{ montocobro: this.order['total'] }] },
      [RESTConfig.WS_CONSULT_PURCHASE_ORDER]: { work: () => [this.order] },
      [RESTConfig.WS_CONSULT_PRODUCT_PURCHASE_ORDER]: { work: () => this.lines },
    };
  }

  /** The money moves once the bank's page shows. */
  private bacSale({ TransactionIdentifier, TotalAmount }: Row) {
    const work = () => (
      this.charge(TotalAmount, String(TransactionIdentifier)),
      { Approved: true, IsoResponseCode: '00' }
    );
    this.verdict = async () => {
      const service = {
        work,
        declined: BAC_REFUSED,
        half: () => ({ Approved: true, IsoResponseCode: '05' }),
      };
      const verdict = await this.run(service, {}).catch(() => undefined);
      if (verdict)
        this.listeners.get('BacPaymentResponse')?.({ response: { ...verdict, TransactionIdentifier } });
    };
    return { IsoResponseCode: 'SP4', RedirectData: '<p>BAC</p>', TransactionIdentifier };
  }

  private pair(reference: unknown) {
    const transfer = this.transfers.find(({ codReferencia }) => codReferencia === reference);
    if (!transfer || (transfer.paired && !this.pairsAgain)) return NOT_PAIRED;
    this.onPair(transfer);
    transfer.paired = true;
    return { codRespuesta: '0' };
  }

  private giveBack(id: unknown, amount?: unknown): boolean {
    const booking = this.bookings.find(
      (kept) => kept.id === id && !kept.returned && kept.amount === (amount ?? kept.amount),
    );
    if (booking) booking.returned = true;
    return !!booking;
  }

  private async run({ work, declined, half }: Service, fields: Row, resource = ''): Promise<unknown> {
    const fault = (Array.isArray(this.faults) ? this.faults : this.faults[resource])?.shift();
    await this.onStep();
    if (fault === 'declined' && declined) return declined;
    if (fault === 'rejected' || fault === 'declined') throw new RequestError(400, 'Rejected');
    if (fault === 'failed') throw new RequestError(0, 'No network');
    const answer = work(fields);
    if (fault === 'late') await new Promise((resolve) => setTimeout(resolve, 60_000));
    await this.onStep();
    if (fault === 'lost') throw new RequestError(0, 'No answer');
    return fault === 'half' && half ? half(rowOf(answer)) : answer;
  }
}
