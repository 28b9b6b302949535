import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { asFlag, asId, asNumber, mapper, ReplyTable, toQuery, WireTable } from '@/util/wire';
import { productRows } from './product';

/** One tab of the home, as the shop defines it. */
export interface HomeSection {
  sectionId: number;
  sectionName: string;
  order: number;
  /** Hexadecimal digits without "#"; empty for the app's own colour. */
  color: string | null;
  /** "S" shows the tab. */
  visible: string;
  /** One of `AppConfig.lobby`. */
  type: string;
  /** "S" when the tab is drawn from a template, whose kind is `templateType`. */
  template: string | null;
  /** One of `AppConfig.templates`. */
  templateType: string | null;
}

const request: WireTable<SessionModel> = { token: 'token' };

const reply: ReplyTable<HomeSection> = {
  sectionId: asId('id_seccion'),
  sectionName: 'seccion',
  order: asNumber('orden_mostrar'),
  color: 'color',
  visible: asFlag('visible'),
  type: 'tipo',
  template: asFlag('plantilla'),
  templateType: 'tipo_plantilla',
};

export const HomeSectionMapper = mapper(request, reply);

/** Requests one page of a section's products. */
export interface HomeSectionProducts extends SessionModel {
  sectionId: number | null;
  page: number;
  records: number;
}

const productsRequest: WireTable<HomeSectionProducts> = {
  ...credentials,
  sectionId: 'id_seccion',
  page: 'pagina',
  records: 'registros',
};

export const HomeSectionProductsMapper = productRows((products: Partial<HomeSectionProducts>) =>
  toQuery(products, productsRequest),
);
