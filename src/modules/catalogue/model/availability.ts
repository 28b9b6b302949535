import { AppConfig } from '@/config/config';
import { Product } from './product';

/**
 * What a customer reads about a product that is out of stock; empty for any other. The shop does not count what a
 * distributor holds.
 */
export function unavailableNotice({
  external,
  availableUnits,
  availableInDays: days,
}: Partial<Product>): string {
  if (external === AppConfig.app.defaultYES || availableUnits !== 0) return '';
  const text = 'Este producto no está disponible';
  return days ? `${text}, volverá en ${days} ${days === 1 ? 'día' : 'días'}.` : `${text}.`;
}
