import { AppConfig } from '@/config/config';
import { Product } from './product';

/** The shop does not count what a distributor holds. */
export const isSoldOut = ({ external, availableUnits }: Partial<Product>): boolean =>
  external !== AppConfig.app.defaultYES && availableUnits === 0;

/** What a customer reads about a product that is out of stock; empty for any other. */
export function unavailableNotice(product: Partial<Product>): string {
  if (!isSoldOut(product)) return '';
  const { availableInDays: days } = product;
  const text = 'Este producto no está disponible';
  return days ? `${text}, volverá en ${days} ${days === 1 ? 'día' : 'días'}.` : `${text}.`;
}
