/*
 * Serves a fixed catalogue of security questions and keeps a customer's chosen question with its
 * answer on the account. Adding, changing and deleting work on `customer.questions` of the
 * signed-in customer. Reading also works without a session, for a customer who presents a matching
 * recovery token. Ids arrive as text and are stored as numbers, so lookups convert them first.
 */
import { type Resources, Refusal, get } from '../resource';
import type { Account } from '../state/accounts';
import { SESSION_KEYS } from './rows';

const KEYS = [...SESSION_KEYS, 'id_pregunta', 'respuesta'] as const;

const catalogue = [
  '¿Cómo se llamaba su primera mascota?',
  '¿En qué cantón nació su madre?',
  '¿Cuál era su comida favorita en la infancia?',
  '¿Cómo se llamaba la escuela en la que cursó el primer grado de primaria?',
  '¿Cuál es el segundo nombre de su abuelo paterno?',
].map((descripcion, index) => ({ id_pregunta: index + 1, descripcion }));

export const securityQuestions: Resources = {
  TraePreguntasSeguridad: get([], () => catalogue),

  // Customers who recover their password have no session. They send the `recoveryToken` from the answer of
  // `ExisteCorreo`.
  TraePreguntasSeguridadUsuario: get(KEYS, (context) => {
    const { id_usuario: id, token } = context.query;
    // The id and the token must both match one account. Otherwise `context.customer` is read,
    // which refuses with 401 when there is no session.
    const recovering = context.world.accounts.find(
      (account) => account.id === Number(id) && account.recoveryToken === Number(token),
    );
    return (recovering ?? context.customer).questions;
  }),

  AgregarPregSeguridad: get(KEYS, ({ customer, query }) => {
    const question = { id_pregunta: Number(query.id_pregunta), respuesta: query.respuesta };
    // Catalogue ids run from 1 to 5, so "6" is refused, and so is "abc", which becomes NaN and
    // equals no id.
    if (!catalogue.some(({ id_pregunta }) => id_pregunta === question.id_pregunta))
      throw new Refusal(404, `there is no question "${query.id_pregunta}"`);
    // An account gets at most one question here; another can be added after the first is deleted.
    if (customer.questions.length > 0) throw new Refusal(400, 'the customer has a question already');
    customer.questions.push(question);
    return [question];
  }),

  ActualizarPregSeguridad: get(KEYS, ({ customer, query }) => [
    Object.assign(ownQuestion(customer, query.id_pregunta), { respuesta: query.respuesta }),
  ]),

  EliminarPregSeguridad: get(KEYS, ({ customer, query }) => {
    const question = ownQuestion(customer, query.id_pregunta);
    customer.questions = customer.questions.filter((other) => other !== question);
    return [question];
  }),
};

/**
 * Returns the stored object itself, not a copy: the update writes into it, and the deletion finds
 * it again by identity.
 */
function ownQuestion({ questions }: Account, id: string) {
  const question = questions.find(({ id_pregunta }) => id_pregunta === Number(id));
  if (!question) throw new Refusal(404, `the customer has no question "${id}"`);
  return question;
}
