import { Product } from './product';

/** What a customer reads about a product that is out of stock; empty for any other. */
export function unavailableNotice({ availableUnits, availableInDays: days }: Partial<Product>): string {
  if (availableUnits !== 0) return '';
  const text = 'Este producto no está disponible';
  return days ? `${text}, volverá en ${days} ${days === 1 ? 'día' : 'días'}.` : `${text}.`;
}
