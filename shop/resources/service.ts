import { type Resources, get } from '../resource';

/** What the app asks about the shop and itself. */
export const service: Resources = {
  '/corporate/pirel/global/v1/health/oracle': get([], ({ world }) => ({
    status: world.health,
    message: world.health === 'up' ? '' : 'La base de datos no responde',
  })),
  ConsultaVersion: get(['version'], () => [{ cambio: 'N' }]),
  ConsultaValorarApp: get(['usuario'], () => ['N']),
  ConsultaUrlCompartir: get([], () => ['https://tienda.quobi.test/']),
};
