import { allowsCardPayment, allowsCashPayment } from '@/modules/orders/model/delivery';
import { Freight } from '@/modules/orders/model/freight';
import { InstallmentMethod } from '@/modules/orders/model/installments';
import { CheckoutVariant } from '@/modules/payments/model/checkout-variant';
import { Card, isBankCard } from '@/modules/profile/model/card';
import { isDefault } from '@/modules/profile/model/is-default';

const LENDER_ORDER: readonly unknown[] = ['Banco Nacional', 'Credix', 'BAC'];

/** What an order can be paid with. */
export interface Allowances {
  freight: Freight | null;
  /** Those that finance this order; none when no line can be paid in installments. */
  lenders: readonly InstallmentMethod[];
}

/** Whether the customer has anything but cash to pay with. */
export const hasRealBankCards = (saved: readonly Card[]): boolean =>
  saved.some(({ issuer }) => issuer !== 'cash');

/** A gift card is paid by SINPE Móvil or with a card that the gateway knows; no lender finances it. */
export const paysGiftCard = (option: Card): boolean =>
  option.issuer === 'sinpe' || (isBankCard(option) && !!option.cardToken);

/** An installment option carries its lender's name. */
export const lenderOf = (
  option: Card,
  lenders: readonly InstallmentMethod[],
): InstallmentMethod | undefined =>
  option.issuer === 'installment'
    ? lenders.find(({ descripcion }) => descripcion === option.cardName)
    : undefined;

/** The saved options that a checkout lists. The default one comes first, whether it is allowed or not. */
export function listedOptions(
  saved: readonly Card[],
  { freight, lenders }: Allowances,
  checkout: CheckoutVariant['name'],
): Card[] {
  const others = saved.filter((option) => !isDefault(option));
  const lastOf = (issuer: string) => others.filter((option) => option.issuer === issuer).slice(-1);
  const rank = ({ cardName }: Card) =>
    LENDER_ORDER.includes(cardName) ? LENDER_ORDER.indexOf(cardName) : LENDER_ORDER.length;

  const cards = allowsCardPayment(freight) ? others.filter(isBankCard) : [];
  const financed = others
    .filter((option) => lenderOf(option, lenders))
    .filter((option, index, all) => all.findIndex(({ cardName }) => cardName === option.cardName) === index)
    .sort((one, other) => rank(one) - rank(other));
  const cash = allowsCashPayment(freight) ? lastOf('cash') : [];
  const sinpe = lastOf('sinpe');

  return [
    ...saved.filter(isDefault).slice(-1),
    ...cards,
    ...financed,
    ...(checkout === 'steps' ? [...sinpe, ...cash] : [...cash, ...sinpe]),
  ];
}

export type PaymentKind = 'card' | 'cash' | 'sinpe';

/** What a checkout lets the customer enter: a card, and whatever else is allowed and not listed yet. */
export function kindsToEnter(listed: readonly Card[], freight: Freight | null): PaymentKind[] {
  const isListed = (kind: PaymentKind) => listed.some(({ issuer }) => issuer === kind);
  return (['card', 'cash', 'sinpe'] as const)
    .filter((kind) => kind === 'card' || !isListed(kind))
    .filter((kind) => kind !== 'cash' || allowsCashPayment(freight));
}
