import { inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppConfig } from '@/config/config';
import { Charge, restOf, sumOf } from '@/modules/ledger/model/charge';
import { Notice } from '@/modules/payments/model/notice';
import { Group, Outcome, PaymentMethod, Send } from '@/modules/payments/model/payment';
import {
  receiptTime,
  SinpeFailure,
  SinpeModalData,
  SinpePairPaymentResponse,
  SinpePayment,
  SinpeResponse,
  Till,
  TRANSFER_NOT_FOUND,
} from '@/modules/payments/model/sinpe';
import { getPayments } from '@/modules/payments/model/transfer-choice';
import { SinpeHeaders, SinpeService } from '@/modules/payments/providers/sinpe-service';
import { SessionService } from '@/modules/session/providers/session-service';
import { wasTurnedDown } from '@/util/request-error';
import { readCode, readNumber } from '@/util/wire';

/** The owner of the account that has paid. The number has the dashes with which it was typed. */
export interface Payer {
  type: string;
  identification: string;
}

/** What the transfers pay for. Only an order writes its steps to the purchase log. */
export type SinpeSale = { orderId: number; log: (step: string) => void } | { giftCardCode: string };

export interface SinpeNotice extends Notice {
  failure?: SinpeFailure;
  modal?: SinpeModalData;
  /** All that has come is not enough. */
  isShort?: true;
}

interface Connection {
  till: Till;
  headers: SinpeHeaders;
}

const refused = (reason: SinpeNotice): Outcome<SinpeNotice> => ({ kind: 'refused', reason });

/**
 * Transfers that the customer has made beforehand: they are looked up, chosen, and paired with the shop's
 * till one by one. Create it in an injection context.
 */
export class SinpeMovil implements PaymentMethod<SinpeNotice> {
  private readonly sinpe = inject(SinpeService);
  private readonly customer = inject(SessionService).toModel();

  readonly name = 'sinpe';
  readonly returns = 'none';

  private readonly order?: Extract<SinpeSale, { orderId: number }>;

  constructor(
    private readonly sale: SinpeSale,
    private readonly payer: Payer,
    private readonly settings: () => Promise<SinpeResponse>,
  ) {
    if ('orderId' in sale) this.order = sale;
  }

  async charge({ amount: total }: Group, send: Send, held: readonly Charge[]): Promise<Outcome<SinpeNotice>> {
    const settings = await this.settings().catch(() => undefined);
    if (!settings) return refused({ failure: 'ERR02' });
    const connection = await this.connect(settings).catch(() => undefined);
    if (!connection) return refused({ failure: 'ERR03' });
    const found = await this.checkSinpePayment(total, connection).catch(() => undefined);
    if (!found) return refused({ failure: 'ERR04' });
    if (!found.pagosLista) return refused({ failure: 'ERR08' });

    const transfers = uncounted(found.pagosLista, held);
    const rest = restOf(total, held);
    const { outcome, refusals, open } = await this.pairAll(transfers, { total, rest }, connection, send);
    const isPaid = outcome?.kind === 'accepted';
    const sent = [...refusals, ...open].map((transfer) => ({
      reference: String(transfer.codReferencia),
      amount: transfer.monto,
      isSpare: isPaid && open.includes(transfer),
    }));
    const waiting = { payer: this.payer.identification, sent };
    return { ...(outcome ?? refused(this.shortfall(sumOf([...held, ...sent])))), waiting };
  }

  /** Each attempt has a token of its own. */
  private async connect({ username, password, idCaja, idCajero }: SinpeResponse): Promise<Connection> {
    const { token } = await firstValueFrom(
      this.sinpe.getToken({ username: username?.trim() ?? '', password: password?.trim() ?? '' }),
    );
    if (!token) throw new Error('The integration service has given no token');
    return {
      till: { IdCaja: idCaja ?? null, IdCajero: idCajero ?? null, CodigoInterno: false },
      headers: { Authorization: `Bearer ${token}` },
    };
  }

  private checkSinpePayment(total: number, { till, headers }: Connection): Promise<SinpeResponse> {
    const { type, identification } = this.payer;
    const idClienteOrigen = type === AppConfig.app.idTypePerson ? `0${identification}` : identification;
    return firstValueFrom(
      this.sinpe.checkSinpePayment({ idClienteOrigen, Moneda: 1, Monto: total, ...till }, headers),
    );
  }

  private shortfall(received: number): SinpeNotice {
    if (received === 0) {
      return this.order
        ? { modal: { error: TRANSFER_NOT_FOUND, codOrder: this.order.orderId } }
        : { failure: 'ERR05' };
    }
    this.order?.log('SINPE MENOR QUE TOTAL ');
    return { isShort: true };
  }

  /** Pairs transfers until they cover the rest, or until those that are left cannot cover it. */
  private async pairAll(
    transfers: readonly SinpePayment[],
    { total, rest }: { total: number; rest: number },
    connection: Connection,
    send: Send,
  ): Promise<{ outcome?: Outcome<SinpeNotice>; refusals: SinpePayment[]; open: readonly SinpePayment[] }> {
    const outcomes: Outcome<SinpeNotice>[] = [];
    const refusals: SinpePayment[] = [];
    // In the end, these are the transfers that were not needed, or that do not suffice.
    let open = transfers;
    // A transfer that cannot be paired does not stop the others. The next round chooses transfers to take its place.
    for (let chosen = getPayments(open, rest); chosen.length > 0; chosen = getPayments(open, rest)) {
      for (const transfer of chosen) {
        const pair = () => this.pair(transfer, total, connection);
        const receipt = { payer: this.payer.identification, reference: String(transfer.codReferencia) };
        const outcome = await send({ amount: transfer.monto, receipt }, pair);
        outcomes.push(outcome);
        if (outcome.kind === 'refused') refusals.push(transfer);
        else rest = restOf(rest, [{ amount: transfer.monto }]);
      }
      open = open.filter((transfer) => !chosen.includes(transfer));
    }
    const first = (wanted: Outcome<SinpeNotice>['kind']) => outcomes.find(({ kind }) => kind === wanted);
    // The customer is told of the first transfer with an unknown outcome, otherwise of the first refusal if something
    // is left to pay. There is no outcome if all transfers together did not cover the rest.
    const outcome = first('unknown') ?? (rest > 0 ? first('refused') : first('accepted'));
    if (outcome?.kind === 'accepted') {
      this.order?.log('TODOS LOS PAGOS SINPE VINCULADOS');
      this.order?.log('INICIA CHECKOUT');
    } else if (outcome) {
      this.order?.log(`ERROR AL REALIZAR EL PAGO: ${outcome.reason?.modal?.error?.description ?? ''}`);
    }
    return { outcome, refusals, open };
  }

  private async pair(
    transfer: SinpePayment,
    total: number,
    { till, headers }: Connection,
  ): Promise<Outcome<SinpeNotice>> {
    const { codReferencia } = transfer;
    this.order?.log(`INICIA VINCULACION PAGO SINPE: ${codReferencia}`);
    const { codRespuesta: code, descripcion: description } = await this.sinpe
      .pairSinpePayment({ codReferencia, ...till }, headers)
      .catch(withoutResponse);

    if (readNumber(code) === 0) {
      this.order?.log(`PAGO VINCULADO SINPE: ${codReferencia}`);
      this.record(transfer, total);
      return { kind: 'accepted', authorization: String(codReferencia) };
    }
    this.order?.log(`ERROR EN VINCULACION SINPE PAGO: ${codReferencia}`);
    this.report(
      { codReferencia, idClienteOrigen: this.payer.identification, monto: total },
      { mensaje: `Se presenta error en el pago: ${description ?? ''}` },
    );
    if (readCode(code) === null) return { kind: 'unknown' };
    return refused({ modal: { error: { code, description }, codOrder: this.order?.orderId } });
  }

  /** Nobody waits for the shop's record of a transfer, nor for its log. */
  private record(transfer: SinpePayment, total: number): void {
    const { sale, order, customer } = this;
    this.sinpe
      .SaveSinpePayment({
        codreferencia: transfer.codReferencia,
        codreferencia_banco: transfer.codReferenciaBanco,
        cliente_sinpe: transfer.idClienteOrigen,
        monto: transfer.monto,
        fecharecibo: receiptTime(transfer.fechaRecibido),
        idcliente_quobi: customer.userId,
        idordencompra: 'orderId' in sale ? sale.orderId : sale.giftCardCode,
        monto_orden: total,
        estarjetaregalo: order ? 'N' : 'S',
        medio: 'APP',
        ...(!order && { token: customer.token }),
      })
      .catch(() => order?.log('ERROR AL GUARDAR TRANSACCION SINPE'));
    const mensaje = order
      ? `Se vinculo correctamente el pago ${transfer.codReferencia}`
      : 'Se vinculo el pago correctamente';
    this.report(transfer, { mensaje, medio: 'APP' });
  }

  private report(
    transfer: Pick<SinpePayment, 'codReferencia' | 'idClienteOrigen' | 'monto'>,
    outcome: { mensaje: string; medio?: 'APP' },
  ): void {
    const { order, customer } = this;
    this.sinpe
      .SaveSinpePaymentLog({
        codReferencia: transfer.codReferencia,
        cliente_sinpe: transfer.idClienteOrigen,
        monto: transfer.monto,
        idOrden: order?.orderId ?? null,
        cliente_quobi: customer.userId,
        ...outcome,
        ...(!order && { token: customer.token }),
      })
      .catch(() => order?.log('ERROR AL GUARDAR LOG SINPE'));
  }
}

/** Stands for the response of a failed request. Its code is null when the transfer may have been paired all the same. */
const withoutResponse = (failure: unknown): SinpePairPaymentResponse => ({
  codRespuesta: wasTurnedDown(failure) ? failure.status : null,
  descripcion: 'Sin respuesta',
});

/** A transfer counts once, however often the service lists it. */
function uncounted(listed: readonly SinpePayment[], held: readonly Charge[]): SinpePayment[] {
  const counted = new Set(held.map(({ authorization }) => authorization));
  return listed.filter(({ codReferencia }) => {
    const reference = String(codReferencia);
    return !counted.has(reference) && counted.add(reference);
  });
}
