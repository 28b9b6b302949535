import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { mapper, ReplyTable, WireTable } from '@/util/wire';

/** Reports that a customer wanted more units of a product than there were. */
export interface ProductWithNotAvailable extends Partial<SessionModel> {
  article: string;
  requestedQuantity: number;
  availableQuantity: number;
}

interface Receipt {
  status: string | null;
  message: string | null;
}

const request: WireTable<ProductWithNotAvailable> = {
  ...credentials,
  article: 'articulo',
  requestedQuantity: 'cantidad_solicitada',
  availableQuantity: 'cantidad_disponibles',
};

const reply: ReplyTable<Receipt> = { status: 'estado', message: 'mensaje' };

export const ProductWithNotAvailableMapper = mapper(request, reply);
