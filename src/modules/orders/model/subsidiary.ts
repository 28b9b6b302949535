import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { asNumber, mapper } from '@/util/wire';

/** A branch of the postal service. The lists of provinces and of cantons fill only that name. */
export interface Subsidiary {
  province: string | null;
  canton: string | null;
  district: string | null;
  code: number | null;
  /** The branch's name. */
  subsidiary: string | null;
  address: string | null;
  phone: string | null;
  schedule: string | null;
}

export const SubsidiaryMapper = mapper<Pick<Subsidiary, 'province' | 'canton'> & SessionModel, Subsidiary>(
  { ...credentials, province: 'provincia', canton: 'canton' },
  {
    province: 'provincia',
    canton: 'canton',
    district: 'distrito',
    code: asNumber('codigo'),
    subsidiary: 'sucursal',
    address: 'direccion',
    phone: 'telefono',
    schedule: 'horario',
  },
);
