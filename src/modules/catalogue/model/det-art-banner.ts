import { asNumber, mapper, ReplyTable } from '@/util/wire';

/** A reason to buy here, shown on the product screen. */
export interface DetArtBanner {
  Orden: number | null;
  Imagen: string | null;
  /** What a tap explains: "envio", "pago", "garantia" or "satisfaccion". */
  Descripcion: string | null;
}

const reply: ReplyTable<DetArtBanner> = {
  Orden: asNumber('Orden'),
  Imagen: 'Imagen',
  Descripcion: 'Descripcion',
};

export const DetArtBannerMapper = mapper({}, reply);
