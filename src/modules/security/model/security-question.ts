import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { asId, mapper } from '@/util/wire';

/** A question of the shop's catalogue. */
export interface SecurityQuestion {
  id: number | null;
  description: string | null;
}

/** The question that a customer has chosen, with the answer as they typed it. */
export interface SecurityUserQuestion {
  questionId: number | null;
  answer: string | null;
  /** Its entry in the catalogue, where that has been looked up. */
  question?: SecurityQuestion;
}

declare module '@/modules/session/model/session-keys' {
  interface SessionAttributes {
    /** The catalogue, and the customer's pick from it, between the question's form and its picker. */
    securityQuestions: SecurityQuestion[];
    selectedQuestion: SecurityQuestion;
  }
}

export const SecurityQuestionMapper = mapper<object, SecurityQuestion>(
  {},
  { id: asId('id_pregunta'), description: 'descripcion' },
);

export const SecurityUserQuestionMapper = mapper<SessionModel & SecurityUserQuestion, SecurityUserQuestion>(
  { ...credentials, questionId: 'id_pregunta', answer: 'respuesta' },
  { questionId: asId('id_pregunta'), answer: 'respuesta' },
);
