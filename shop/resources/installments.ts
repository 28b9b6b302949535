import { pricesOf } from '../catalogue';
import { lenders, plansOf } from '../catalogue/data/lenders';
import { posterPicture } from '../pictures';
import { type RequestContext, type Resources, Refusal, get } from '../resource';
import { accepted, productNamed } from './rows';

const LOG_KEYS = ['proceso_nombre', 'descripcion', 'estado', 'usuario', 'token', 'entidad'] as const;

/**
 * These requests send the customer's id as `idusuario` or `usuario`. The server compares only an `id_usuario` with the
 * token, so each of these resources calls `checkOwner`.
 */
export const installments: Resources = {
  ConsultaCuotas: get(['medio', 'token', 'idusuario'], ({ customer, query }) => {
    checkOwner(customer, query.idusuario);
    if (query.medio !== 'app') throw new Refusal(400, '"medio" is "app"');
    return lenders.map(({ id, name, programme, colour }) => ({
      id_config: id,
      descripcion: name,
      img: posterPicture({ headline: name, icons: [], colour, width: 300, height: 100 }),
      programa: programme,
    }));
  }),

  ConsultaCuotasDetXArt: get(['idConfig', 'token', 'idusuario', 'codarticulo'], ({ customer, query }) => {
    checkOwner(customer, query.idusuario);
    const lender = lenders.find(({ id }) => id === Number(query.idConfig));
    if (!lender) throw new Refusal(404, `there is no lender "${query.idConfig}"`);

    const product = productNamed(query.codarticulo);
    return plansOf(lender, product, pricesOf(product).price).map(({ id, months, programme, interest }) => ({
      id_det_config: id,
      id_config: lender.id,
      cuota: months,
      descripcion: id === 0 ? 'Un solo pago' : `${months} meses`,
      programa_cuota: programme,
      interes_estado: interest ? 'A' : 'I',
      estado: 'A',
    }));
  }),

  AgregarBitacoraCredix: get(LOG_KEYS, ({ customer, query }) => {
    checkOwner(customer, query.usuario);
    const { usuarioId, tarjeta } = JSON.parse(query.descripcion) as Record<string, unknown>;
    checkOwner(customer, String(usuarioId));
    if (tarjeta && !/^XXXX/.test(String(tarjeta))) throw new Refusal(400, '"tarjeta" is not masked');
    return [accepted];
  }),
};

function checkOwner({ id }: RequestContext['customer'], sent: string): void {
  if (id !== Number(sent)) throw new Refusal(401, 'the token is that of another customer');
}
