import { Product, productPage } from '@/modules/catalogue/model/product';
import { SessionModel } from '@/modules/session/model/session-model';
import { asNumber, fromWire, ReplyTable, toQuery, WireTable } from '@/util/wire';

interface GroupPage extends SessionModel {
  groupId: number | string;
  /** One section, or several, each followed by ",". */
  section: number | string;
  pageId: number;
  pageRows: number;
}

/** The shop wants the group and the section twice, under two names. */
const groupRequest: WireTable<GroupPage & Record<'groupAgain' | 'sectionAgain', number | string>> = {
  userId: 'id_usuario',
  token: 'token',
  groupId: 'id_grupo',
  groupAgain: 'grupo',
  section: 'id_seccion',
  sectionAgain: 'seccion',
  pageId: 'pagina',
  pageRows: 'registros',
};

/** What these rows name otherwise than all other product rows. */
const groupReply: ReplyTable<Product> = {
  groupCriteria: 'id_grupo',
  groupValue: 'etiquetagrupo',
  groupedItems: 'grupo',
  searchQuantity: asNumber('cantidad_disponible'),
  tabGroup: 'id_grupo',
  tabSection: 'id_seccion',
  tabSectionName: 'id_seccion',
};

/** The products of a group in a categories template. */
export const HomeProductsByGroupAndSectionMapper = productPage(
  (page: Partial<GroupPage>) =>
    toQuery({ ...page, groupAgain: page.groupId, sectionAgain: page.section }, groupRequest),
  (row) => ({ ...fromWire(row, groupReply), details: '' }),
);

const offersRequest: WireTable<GroupPage> = {
  token: 'token',
  userId: 'id_usuario',
  groupId: 'id_pasillopromo',
  pageId: 'pagina',
  pageRows: 'registros',
};

/** The products of an aisle of the promotions. */
export const OfferGroupProductsMapper = productPage((page: Partial<GroupPage>) =>
  toQuery(page, offersRequest),
);
