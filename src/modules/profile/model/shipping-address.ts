import { SessionModel } from '@/modules/session/model/session-model';
import { asFlag, asNumber, Field, mapper, readText, ReplyTable, WireTable } from '@/util/wire';
import { AddressZone } from './geozones';

interface Address {
  directionId: number;
  country: string;
  province: string;
  canton: string;
  district: string;
  /** "00" for a ward that the geozones do not have. */
  ward: string;
  direction: string;
  postCode: string;
  phone: string;
  /** "S" for the customer's default address, else "N". */
  default: string;
  state: string;
  message: string;
  /** Attached by the screens; never sent. */
  zone: AddressZone;
}

/** A delivery address. */
export type ShippingAddress = { [F in keyof Address]?: Address[F] | null };

/** Every code has two digits at least: the shop may hold it as a number, without the zero in front. */
const asZoneCode = (name: string): Field<string> => ({
  name,
  read: (value) => (typeof value === 'number' ? String(value).padStart(2, '0') : readText(value)),
});

const place = {
  country: 'pais',
  province: asZoneCode('provincia'),
  canton: asZoneCode('canton'),
  district: asZoneCode('distrito'),
  ward: asZoneCode('barrio'),
  direction: 'direccion',
  postCode: 'codigopostal',
  phone: 'telefono',
  default: asFlag('predeterminada'),
};

const request: WireTable<ShippingAddress & SessionModel> = {
  userId: 'id_usuario',
  directionId: 'id_direccion',
  token: 'token',
  ...place,
};

const reply: ReplyTable<ShippingAddress> = {
  directionId: asNumber('id_direccion'),
  ...place,
  state: 'estado',
  message: 'mensaje',
};

export const ShippingAddressMapper = mapper(request, reply);
