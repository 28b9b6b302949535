/*
 * Charges a card by its token and turns whatever the gateway does into one of three outcomes. The
 * request runs inside the callback given to send, and its body is then judged: only the status 200
 * is an acceptance. With financing, the request also carries the plan, and the log gets entries of
 * its own for it.
 */
import { inject } from '@angular/core';
import { Notice } from '@/modules/payments/model/notice';
import { Group, Outcome, Send } from '@/modules/payments/model/payment';
import { GreenPayCheckoutService } from '@/modules/payments/providers/gateway/green-pay-checkout-service';
import { wasTurnedDown } from '@/util/request-error';
import { readCode, readNumber, readText, rowOf } from '@/util/wire';
import { GatewayCard } from './gateway-card';

/** A card that the gateway knows by its token. */
export class SavedCard extends GatewayCard {
  private readonly gateway = inject(GreenPayCheckoutService);

  readonly name = 'saved-card';

  charge(group: Group, send: Send): Promise<Outcome<Notice>> {
    return send(group, async () => {
      try {
        return this.judge(await this.gpOrderTokenPaymentV2(group));
      } catch (failure) {
        this.attempt.log('tokenPaymentFailed', failure);
        if (this.attempt.financing) this.attempt.log('bnUnanswered', 'Error: Error al realizar la operación');
        // Only a failure that proves a refusal may be called one. After any other, the charge may
        // have gone through, so the outcome stays unknown.
        return wasTurnedDown(failure) ? this.refused(400) : { kind: 'unknown' };
      }
    });
  }

  private async gpOrderTokenPaymentV2(group: Group): Promise<unknown> {
    const { order, user, card, financing } = this.attempt;
    const tokenized = await this.attempt.tokenized;
    const transaction = financing
      ? this.transaction({ ...this.planValues(group), sources: 'QUOBI', medio: 'APP' })
      : {};
    // A token from this attempt takes precedence over the one stored with the card. With neither,
    // an empty text is sent.
    return this.gateway.gpTokenPaymentV2(
      order,
      user,
      group,
      tokenized?.token ?? card.cardToken ?? '',
      transaction,
    );
  }

  private judge(body: unknown): Outcome<Notice> {
    const { attempt } = this;
    const reply = rowOf(body);
    const status = readNumber(reply['status']);
    attempt.log('tokenPayment', body);
    if (attempt.financing) attempt.log('bnAnswered', body);

    if (status === 200) {
      attempt.log(attempt.financing ? 'bnAccepted' : 'savedCardAccepted', reply);
      const receipt = {
        transactionId: readText(reply['transactionId']),
        orderId: readCode(reply['orderId']),
      };
      // An acceptance without an authorization stays an acceptance here, with an empty text in its
      // place.
      return { kind: 'accepted', authorization: readText(reply['authorization']) ?? '', receipt };
    }
    // Neither a status nor an error: whatever this is, it is no refusal.
    if (status === null && !reply['error']) return { kind: 'unknown' };
    attempt.log(attempt.financing ? 'bnRefused' : 'savedCardRefused', reply['error'] ?? reply);
    return this.refused(400, reply['error']);
  }
}
