import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { asCode, asId, asKey, asNumber, fromWire, mapper, ReplyTable, toQuery, WireTable } from '@/util/wire';
import { Product, productPage } from './product';

/** A request about a section of the home; each call sends the part that it needs. */
export interface SectionRequest extends SessionModel {
  sectionId: number | string;
  sectionType: number | string;
  hallwayId: number | string;
  /** The code of one tab, or those of several, each followed by ",". */
  tabId: number | string;
  pageId: number;
  pageRows: number;
}

/** A titled block of products: 1 featured, 2 of the day, 3 all others. */
export interface SectionType {
  sectionType: number;
  description: string;
}

const typeRequest: WireTable<SectionRequest> = {
  token: 'token',
  sectionId: 'id_seccion',
  userId: 'id_usuario',
};
const typeReply: ReplyTable<SectionType> = {
  sectionType: asNumber('tipo_seccion'),
  description: 'descripcion',
};

export const SectionTypeMapper = mapper(typeRequest, typeReply);

const typeProductsRequest: WireTable<SectionRequest> = {
  ...typeRequest,
  sectionType: 'tipo_seccion',
  pageId: 'pagina',
  pageRows: 'registros',
};

export const ProductSectionTypeMapper = productPage((section: Partial<SectionRequest>) =>
  toQuery(section, typeProductsRequest),
);

/** An aisle of a section. Aisle 0 stands for all of the section's promotions. */
export interface HallwayBySection {
  hallwayId: number;
  description: string;
  /** The picture to show while there are no `images`. */
  image: string | null;
  images: ImageHallway[];
}

const hallwayRequest: WireTable<SectionRequest> = {
  ...credentials,
  sectionId: 'id_seccion',
};
const hallwayReply: ReplyTable<HallwayBySection> = {
  hallwayId: asNumber('id_pasillo'),
  description: 'descripcion',
  image: 'imagen',
};

export const HallwayBySectionMapper = mapper(hallwayRequest, (row): HallwayBySection => ({
  ...fromWire(row, hallwayReply),
  images: [],
}));

export interface ImageHallway {
  imageId: number;
  url: string;
}

const imageRequest: WireTable<SectionRequest> = { ...hallwayRequest, hallwayId: 'id_pasillo' };
const imageReply: ReplyTable<ImageHallway> = { imageId: asId('id_imagen'), url: 'url' };

export const ImageHallwayMapper = mapper(imageRequest, imageReply);

/** A tab of an aisle. */
export interface SectionByHallway {
  sectionId: number;
  hallwayId: number;
  tabId: string | null;
  description: string;
  image: string | null;
}

/** The shop wants the section twice, under two names. */
const tabRequest: WireTable<SectionRequest & { section: SectionRequest['sectionId'] }> = {
  ...hallwayRequest,
  section: 'seccion',
  hallwayId: 'id_pasillo',
};
const tabReply: ReplyTable<SectionByHallway> = {
  sectionId: asId('id_seccion'),
  hallwayId: asNumber('id_pasillo'),
  tabId: asCode('id_pestana'),
  description: 'descripcion',
  image: 'imagen',
};

export const SectionByHallwayMapper = mapper(tabRequest, tabReply);

const hallwayProductsRequest: WireTable<SectionRequest> = {
  ...imageRequest,
  tabId: 'id_pestana',
  pageId: 'pagina',
  pageRows: 'registros',
};

/** What the rows of an aisle's products name otherwise than all other product rows. */
const hallwayProductReply: ReplyTable<Product> = {
  groupCriteria: asCode('id_pasillo'),
  groupValue: 'etiquetagrupo',
  groupedItems: 'grupo',
  searchQuantity: asNumber('cantidad_disponible'),
  tabGroup: asKey('id_pasillo'),
  tabSection: asKey('id_pestana'),
  tabSectionName: asCode('id_pestana'),
};

export const HomeProductsByHallwayAndSectionMapper = productPage(
  (section: Partial<SectionRequest>) => toQuery(section, hallwayProductsRequest),
  (row) => ({ ...fromWire(row, hallwayProductReply), details: '' }),
);
