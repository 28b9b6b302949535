import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { mapper } from '@/util/wire';

export interface HelpEntry {
  description: string | null;
  /** The answer, in HTML. A list may leave it out. */
  information?: string | null;
}

export interface FAQ extends HelpEntry {
  faqId: string | null;
}

export interface Topic extends HelpEntry {
  topicId: string | null;
}

/** The lists come whole, so their paging is always sent empty. */
type HelpRequest = SessionModel & { page: number; registry: number };

const paging = { page: 'pagina', registry: 'registros' };
const topic = { topicId: 'id_topico', description: 'descripcion', information: 'informacion' };

export const FAQMapper = mapper<HelpRequest & FAQ, FAQ>(
  { ...credentials, faqId: 'id_pregunta', ...paging },
  { faqId: 'id_pregunta', description: 'pregunta', information: 'informacion' },
);

export const TopicMapper = mapper<HelpRequest, Topic>({ ...credentials, ...paging }, topic);

export const TopicDetailMapper = mapper<HelpRequest & Topic, Topic>(
  { ...credentials, ...paging, topicId: 'id_topico' },
  topic,
);
