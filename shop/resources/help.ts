import { deliveryTimes } from '../catalogue/data/delivery';
import { type Resources, Refusal, get } from '../resource';
import { SESSION_KEYS, accepted } from './rows';

type Entry = [title: string, html: string];

const questions: Entry[] = [
  [
    '¿Cuánto tarda en llegar mi pedido?',
    `<p>En la Gran Área Metropolitana, <b>${deliveryTimes.metropolitan}</b>; en el resto del país, ${deliveryTimes.elsewhere}.</p>`,
  ],
  [
    '¿Cómo puedo pagar?',
    '<ul><li>Con tarjeta de crédito o débito</li><li>Con SINPE Móvil</li><li>En cuotas</li><li>En efectivo contra entrega</li></ul>',
  ],
  [
    '¿Dónde veo el estado de mi pedido?',
    '<p>En su historial de pedidos. También le avisamos de cada paso en <b>Notificaciones</b>.</p>',
  ],
  [
    '¿Qué hago si un producto llega dañado o no es el que pedí?',
    '<p>Solicite la devolución desde el menú, con unas fotos del producto. Tiene <b>60 días</b>.</p>',
  ],
  [
    '¿Recibo factura electrónica?',
    '<p>Sí, en su correo. Al pagar puede indicar a nombre de quién la quiere.</p>',
  ],
  [
    '¿Cómo uso un cupón o una tarjeta de regalo?',
    '<p>Escriba el código antes de pagar y verá el descuento en el total. Una tarjeta de regalo paga los productos, no la entrega, y sirve para una sola compra.</p>',
  ],
];

const topics: Entry[] = [
  ['Mi cuenta', '<p>En su perfil puede cambiar sus datos, su contraseña y sus direcciones.</p>'],
  [
    'Envíos y entregas',
    '<p>Entregamos en todo el país de lunes a sábado. También puede recoger su pedido.</p>',
  ],
  [
    'Garantías',
    `<p><img src="/pictures/rararuzararodururari/Rot-zoom-35x35.gif" height="20" alt=""> Conserve su factura: la garantía corre desde el día de la entrega.</p>
    <img src="/pictures/rararuzararodururari/0100001_2_600.jpg" width="600" height="200" alt="Celulares">
    <table width="600">
      <tr><th width="300">Producto</th><th width="300">Dónde se tramita</th></tr>
      <tr><td>Celulares y computadoras</td><td>https://www.quobi.test/garantias/tecnologia/centros-de-servicio-autorizados</td></tr>
      <tr><td>Todo lo demás</td><td>En el centro de atención</td></tr>
    </table>`,
  ],
];

const PAGING = ['pagina', 'registros'] as const;
const QUESTION_KEYS = [...SESSION_KEYS, 'id_pregunta', ...PAGING] as const;
const CHAT_KEYS = [...SESSION_KEYS, 'nombre', 'contenido', 'id_representante', 'fecha'] as const;

/** Ids count from 1. */
function entryOf(entries: Entry[], id: string): Entry {
  const entry = entries[Number(id) - 1];
  if (!entry) throw new Refusal(404, `there is no entry "${id}"`);
  return entry;
}

export const help: Resources = {
  ConsultaPregFrec: get(QUESTION_KEYS, () =>
    questions.map(([pregunta], index) => ({ id_pregunta: index + 1, pregunta })),
  ),
  ConsultaInfPregFrec: get(QUESTION_KEYS, ({ query }) => {
    const [title, html] = entryOf(questions, query.id_pregunta);
    return [{ id_pregunta: Number(query.id_pregunta), informacion: `<h2>${title}</h2>${html}` }];
  }),

  ConsultaTopicos: get([...SESSION_KEYS, ...PAGING], () =>
    topics.map(([descripcion], index) => ({ id_topico: index + 1, descripcion })),
  ),
  ConsultaInfTopicos: get([...SESSION_KEYS, ...PAGING, 'id_topico'], ({ query }) => {
    const [title, html] = entryOf(topics, query.id_topico);
    return [{ id_topico: Number(query.id_topico), informacion: `<h2>${title}</h2>${html}` }];
  }),

  EnviarMensaje: get(CHAT_KEYS, () => [accepted]),
  RecibirMensaje: get(CHAT_KEYS, () => [{ estado: 0, mensaje: '¿En qué le podemos ayudar?' }]),
};
