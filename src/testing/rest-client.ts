import { RESTClient } from '@/util/rest-client';

/** A REST client whose requests a test answers; what it makes of the replies is its own. */
export function restClient(answers: Partial<Pick<RESTClient, 'get' | 'getFirst'>>): RESTClient {
  return Object.assign(Object.create(RESTClient.prototype), answers);
}
