/*
 * Plays both sides of a chat without a server. The opening messages come from a bundled JSON file;
 * each message sent is echoed by the agent. The echo does not come back from `sendMsg` but as a
 * `CHAT_RECEIVED` event, so a screen has to listen for that event to show it.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { ChatMessage, UserInfo } from '@/modules/unopened/model/chat-message';
import { Events } from '@/util/events';
import { wait } from '@/util/wait';

const CUSTOMER: UserInfo = { id: '506000000000000001', name: 'María', avatar: 'assets/chat/user.jpg' };
export const AGENT: UserInfo = {
  id: '506000000000000002',
  name: 'Sofía',
  avatar: './assets/chat/to-user.png',
};

/** A sample conversation, and an agent who repeats what she is told. */
@Injectable({ providedIn: 'root' })
export class ChatService {
  private readonly events = inject(Events);
  private readonly http = inject(HttpClient);

  getMsgList(): Observable<ChatMessage[]> {
    return this.http
      .get<{ array: ChatMessage[] }>('assets/chat/mock/msg-list.json')
      .pipe(map(({ array }) => array));
  }

  getUserInfo(): UserInfo {
    return CUSTOMER;
  }

  /**
   * Resolves after up to a second, before the echo is published; that follows up to 1.8 seconds
   * later.
   */
  async sendMsg(message: ChatMessage): Promise<void> {
    await wait(Math.random() * 1000);
    this.mockNewMsg(message);
  }

  mockNewMsg({ message: text }: ChatMessage): void {
    // The spread comes first, so that 'success' and 'response' replace the 'pending' and 'request'
    // of a new message.
    const message: ChatMessage = {
      ...newMessage(AGENT, CUSTOMER, text),
      status: 'success',
      type: 'response',
    };
    setTimeout(
      () => this.events.publish(AppConfig.event.CHAT_RECEIVED, { message, time: Date.now() }),
      Math.random() * 1800,
    );
  }
}

/**
 * The id is the creation time in milliseconds as text, the same moment as `time`.
 */
export function newMessage(from: UserInfo, to: UserInfo, message: string): ChatMessage {
  const time = Date.now();
  return {
    messageId: String(time),
    userId: from.id,
    userName: from.name,
    userAvatar: from.avatar,
    toUserId: to.id,
    time,
    message,
    status: 'pending',
    type: 'request',
  };
}
