/*
 * Sends a friend's invitation to the shop in a single write and maps the answer. It keeps no state
 * and catches nothing, so a failed write rejects for the caller to handle.
 */
import { inject, Injectable } from '@angular/core';
import { RESTConfig } from '@/config/rest-config';
import { Request, ShopClient } from '@/modules/session/providers/shop-client';
import {
  InviteFriendMapper,
  InviteFriendRequest,
  InviteFriendResponse,
} from '@/modules/unopened/model/invite-friend';

@Injectable({ providedIn: 'root' })
export class InviteFriendService {
  private readonly shop = inject(ShopClient);

  /** Any row counts as sent. */
  sendFriendInvitation(friend: Request<InviteFriendRequest>): Promise<InviteFriendResponse> {
    return this.shop.writeRow(RESTConfig.WS_INVITE_FRIEND, InviteFriendMapper, friend);
  }
}
