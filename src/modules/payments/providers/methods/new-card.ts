/*
 * Takes a typed card through a chain of gateway requests, each of which needs what an earlier one
 * returned. The gateway order gives the token and session that go with every later step; the
 * set-up gives the reference and code for the enrollment; the enrollment settles the payment or
 * gives the challenge that the validation completes. A step that cannot go on returns an outcome,
 * which ends the chain. After an acceptance the card's token is fetched in the background and left
 * on the attempt, where a later group can use it.
 */
import { inject } from '@angular/core';
import { getCardInfoGreenPay } from '@/modules/payments/model/card-data';
import {
  GreenPay3DSResult,
  GreenPaySecurity,
  GreenPayTokenInfo,
  read3DSResult,
} from '@/modules/payments/model/gateway';
import { Notice } from '@/modules/payments/model/notice';
import { Group, Outcome, Pending, Send } from '@/modules/payments/model/payment';
import { BankPages } from '@/modules/payments/providers/bank-pages';
import { GreenPayCheckoutService } from '@/modules/payments/providers/gateway/green-pay-checkout-service';
import { GreenPayTokenizerService } from '@/modules/payments/providers/gateway/green-pay-tokenizer-service';
import { wasTurnedDown } from '@/util/request-error';
import { textOf } from '@/util/texts';
import { GatewayCard } from './gateway-card';

/** What every step of one run sends. It lives in memory only, and ends with the run. */
type Run = GreenPaySecurity & { cardData: string };

/** The bank wants the card's holder to prove who they are; nothing has been charged yet. */
type Challenge = Pick<GreenPay3DSResult, 'authenticationTransactionId' | 'code'> & {
  /**
   * `gpEnrollment` makes sure of these two before it builds a challenge. The two picked fields may
   * still be missing, and `authenticate` checks them.
   */
  stepUpUrl: string;
  jwt: string;
};

/**
 * A typed card, through 3-D Secure: set-up, device data, enrollment and, where the bank asks for it, a
 * challenge and its validation. Only the enrollment and the validation can take money.
 */
export class NewCard extends GatewayCard {
  private readonly bankPages = inject(BankPages);
  private readonly gateway = inject(GreenPayCheckoutService);
  private readonly tokenizer = inject(GreenPayTokenizerService);

  readonly name = 'new-card';

  async charge(group: Group, send: Send): Promise<Outcome<Notice>> {
    // Checked first, so that an incomplete card causes no request at all.
    const cardData = this.cardData();
    if (!cardData) return { kind: 'refused', reason: { toast: textOf('messages.enterCard') } };
    const security = await this.createNewOrderGreenPayV2(group);
    // Nothing has been charged yet, and no status is given, so the customer sees just the dialog.
    if (!security) return this.refused();

    const run = { ...security, cardData };
    const outcome = await this.authenticate(run, group, send);
    // Only what needs the token waits for it: the order is paid, and has to be placed.
    if (outcome.kind === 'accepted') this.attempt.tokenized = this.gptokenizeCard3DS(run);
    return outcome;
  }

  private async authenticate(run: Run, group: Group, send: Send): Promise<Outcome<Notice>> {
    const setup = await this.gpSetup(run);
    // An outcome has a `kind` and a set-up has not; that tells the two results apart.
    if ('kind' in setup) return setup;

    // The enrollment needs both, and the challenge needs the code again.
    if (!setup.referenceId || !setup.code) {
      this.attempt.log('enrollmentFailed', 'setupData incompleto - falta referenceId o code');
      return this.stopped(500);
    }

    // The first of two possible sends for the same group. `pending` means that no money has moved;
    // any other outcome is final, `unknown` included, and must not be followed by a validation.
    const enrolled = await send<Notice, Challenge>(group, () => this.gpEnrollment(run, setup, group));
    if (enrolled.kind !== 'pending') return enrolled;
    const challenge = enrolled.step;
    try {
      // Takes the code of the set-up, not the one that came with the challenge.
      await this.bankPages.challenge(challenge.stepUpUrl, challenge.jwt, setup.code);
    } catch (failure) {
      this.attempt.log('enrollmentFailed', failure);
      // A plain refusal is right here: the enrollment ended as pending, and the validation has not
      // been sent.
      return this.stopped(500);
    }
    if (!challenge.authenticationTransactionId || !challenge.code) {
      this.attempt.log(
        'validationFailed',
        'enrollmentInfo incompleto - falta authenticationTransactionId o code',
      );
      return this.stopped(500);
    }
    // The customer may have taken minutes there.
    const objection = await this.attempt.objection();
    // Has to stand before the second send, as the validation can take the money.
    if (objection) return { kind: 'refused', reason: objection };
    return send(group, () => this.gpValidate(run, challenge, group));
  }

  private cardData(): string | undefined {
    const { card, financing, variant } = this.attempt;
    try {
      // Installments use the 'number' form of the year; other payments use the form that the
      // variant asks for.
      return getCardInfoGreenPay(card, financing ? 'number' : variant.cardYear);
    } catch {
      return undefined;
    }
  }

  private async createNewOrderGreenPayV2(group: Group): Promise<GreenPaySecurity | undefined> {
    try {
      const security = await this.gateway.createGPOrderV2(this.attempt.order, this.attempt.user, group);
      this.attempt.log('gatewayOrder', security);
      this.attempt.log(this.attempt.financing ? 'bnOrder' : 'cardOrder', security);
      return security;
    } catch (failure) {
      this.attempt.log('gatewayOrderFailed', failure);
      if (!this.attempt.financing) {
        this.attempt.log('cardOrderFailed', failure);
        this.attempt.log('failed', 'Error: Respuesta de GreenPay incompleta');
      }
      return undefined;
    }
  }

  /** Resolves to the set-up once the provider has looked at the device, else to the refusal. */
  private async gpSetup({ cardData, token, session }: Run): Promise<GreenPay3DSResult | Outcome<Notice>> {
    // Stays undefined until the device data is collected. A failure before that shows just a
    // dialog; a later one carries 500 and can lead to the error screen.
    let status: number | undefined;
    try {
      const setup = read3DSResult((await this.orders.gpSetup3DS({ cardData, token, session })).body, 'setup');
      if (setup.status !== 'COMPLETED') {
        this.attempt.log('setupRefused', setup.error ?? 'Error en autenticación 3D Secure');
        return this.stopped(400, setup.error, this.attempt.variant.notAuthenticated);
      }
      this.attempt.log('setupCompleted', setup, { isGood: true });
      // These errors are caught below, logged as `setupFailed` and turned into a refusal.
      if (!setup.jwt) throw new Error('Falta JWT en setupInfo');
      if (!setup.deviceDataCollectionUrl) throw new Error('Falta deviceDataCollectionUrl en setupInfo');
      status = 500;
      await this.bankPages.collectDeviceData(setup.deviceDataCollectionUrl, setup.jwt);
      return setup;
    } catch (failure) {
      this.attempt.log('setupFailed', failure);
      return this.stopped(status);
    }
  }

  private async gpEnrollment(
    { cardData, token, session }: Run,
    { referenceId, code }: GreenPay3DSResult,
    group: Group,
  ): Promise<Outcome<Notice> | Pending<Challenge>> {
    const transaction = this.transaction({ ...this.planValues(group), sources: 'QUOBI', medio: 'APP' });
    const body = { referenceId, code, token, session, cardData, origin: location.origin, transaction };
    this.attempt.log('enrollmentSent', body);
    try {
      const result = read3DSResult((await this.orders.gpEnrollment3DS(body)).body, 'enrollment');
      const verdict = this.verdict(result, 'enrollment');
      // No verdict means neither success nor failure, which is read as a request for a challenge.
      if (verdict) return verdict;
      const { stepUpUrl, jwt } = result;
      if (!stepUpUrl || !jwt) {
        this.attempt.log('enrollmentFailed', 'Faltan datos para el challenge (jwt o stepUpUrl)');
        return this.stopped(500);
      }
      this.attempt.log('challenge', result);
      // The two checked values come after the spread, so that their narrowed types replace the
      // nullable ones.
      return { kind: 'pending', step: { ...result, stepUpUrl, jwt } };
    } catch (failure) {
      this.attempt.log('enrollmentFailed', failure);
      // A request that was turned down has charged nothing. After any other failure the money may
      // be gone, so the outcome stays open.
      return wasTurnedDown(failure) ? this.stopped(500) : { kind: 'unknown' };
    }
  }

  private async gpValidate(
    { cardData, token, session }: Run,
    { authenticationTransactionId, code: transactionId }: Challenge,
    group: Group,
  ): Promise<Outcome<Notice>> {
    // The variant decides the shape of this record; the plan values are empty without financing.
    const transaction = this.transaction(this.attempt.variant.validation(this.planValues(group)));
    const body = { authenticationTransactionId, transactionId, cardData, token, session, transaction };
    this.attempt.log('validationSent', body);
    try {
      const result = read3DSResult((await this.orders.gpValidate3DS(body)).body, 'validation');
      // The validation may have charged the card, so a reply without a verdict cannot count as a
      // refusal.
      return this.verdict(result, 'validation') ?? { kind: 'unknown' };
    } catch (failure) {
      this.attempt.log('validationFailed', failure);
      // Every failure counts as `unknown` here, even a request that was turned down, and the
      // customer gets a text of its own for it.
      return { kind: 'unknown', reason: { dialog: this.attempt.variant.validationUnknown } };
    }
  }

  private verdict(result: GreenPay3DSResult, step: 'enrollment' | 'validation'): Outcome<Notice> | undefined {
    const { status, authorization, id, orderReference: orderId } = result.transaction;
    // Success is read from the transaction and comes first: "SUCCESSFUL" there wins even if the
    // result's own status is "fail". The receipt keeps `transactionId`, which the inherited
    // `refund` sends to revert the charge.
    if (status === 'SUCCESSFUL') {
      this.attempt.log(`${step}Accepted`, result);
      return {
        kind: 'accepted',
        authorization: authorization ?? '',
        receipt: { transactionId: id, orderId },
      };
    }
    // Undefined leaves the decision to the caller: the enrollment goes on to a challenge, the
    // validation ends as `unknown`.
    if (result.status !== 'fail') return undefined;
    this.attempt.log(`${step}Refused`, result.error ?? result);
    return this.stopped(400, result.error);
  }

  /** The payment stands whatever becomes of this; without a token the card is just not saved. */
  private async gptokenizeCard3DS(run: Run): Promise<GreenPayTokenInfo | undefined> {
    // A failure resolves to undefined instead of rejecting, since `charge` does not await this.
    // Whoever awaits `tokenized` then finds no token and can use the typed card again.
    try {
      const tokenized = await this.tokenizer.gpTokenizeCard3DS(run, run.cardData);
      this.attempt.log('tokenized', tokenized);
      return tokenized;
    } catch (failure) {
      this.attempt.log('tokenizingFailed', failure);
      return undefined;
    }
  }

  private stopped(status?: number, error?: unknown, dialog?: string): Outcome<Notice> {
    // The status survives if the variant shows the error screen, and `refused` drops it again for
    // installments. So `stopped(500)` gives `declined` 500 for a single payment with such a
    // variant, and otherwise just the dialog. An undefined `dialog` falls back to the default
    // text.
    return this.refused(this.attempt.variant.showsErrorScreen ? status : undefined, error, dialog);
  }
}
