/*
 * Defines the session's lists of delivery addresses and payment options: where each is loaded
 * from, which rows count as filled, and what is added for display. Both are built with
 * sessionDataSet from a small description. The module declaration ties each key to its row type,
 * so that code asking for a list by key gets the right type.
 */
import { AppConfig } from '@/config/config';
import { Card } from '@/modules/profile/model/card';
import { ShippingAddress } from '@/modules/profile/model/shipping-address';
import { wayToPay } from '@/modules/profile/model/way-to-pay';
import { sessionDataSet } from '@/modules/session/providers/session-data-set';
import { maskedCardNumber } from '@/util/masks';
import { StringUtils } from '@/util/string-utils';
import { textOf } from '@/util/texts';

declare module '@/modules/session/model/session-keys' {
  interface SessionLists {
    [AppConfig.session.DELIVERY_ADDRESS]: ShippingAddress;
    [AppConfig.session.PAYMENT_OPTION]: Card;
  }
}

export const DeliveryAddressSessionDataSetService = sessionDataSet(AppConfig.session.DELIVERY_ADDRESS, {
  // The dynamic import keeps the service out of this module's static imports.
  service: () => import('./address-service').then((m) => m.AddressService),
  load: (service) => service.getShippingAddress(),
  isFilled: ({ directionId, direction }) => !!directionId || StringUtils.isNotEmpty(direction),
});

export const PaymentOptionSessionDataSetService = sessionDataSet(AppConfig.session.PAYMENT_OPTION, {
  service: () => import('./card-service').then((m) => m.CardService),
  load: (service) => service.getCards(),
  // A number of only zeros does not count: cash and the like have "0000", and so may a blank row.
  isFilled: ({ cardId, cardNumber, issuer }) =>
    !!cardId || /[^0\s]/.test(cardNumber ?? '') || StringUtils.isNotEmpty(issuer),
  // The display fields are spread last, so they replace any mask or description that the card
  // already has.
  decorate: (card) => ({ ...card, ...displayFields(card) }),
});

/** How a payment option shows in a list. */
function displayFields(card: Card): Partial<Card> {
  // A case sets only what it needs: an installment plan shows its own name and gets no
  // description.
  switch (wayToPay(card)) {
    case 'cash':
      return { cardNumberMask: textOf('paymentMethod.cash'), description: textOf('paymentMethod.cashLabel') };
    case 'installment':
      return { cardNumberMask: card.cardName };
    case 'sinpe':
      return {
        cardNumberMask: textOf('paymentMethod.sinpe'),
        description: textOf('paymentMethod.sinpeLabel'),
      };
    case 'card': {
      // The issuer is searched for a part of its name, in any case, so "MasterCard" matches
      // "master". With no match or no issuer, brand is undefined and the spread below adds no
      // logo.
      const brand = ['visa', 'master'].find((name) => card.issuer?.toLowerCase().includes(name));
      return {
        cardNumberMask: maskedCardNumber(card.cardNumber),
        description: textOf('paymentMethod.creditCard'),
        ...(brand && { logo: `assets/images/payment/${brand === 'visa' ? 'visa' : 'mastercard'}-logo.png` }),
      };
    }
  }
}
