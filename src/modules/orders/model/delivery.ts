import { Freight } from '@/modules/orders/model/freight';
import { StringUtils } from '@/util/string-utils';

/** Whether the parcel waits at a postal branch, which the customer has to choose. */
export const isBranchPickup = (freight: Freight | null | undefined): boolean =>
  freight?.deliveryCompany === 'CCR' && StringUtils.isNotEmpty(freight.deliverySubsidiary);

export const allowsCardPayment = (freight: Freight | null): boolean =>
  !!freight?.paymentMethod?.includes('TARJETA');

export const allowsCashPayment = (freight: Freight | null): boolean =>
  !!freight?.paymentMethod?.includes('EFECTIVO');
