/*
 * Describes a chat message as the screen holds it and, separately, the request and reply exchanged
 * with the shop. The mapper at the end joins the English field names to the Spanish ones on the
 * wire.
 */
import { AppConfig } from '@/config/config';
import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { mapper } from '@/util/wire';

/**
 * Merges into the interface of the events module, so the publisher and the subscriber of this
 * event are checked against the same payload.
 */
declare module '@/util/events' {
  interface EventPayloads {
    [AppConfig.event.CHAT_RECEIVED]: { message: ChatMessage; time: number };
  }
}

export interface ChatMessage {
  messageId: string;
  userId: string;
  userName: string;
  userAvatar: string;
  toUserId: string;
  /** Milliseconds since the epoch. */
  time: number;
  /** Plain text. */
  message: string;
  status: 'pending' | 'success';
  /** The customer requests, the agent responds. */
  type: 'request' | 'response';
}

export interface UserInfo {
  id: string;
  name: string;
  avatar: string;
}

export interface ChatMessageRequest extends SessionModel {
  name: string;
  content: string;
  id_Representative: string;
  /** Milliseconds since the epoch. */
  date: number;
}

export interface ChatMessageResult {
  state: string | null;
  message: string | null;
}

/**
 * The spread covers the fields that the request inherits from `SessionModel`; the second table
 * works on the reply, reading `estado` into `state`.
 */
export const ChatMessageMapper = mapper<ChatMessageRequest, ChatMessageResult>(
  {
    ...credentials,
    name: 'nombre',
    content: 'contenido',
    id_Representative: 'id_representante',
    date: 'fecha',
  },
  { state: 'estado', message: 'mensaje' },
);
