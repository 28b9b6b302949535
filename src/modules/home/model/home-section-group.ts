import { Product, productPage } from '@/modules/catalogue/model/product';
import { SessionModel } from '@/modules/session/model/session-model';
import { asCode, asId, asKey, asNumber, fromWire, mapper, ReplyTable, toQuery, WireTable } from '@/util/wire';

/** A request about a template section of categories; each call sends the part that it needs. */
interface GroupRequest extends SessionModel {
  groupId: number | string;
  /** One section, or several, each followed by ",". */
  sectionId: number | string;
  pageId: number;
  pageRows: number;
}

const credentials: WireTable<GroupRequest> = { userId: 'id_usuario', token: 'token' };

/** A card of a template section of categories. */
export interface HomeSectionGroup {
  groupId: number | null;
  description: string;
  image: string | null;
}

export const HomeSectionGroupsMapper = mapper<GroupRequest, HomeSectionGroup>(
  { ...credentials, sectionId: 'id_seccion' },
  { groupId: asId('id_grupo'), description: 'descripcion', image: 'imagen' },
);

/** A part of a group, and a tab of its listing. */
export interface HomeSectionByGroup {
  sectionId: number | null;
  description: string;
  image: string | null;
}

export const HomeSectionsByGroupMapper = mapper<GroupRequest, HomeSectionByGroup>(
  { ...credentials, groupId: 'id_grupo' },
  { sectionId: asId('id_seccion'), description: 'descripcion', image: 'imagen' },
);

/** The shop wants the group and the section twice, under two names each. */
const productsRequest: WireTable<GroupRequest & Record<'group' | 'section', number | string>> = {
  ...credentials,
  groupId: 'id_grupo',
  group: 'grupo',
  sectionId: 'id_seccion',
  section: 'seccion',
  pageId: 'pagina',
  pageRows: 'registros',
};

/** What the rows of a group's products name otherwise than all other product rows. */
const productReply: ReplyTable<Product> = {
  groupCriteria: asCode('id_grupo'),
  groupValue: 'etiquetagrupo',
  groupedItems: 'grupo',
  searchQuantity: asNumber('cantidad_disponible'),
  tabGroup: asKey('id_grupo'),
  tabSection: asKey('id_seccion'),
  tabSectionName: asCode('id_seccion'),
};

export const HomeProductsByGroupAndSectionMapper = productPage(
  (page: Partial<GroupRequest>) =>
    toQuery({ ...page, group: page.groupId, section: page.sectionId }, productsRequest),
  (row) => ({ ...fromWire(row, productReply), details: '' }),
);
