import { SessionModel } from '@/modules/session/model/session-model';
import { asCode, fromWire, mapper, readCode, ReplyTable, rowOf, toQuery, WireTable } from '@/util/wire';

/** A picture of a carousel or banner strip, and where a tap on it leads. */
export interface CarruselImage {
  imageId: string | null;
  /** What the picture says, or the name of its file. */
  description: string | null;
  image: string | null;
  imageType: string | null;
  showProductCode: string | null;
  showCategoryId: string | null;
  showFamilyId: string | null;
  showSubFamilyId: string | null;
  showList: string | null;
  showBrand: string | null;
  showProvider: string | null;
  /** False once the picture has failed to load. */
  verified: boolean;
}

/** One page of the products behind a banner. */
interface BannerPage extends SessionModel {
  pageId: number | null;
  pageRows: number | null;
}

const request: WireTable<SessionModel> = { token: 'token', userId: 'id_usuario' };

const bannerRequest: WireTable<BannerPage & CarruselImage> = {
  token: 'token',
  userId: 'id_usuario',
  pageId: 'pagina',
  pageRows: 'registros',
  showList: 'id_lista',
  showBrand: 'marca',
  showProvider: 'id_proveedor',
};

const reply: ReplyTable<CarruselImage> = {
  description: 'descripcion',
  image: 'imagen',
  imageType: 'multimedio',
  showProductCode: asCode('articulo'),
  showCategoryId: asCode('id_categoria'),
  showFamilyId: asCode('id_familia'),
  showSubFamilyId: asCode('id_subfamilia'),
  showList: asCode('lista_articulos'),
  showBrand: asCode('marca'),
  showProvider: asCode('proveedor'),
};

export const CarruselImageMapper = {
  ...mapper(request, (row): CarruselImage => {
    const { id_imagen } = rowOf(row);
    const picture = fromWire(row, reply);
    return { ...picture, imageId: readCode(id_imagen) ?? picture.description, verified: true };
  }),
  convertBannerModelToRequest: (page: Partial<BannerPage & CarruselImage>) => toQuery(page, bannerRequest),
};
