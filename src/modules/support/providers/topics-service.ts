/*
 * Reads help topics from the shop in two steps: the rows of the list, then the record of one topic
 * by its id.
 */
import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { ShopClient } from '@/modules/session/providers/shop-client';
import { Topic, TopicDetailMapper, TopicMapper } from '@/modules/support/model/help';

@Injectable({ providedIn: 'root' })
export class TopicsService {
  private readonly shop = inject(ShopClient);

  getTopics(): Observable<Topic[]> {
    return this.shop.everyRow(RESTConfig.WS_QUERY_TOPICS, TopicMapper);
  }

  /**
   * Accepts a whole topic, such as one from `getTopics`, but sends only its `topicId`.
   */
  getTopicsDetails({ topicId }: Topic): Observable<Topic> {
    return this.shop.record(RESTConfig.WS_QUERY_TOPICS_DETAIL, TopicDetailMapper, { topicId });
  }
}
