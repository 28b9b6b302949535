import { products } from '../catalogue';
import { type Resources, Page, get } from '../resource';

/** The words of the products' names and brands, each once. */
const words = new Set(
  products.flatMap(({ name, brand }) => `${name} ${brand}`.toLowerCase().match(/\p{L}{3,}/gu) ?? []),
);

const file = new Page('text/plain', [...words].sort(new Intl.Collator('es').compare).join('\n'));

/** What the search suggests while a customer types. */
export const wordList: Resources = {
  '/web/util/palabras-buscador-quobi/files/datos.txt': get([], () => file),
};
