import { productPage } from '@/modules/catalogue/model/product';
import { ListingTab } from '@/modules/listings/model/aisle';
import { SessionModel } from '@/modules/session/model/session-model';
import {
  asCode,
  asFlag,
  asKey,
  asNumber,
  fromWire,
  mapper,
  ReplyTable,
  toQuery,
  WireTable,
} from '@/util/wire';

/** An aisle of the supermarket. */
export interface MiSuperGroup {
  code: string;
  name: string;
  /** "S" when the aisle is shown. */
  visible: string;
  order: number;
  /** Null until they have been read. */
  images: MiSuperImage[] | null;
}

export interface MiSuperImage {
  id: string | null;
  url: string | null;
}

export interface MiSuperGroupSection extends ListingTab {
  /** "S" when the section is shown. */
  visible: string;
}

interface MiSuperRequest extends SessionModel {
  code: string;
  /** One section, or several, each followed by ",". */
  section: string;
  pageId: number;
  pageRows: number;
}

const request: WireTable<MiSuperRequest> = { token: 'token', userId: 'id_usuario' };
const aisleRequest: WireTable<MiSuperRequest> = { ...request, code: 'id_pasillo' };

/** Aisles and sections differ only in the name of their code. */
function readEntry(row: unknown, code: string): MiSuperGroupSection {
  const entry = fromWire<MiSuperGroupSection>(row, {
    code: asCode(code),
    key: asKey(code),
    name: 'nombre',
    visible: asFlag('visible'),
    order: asNumber('orden'),
  });
  return { ...entry, order: entry.order || 1 };
}

export const MiSuperMapper = mapper(request, (row): MiSuperGroup => ({
  ...readEntry(row, 'id_pasillo'),
  images: null,
}));

const imageReply: ReplyTable<MiSuperImage> = { id: 'id_imagen', url: 'url' };

export const MiSuperImageMapper = mapper(aisleRequest, imageReply);

export const MiSuperGroupSectionMapper = mapper(aisleRequest, (row) => readEntry(row, 'id_seccion'));

/** The shop wants the section twice, under two names. */
const productsRequest: WireTable<MiSuperRequest & { again: string }> = {
  ...aisleRequest,
  section: 'id_seccion',
  again: 'seccion',
  pageId: 'pagina',
  pageRows: 'registros',
};

export const MiSuperGroupSectionProductsMapper = productPage((page: Partial<MiSuperRequest>) =>
  toQuery({ ...page, again: page.section }, productsRequest),
);
