import { BaseSystem } from '../../core/modules/BaseSystem';
import { UserInfo } from '../../core/session/UserInfo';
import { system } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { HttpLogic } from '../../net/http/HttpLogic';

/** Launch data if the game was opened from a chat of the host. */
export interface RoomLaunch {
  isIMCreate: boolean;
  isIMJoin: boolean;
  roomId: number;
  serverId: number;
}

interface Query {
  _team_action?: string;
  IMRoomId?: string | number;
  IMServerId?: string | number;
}

const query = (): Query => platform.launchOptions?.query ?? {};
const comesFromTalk = ({ _team_action: action, IMRoomId: room }: Query): boolean => action === 'create' || !!room;

/** Game rooms that friends open from a chat of the host, and the host's rewards for them. */
export class IMModel extends BaseSystem {
  getIMParam(): RoomLaunch {
    const none = { isIMCreate: false, isIMJoin: false, roomId: 0, serverId: 0 };
    if (AppInfo.params.imOpen !== 1 || (system.runtime !== 'douyin' && system.runtime !== 'wechat')) return none;
    const { _team_action: action, IMRoomId: room, IMServerId: server } = query();
    const isIMCreate = action === 'create';
    return {
      isIMCreate,
      isIMJoin: !isIMCreate && !!room,
      roomId: Number(room) || 0,
      serverId: Number(server) || 0,
    };
  }

  checkIsIM = (): boolean => this.checkCanIMShare() && comesFromTalk(query());

  checkCanIMShare(): boolean {
    if (!AppInfo.params.imOpen) return false;
    return system.runtime === 'wechat' || (system.runtime === 'douyin' && platform.isSupportIM !== 0);
  }

  private get hasRewards(): boolean {
    return system.runtime === 'wechat' && !!AppInfo.params.imOpen;
  }

  /** Requests a reward from the host. */
  async wxSendReward(rewardId: unknown): Promise<{ errcode: number; order_id: string } | null> {
    if (!this.hasRewards) return null;
    const { UserID: userId, Token: userToken, openId } = UserInfo;
    // The session token proves the identity of the player.
    const body = { rewardId, openId, appId: AppInfo.appId, userId, userToken };
    const reply = await HttpLogic.getInst().requestThirdApi({ func: '/wxRewardOrder.do', method: 'POST', body });
    return reply as unknown as { errcode: number; order_id: string };
  }

  /** Collects a requested reward from the host. */
  async wxGetReward(orderId: string): Promise<void> {
    if (this.hasRewards) await platform.openRewardPage?.(orderId);
  }
}
