import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UserInfo } from '../../core/session/UserInfo';
import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { frame, storage, system } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { GameServer } from '../../net/clock/GameServer';
import { PushId, type PushOf, RequestId } from '../../net/protocol/messages';
import type { Claimed, Invited, Shares } from './messages';
import type { ShareStep } from './rules';

/** The friends who have joined by the player's invitations. */
export class InviteData implements Invited {
  inviteCount = 0;
  inviteRewardStatus: Invited['inviteRewardStatus'] = {};
  inviteRebateList: Invited['inviteRebateList'] = {};
}

const LAST_DAY = 'lastShareDay';

/** Shows the claimed rewards. Returns false if there are none. */
function take({ rewardInfo, rewards }: Claimed): boolean {
  const reward = rewardInfo ?? rewards;
  if (reward) registry.get('GetRewardView')?.Open(reward);
  return !!reward;
}

const changed = (): void => dispatch(MessageDef.INVITE_DATE_UPDATA);

/** Invitations that the player sends through the host, and their rewards. */
export class InviteModel extends BaseSystem {
  readonly inviteData = new InviteData();
  /** The server day of the player's last invitation. */
  lastShareDay = 0;
  firstInvite = false;
  getDailyReward = false;
  private _hasInviteReward = false;
  private mTotalInviteData: Required<Shares> | undefined;
  private rebateData = { rebateRate: 0, maxWelfare: 0 };
  /** Description of the reward that the host itself offers. */
  private youyijinDesc = '';
  private isAsked = false;

  constructor() {
    super();
    this.regNetMsg(PushId.inviteInfo, this.OnInviteInfoUpdate);
  }

  // ---- server data

  private OnInviteInfoUpdate(info: PushOf<typeof PushId.inviteInfo>): void {
    const { totalInvite, rebateData, first, dailyReward } = info;
    if (totalInvite) this.mTotalInviteData = { ...totalInvite, record: totalInvite.record ?? [] };
    if (rebateData) this.rebateData = rebateData;
    this.firstInvite = first ?? this.firstInvite;
    this.getDailyReward = dailyReward ?? this.getDailyReward;
    this.lastShareDay = Number(storage.getItem(this.dayKey)) || 0;
    changed();
    // A friend may have joined: load the details again.
    if (this.isAsked) this.refreshInviteData();
  }

  override OnDayTimer(): void {
    this.getDailyReward = false;
    if (this.mTotalInviteData) this.mTotalInviteData.dayCount = 0;
    changed();
  }

  refreshInviteData(): void {
    this.isAsked = true;
    this.Rpc(RequestId.invited, {}, (reply) => {
      Object.assign(this.inviteData, reply);
      this.checkInviteReward();
      dispatch(MessageDef.INVITE_REBATE_DATA_UPDATE);
      changed();
    });
  }

  async refreshYouYiJinData(): Promise<void> {
    if (system.runtime !== 'douyin') return;
    const promise = await platform.getIncentiveTaskShareInfo();
    if (!promise) return;
    this.youyijinDesc = promise;
    dispatch(MessageDef.INVITE_YOUYIJIN_DATA_UPDATE);
  }

  private checkInviteReward(): void {
    const { inviteCount, inviteRewardStatus: taken } = this.inviteData;
    const friends = records(GameModules.Config.InviteRewardConfig).slice(0, inviteCount);
    this._hasInviteReward = friends.some((_, i) => !taken[i + 1]);
  }

  // ---- rewards

  acceptFirstReward(): void {
    this.askOnce(RequestId.firstInviteReward, {}, null, (reply) => {
      if (!take(reply)) return;
      this.firstInvite = true;
      changed();
    });
  }

  acceptDailyReward(): void {
    // The server may not know of today's invitation yet.
    if (!this.mTotalInviteData?.dayCount) this.SendShareSuccess();
    this.askOnce(RequestId.dayShareReward, {}, null, (reply) => {
      if (!take(reply)) return;
      this.getDailyReward = true;
      changed();
    });
  }

  /** Claims the reward for the n-th friend. */
  acceptInviteReward(id: number): void {
    this.askPerRow(RequestId.inviteReward, { id }, null, (reply) => {
      if (!take(reply)) return;
      this.inviteData.inviteRewardStatus = { ...this.inviteData.inviteRewardStatus, [id]: 1 };
      this.checkInviteReward();
      changed();
    });
  }

  SendGetShareReward(id: number): void {
    this.askOnce(RequestId.shareReward, { id }, null, (reply) => {
      if (!take(reply)) return;
      this.mTotalInviteData?.record.push(id);
      changed();
    });
  }

  SendGetTotalShareReward(): void {
    const due = this.stepsToTake().map(({ id }) => id);
    if (!due.length) return;
    this.askOnce(RequestId.allShareRewards, {}, null, (reply) => {
      if (!take(reply)) return;
      const data = this.mTotalInviteData;
      if (data) data.record = reply.record ?? [...data.record, ...due];
      changed();
    });
  }

  /** Claims the player's share of the money that a friend has spent. */
  SendGetInviteRebate(userId: string, count: number): void {
    this.askPerRow(RequestId.inviteRebate, { userId, count }, null, (reply) => {
      if (!take(reply)) return;
      this.inviteData.inviteRebateList = { ...this.inviteData.inviteRebateList, [userId]: 0 };
      dispatch(MessageDef.INVITE_REBATE_DATA_UPDATE);
    });
  }

  // ---- invite

  /** Opens the host's window for invitations. `done` is called if the player has really sent one. */
  async invite(done?: () => void): Promise<void> {
    const begun = GameServer.serverTime;
    const isSent = await this.askHost();
    // The game clock is only updated in the next frame after the host's window has closed.
    await new Promise<void>((next) => frame.afterRender(next));
    const stayed = GameServer.serverTime - begun;
    const { inviteDuration = 0 } = GameModules.Config.InviteBaseConfig ?? {};
    if (!isSent || (!AppInfo.testMode && stayed < inviteDuration)) {
      tip(say('邀请没有送出，请再试一次'));
      return;
    }
    this.lastShareDay = GameServer.serverOpenDay;
    storage.setItem(this.dayKey, String(this.lastShareDay));
    changed();
    const { maxDayShare = 0 } = GameModules.Config.InviteBaseConfig ?? {};
    if ((this.mTotalInviteData?.dayCount ?? 0) < maxDayShare) this.SendShareSuccess();
    done?.();
  }

  private async askHost(): Promise<boolean> {
    try {
      return !!(await platform.share?.(registry.get('MainEx')?.Instance?.genShareInfo()));
    } catch (error) {
      console.log('share:', error);
      return false;
    }
  }

  SendShareSuccess(): void {
    if (!AppInfo.params.shareCfg.totalInvite || !this.checkServerCanShare()) return;
    this.Rpc(RequestId.shared, {}, ({ totalCount, dayCount }) => {
      this.mTotalInviteData = { record: [], ...this.mTotalInviteData, totalCount, dayCount };
      changed();
    });
  }

  private get dayKey(): string {
    return Util.getUserSerialInfo() + LAST_DAY;
  }

  // ---- state

  hasTodayShared = (): boolean => this.lastShareDay === GameServer.serverOpenDay;
  hasDailyReward = (): boolean => this.hasTodayShared() && !this.getDailyReward;
  hasInviteReward = (): boolean => this._hasInviteReward;
  /** Whether the reward for the first friend can be claimed. */
  hasFirstReward = (): boolean => !this.firstInvite && this.inviteData.inviteCount > 0;
  haveRebateReward = (): boolean => Object.values(this.inviteData.inviteRebateList).some((yuan) => yuan > 0);

  /** The rewards for the total number of invitations that can be claimed. */
  stepsToTake(): ShareStep[] {
    const { totalCount = -1, record = [] } = this.mTotalInviteData ?? {};
    const steps = records(GameModules.Config.InviteRewardTotalConfig);
    return steps.filter(({ id, count }) => count <= totalCount && !record.includes(id));
  }

  /** An operator can switch these rewards off. */
  IsCanRecieveShareReward(): boolean {
    return !!AppInfo.params.shareCfg.totalInvite && this.stepsToTake().length > 0;
  }

  GetTotalInviteData = (): Required<Shares> | undefined => this.mTotalInviteData;
  GetRebateRate = (): number => this.rebateData.rebateRate;
  GetMaxWelfare = (): number => this.rebateData.maxWelfare;
  GetYouYiJinDesc = (): string => this.youyijinDesc;

  /** Whether this server supports invitations. `shareServers` contains ranges of server ids. */
  checkServerCanShare(): boolean {
    const ranges = AppInfo.params.shareCfg.shareServers as number[][] | undefined;
    if (!ranges?.length) return true;
    const { ServerID: id } = UserInfo;
    return ranges.some((range) => range.length === 2 && range[0] <= id && id <= range[1]);
  }
}
