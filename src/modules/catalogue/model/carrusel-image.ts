import { SessionModel } from '@/modules/session/model/session-model';
import { fromWire, mapper, readText, ReplyTable, rowOf, toQuery, WireTable } from '@/util/wire';

/** A picture of a carousel or banner strip, and where a tap on it leads. */
export interface CarruselImage {
  imageId: string | null;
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
  image: 'imagen',
  imageType: 'multimedio',
  showProductCode: 'articulo',
  showCategoryId: 'id_categoria',
  showFamilyId: 'id_familia',
  showSubFamilyId: 'id_subfamilia',
  showList: 'lista_articulos',
  showBrand: 'marca',
  showProvider: 'proveedor',
};

export const CarruselImageMapper = {
  ...mapper(request, (row): CarruselImage => {
    const { id_imagen, descripcion } = rowOf(row);
    return { ...fromWire(row, reply), imageId: readText(id_imagen || descripcion), verified: true };
  }),
  convertBannerModelToRequest: (page: Partial<BannerPage & CarruselImage>) => toQuery(page, bannerRequest),
};
