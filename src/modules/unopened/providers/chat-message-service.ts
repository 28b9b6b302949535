import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { Request, ShopClient } from '@/modules/session/providers/shop-client';
import {
  ChatMessageMapper,
  ChatMessageRequest,
  ChatMessageResult,
} from '@/modules/unopened/model/chat-message';

/** The shop's side of the chat. The screen does not use it yet: it runs on `ChatService`'s samples. */
@Injectable({ providedIn: 'root' })
export class ChatMessageService {
  private readonly shop = inject(ShopClient);

  callChatMessage(message: Request<ChatMessageRequest>): Promise<ChatMessageResult> {
    return this.shop.write(RESTConfig.WS_CHAT_MESSAGE, ChatMessageMapper, message);
  }

  receiveChatMessage(request: Partial<ChatMessageRequest>): Observable<ChatMessageResult> {
    return this.shop.record(RESTConfig.WS_RECEIVE_MESSAGE, ChatMessageMapper, request);
  }
}
