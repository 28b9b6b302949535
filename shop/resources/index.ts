import type { Resources } from '../resource';
import { accounts } from './accounts';
import { catalogue } from './catalogue';
import { home } from './home';
import { orders } from './orders';
import { service } from './service';

/** Every resource of every area; a new area adds its table here. */
export const resources: Resources = {
  ...service,
  ...accounts,
  ...catalogue,
  ...home,
  ...orders,
};
