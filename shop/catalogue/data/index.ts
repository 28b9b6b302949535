import type { CategoryTable } from '../tables';
import { appliances } from './appliances';
import { automotive } from './automotive';
import { babies } from './babies';
import { beauty } from './beauty';
import { cleaning } from './cleaning';
import { drinks } from './drinks';
import { fashion } from './fashion';
import { hardware } from './hardware';
import { health } from './health';
import { home } from './home';
import { office } from './office';
import { pets } from './pets';
import { sports } from './sports';
import { supermarket } from './supermarket';
import { technology } from './technology';
import { toys } from './toys';

/** In the order of the shop. A category's place makes the codes of its products: add at the end. */
export const tables: CategoryTable[] = [
  technology,
  appliances,
  home,
  supermarket,
  fashion,
  beauty,
  health,
  drinks,
  cleaning,
  babies,
  pets,
  toys,
  sports,
  office,
  hardware,
  automotive,
];
