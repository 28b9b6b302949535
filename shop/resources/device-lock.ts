import { type Resources, Refusal, get } from '../resource';
import { accepted } from './rows';

const KEYS = ['id_usuario', 'token', 'imei', 'uuid', 'ip'] as const;

/** Only a phone that is registered may buy. To lock one, a test orders another "estado" as the next answer. */
export const deviceLock: Resources = {
  RegistraIMEI: get(KEYS, ({ customer, query, world }) => {
    checkPhone(query);
    world.phones.add(query.uuid || query.imei);
    return [{ ...accepted, id_usuario: customer.id }];
  }),

  ConsultaIMEI: get(KEYS, ({ customer, query, world }) => {
    checkPhone(query);
    return world.phones.has(query.uuid || query.imei) ? [{ id_usuario: customer.id, estado: 'ACTIVO' }] : [];
  }),
};

function checkPhone({ imei, uuid, ip }: Record<(typeof KEYS)[number], string>): void {
  if ((imei === '') === (uuid === '') || ip !== '')
    throw new Refusal(400, 'a phone is named by its imei or by its uuid, and by nothing else');
}
