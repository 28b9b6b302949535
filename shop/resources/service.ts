import { type Resources, get, post } from '../resource';
import { accepted } from './rows';

/** Health, version and other resources about the shop and the app themselves. */
export const service: Resources = {
  '/corporate/pirel/global/v1/health/oracle': get([], ({ world }) => ({
    status: world.health,
    message: world.health === 'up' ? '' : 'La base de datos no responde',
  })),
  // Purchases and failures are logged here, to be read by people.
  RegistraErrorBitacora: post(
    [
      'id_usuario',
      'token',
      'fecha',
      'dispositivo',
      'dispositivoVersion',
      'appVersion',
      'funcionalidad',
      'trama',
    ],
    ({ customer }) => ({ ...accepted, id_usuario: customer.id }),
  ),
  ConsultaVersion: get(['version'], () => [{ cambio: 'N' }]),
  ConsultaValorarApp: get(['usuario'], () => ['N']),
  ConsultaUrlCompartir: get([], () => ['https://tienda.quobi.test/']),
};
