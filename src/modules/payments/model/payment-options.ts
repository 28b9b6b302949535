import { allowsCardPayment, allowsCashPayment } from '@/modules/orders/model/delivery';
import { Freight } from '@/modules/orders/model/freight';
import { InstallmentMethod } from '@/modules/orders/model/installments';
import { CheckoutVariant } from '@/modules/payments/model/checkout-variant';
import { Card, isBankCard } from '@/modules/profile/model/card';
import { isDefault } from '@/modules/profile/model/is-default';
import { WayToPay, wayToPay } from '@/modules/profile/model/way-to-pay';

const LENDER_ORDER: readonly unknown[] = ['Banco Nacional', 'Credix', 'BAC'];

/** What an order can be paid with. */
export interface Allowances {
  freight: Freight | null;
  /** Those that finance this order; none when no line can be paid in installments. */
  lenders: readonly InstallmentMethod[];
}

/** Whether the customer has saved any option besides cash, be it a card, SINPE Móvil or a lender. */
export const hasMoreThanCash = (saved: readonly Card[]): boolean =>
  saved.some((option) => wayToPay(option) !== 'cash');

/** A saved card that the gateway does not know can never be charged. */
const isChargeable = (option: Card): boolean => isBankCard(option) && !!option.cardToken;

/** No lender finances a gift card, and it cannot be paid in cash. */
export const paysGiftCard = (option: Card): boolean => wayToPay(option) === 'sinpe' || isChargeable(option);

/** An installment option carries its lender's name. */
export const lenderOf = (
  option: Card,
  lenders: readonly InstallmentMethod[],
): InstallmentMethod | undefined =>
  wayToPay(option) === 'installment'
    ? lenders.find(({ descripcion }) => descripcion === option.cardName)
    : undefined;

/** The saved options that a checkout lists. The default one comes first, whether the delivery allows it or not. */
export function listedOptions(
  saved: readonly Card[],
  { freight, lenders }: Allowances,
  checkout: CheckoutVariant['name'],
): Card[] {
  const payable = saved.filter((option) => !isBankCard(option) || isChargeable(option));
  const usual = payable.filter(isDefault).slice(-1);
  const others = payable.filter((option) => !usual.includes(option));
  const lastOf = (way: WayToPay) => others.filter((option) => wayToPay(option) === way).slice(-1);
  const rank = ({ cardName }: Card) =>
    LENDER_ORDER.includes(cardName) ? LENDER_ORDER.indexOf(cardName) : LENDER_ORDER.length;

  const financed = others
    .filter((option) => lenderOf(option, lenders))
    .filter((option, index, all) => all.findIndex(({ cardName }) => cardName === option.cardName) === index)
    .sort((one, other) => rank(one) - rank(other));
  const { cash, sinpe, ...withCard }: Record<WayToPay, Card[]> = {
    card: allowsCardPayment(freight) ? others.filter(isBankCard) : [],
    installment: financed,
    cash: allowsCashPayment(freight) ? lastOf('cash') : [],
    sinpe: lastOf('sinpe'),
  };

  return [
    ...usual,
    ...Object.values(withCard).flat(),
    ...(checkout === 'steps' ? [...sinpe, ...cash] : [...cash, ...sinpe]),
  ];
}

/** What a customer can enter. The options of the lenders are saved for them. */
export type PaymentKind = Exclude<WayToPay, 'installment'>;

/** What a checkout lets the customer enter: a card, and whatever else is allowed and not listed yet. */
export function kindsToEnter(listed: readonly Card[], freight: Freight | null): PaymentKind[] {
  const isMissing = (kind: PaymentKind) => !listed.some((option) => wayToPay(option) === kind);
  const kinds: Record<PaymentKind, boolean> = {
    card: true,
    cash: isMissing('cash') && allowsCashPayment(freight),
    sinpe: isMissing('sinpe'),
  };
  return (Object.keys(kinds) as PaymentKind[]).filter((kind) => kinds[kind]);
}
