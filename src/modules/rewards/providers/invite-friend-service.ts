import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import {
  InviteFriendMapper,
  InviteFriendRequest,
  InviteFriendResponse,
} from '@/modules/rewards/model/referral';
import { Request, ShopClient } from '@/modules/session/providers/shop-client';

@Injectable({ providedIn: 'root' })
export class InviteFriendService {
  private readonly shop = inject(ShopClient);

  /** Any row counts as sent; a response without one rejects. */
  async sendFriendInvitation(friend: Request<InviteFriendRequest>): Promise<InviteFriendResponse> {
    const [response] = await firstValueFrom(
      this.shop.list(RESTConfig.WS_INVITE_FRIEND, InviteFriendMapper, friend),
    );
    if (!response) throw new Error('The shop has not confirmed the invitation');
    return response;
  }
}
