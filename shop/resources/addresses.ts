/*
 * Lists, adds, changes and removes the delivery addresses that each customer's account holds in an
 * array. All four requests declare the same `KEYS`, so even the listing has to send every address
 * field, in that order. Changing and removing go through `addressNamed`, which looks only among
 * the customer's own addresses.
 */
import { type Resources, Refusal, get } from '../resource';
import type { Account } from '../state/accounts';
import { accepted, only, orBlank } from './rows';

const FIELDS = [
  'pais',
  'provincia',
  'canton',
  'distrito',
  'barrio',
  'direccion',
  'codigopostal',
  'telefono',
  'predeterminada',
] as const;

const KEYS = ['id_usuario', 'id_direccion', 'token', ...FIELDS] as const;

/** An address is kept as it was sent: the app itself takes "S" from the old default address. */
export const addresses: Resources = {
  ConsultaDireccionEnvio: get(KEYS, ({ customer }) =>
    orBlank(customer.addresses, ['id_direccion', ...FIELDS]),
  ),

  AgregarDireccion: get(KEYS, ({ customer, query, world }) => {
    if (query.id_direccion !== '') throw new Refusal(400, 'a new address has no id_direccion yet');
    const address = { id_direccion: world.nextId(), ...only(FIELDS, query) };
    customer.addresses.push(address);
    return [{ ...accepted, ...address }];
  }),

  ModificarDireccion: get(KEYS, ({ customer, query }) => {
    const address = addressNamed(customer, query.id_direccion);
    // Writes into the stored object itself, so the address keeps its place in the list, and its id
    // too, as `FIELDS` does not contain it.
    return [{ ...accepted, ...Object.assign(address, only(FIELDS, query)) }];
  }),

  EliminarDireccion: get(KEYS, ({ customer, query }) => {
    const address = addressNamed(customer, query.id_direccion);
    // `addressNamed` has already thrown if there is no such address; an index of -1 would make
    // `splice` remove the last one.
    customer.addresses.splice(customer.addresses.indexOf(address), 1);
    return [{ ...accepted, ...address }];
  }),
};

function addressNamed({ addresses }: Account, id: string) {
  // The id comes as text and is stored as a number; text that is not a number becomes NaN, which
  // equals nothing and ends in the 404.
  const address = addresses.find(({ id_direccion }) => id_direccion === Number(id));
  if (!address) throw new Refusal(404, `the customer has no address "${id}"`);
  return address;
}
