import type { FightRecord } from '../../battle/record/types';
import { type Share, System } from '../../core/ids';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { tip } from '../../core/text/words';
import { AppInfo } from '../../launcher/app/AppInfo';
import { GameServer } from '../../net/clock/GameServer';
import { PushId, RequestId } from '../../net/protocol/messages';
import { openWindow } from '../../ui/windows';
import { Tab } from '../chat/tabs';
import type { Target } from './messages';

const FIGHTS = 10_000;
const PAUSE = 10_000;
const SHARED = 30035035; // 分享成功
const FIGHT_SHARED = 30032746; // 战斗已分享
const NOTHING_TO_SHARE = 30031377; // 现在没有可以分享的内容
const TOO_SOON = 30031376; // 分享太频繁，请稍后再试
const FORGOTTEN = 30032801; // 这场战斗的记录已经过期
const CLOSED = 30031345; // 该频道尚未开放
const LEVEL_TOO_LOW = 30032799; // 达到{0}级后可在这里发言

type FightId = string | number;

/** Shares possessions and fights with other players. */
export class ShareModel extends BaseSystem {
  /** Time of the last share by kind. */
  private readonly _shartTimeMap = new Map<number, number>();

  constructor() {
    super();
    this.regNetMsg(PushId.fightReplay, ({ fightResult }) => this.sc_raid_playback_fight(fightResult));
  }

  sendShareData(type: Share, params: readonly unknown[], channel: Target, done?: () => void): void {
    if (!this.begin(type)) return;
    const refusals = { 1: NOTHING_TO_SHARE, 2: TOO_SOON };
    const shared = (): void => {
      tip(SHARED);
      done?.();
    };
    this.ask(RequestId.shareThing, { shareType: type, params, channel }, refusals, shared, () =>
      this.failed(type, done),
    );
  }

  /** Invites other players to the player's room in the horse race. */
  sendShareHorseRace(type: Share.HorseRace, channel: Target): void {
    this.sendShareData(type, [], channel);
  }

  /** `done` is called with whether the fight was shared. */
  sendShareFight(channel: Target, recordId: FightId, done?: (isShared: boolean) => void): void {
    this.shareFight(RequestId.shareFight, channel, recordId, done);
  }

  /** Shares a fight between players of different worlds. */
  sendShareFightCross(channel: Target, recordId: FightId, done?: (isShared: boolean) => void): void {
    this.shareFight(RequestId.shareCrossFight, channel, recordId, done);
  }

  private shareFight(
    request: typeof RequestId.shareFight | typeof RequestId.shareCrossFight,
    channel: Target,
    recordId: FightId,
    done?: (isShared: boolean) => void,
  ): void {
    if (!this.begin(FIGHTS)) return;
    const shared = (): void => {
      tip(FIGHT_SHARED);
      done?.(true);
    };
    const failed = () => this.failed(FIGHTS, () => done?.(false));
    this.ask(request, { channel, recordId }, { 3: FORGOTTEN, 4: TOO_SOON }, shared, failed);
  }

  /** Sends a message of the island war to the player's camp, for example a call for support. Its first parameter is the building's id. */
  sendIslandData(type: number, [building]: readonly [building: number, name?: string], showTip = true): void {
    if (!this.begin(type, showTip)) return;
    const shared = (): void => {
      if (showTip) tip(SHARED);
    };
    GameModules.ChatModel.sendIslandChat('', Tab.Camp, building, shared, () => this.failed(type));
  }

  sendReportFight(recordId: FightId, done?: () => void): void {
    this.ask(RequestId.reportFight, { recordId }, { 3: FORGOTTEN }, done);
  }

  sendShareCallBackFight(recordId: FightId): void {
    this.askOnce(RequestId.watchFight, { recordId }, { 3: FORGOTTEN });
  }

  private sc_raid_playback_fight(record: FightRecord): void {
    if (GameModules.RaidMgr.mBattleRaid) return;
    const [left, right] = record.entitys;
    const sides = { leftInfo: left?.showInfo, rightInfo: right?.showInfo };
    this.callBackFight(record.win === 1, record, { ...sides, fightResult: record, isCallBack: true });
  }

  /** Replays a fight and then shows its result. */
  callBackFight(_win: boolean, record: FightRecord, settlement: object): void {
    GameModules.RaidModel.doBattleAction({ ...record, isBackFight: true }, (win) =>
      openWindow('ShareSettlementView', win, [], settlement),
    );
  }

  /** Whether the player may share in his world. Tells him why not. */
  static checkShareLimit(showTip = true): boolean {
    const level = AppInfo.params.chatLevelLimit?.[System.Chat] ?? 0;
    const isOpen = GameModules.UnlockSystem.isSystemUnlock(System.Chat);
    const isHighEnough = (GameModules.PlayerInfoModel.playerInfo?.level ?? 0) >= level;
    if (showTip && !isOpen) tip(CLOSED);
    else if (showTip && !isHighEnough) tip(LEVEL_TOO_LOW, level);
    return isOpen && isHighEnough;
  }

  checkShartTime(type: number, showTip = true): boolean {
    const isFree = GameServer.serverTimeMilli - (this._shartTimeMap.get(type) ?? 0) >= PAUSE;
    if (!isFree && showTip) tip(TOO_SOON);
    return isFree;
  }

  private begin(type: number, showTip = true): boolean {
    if (!ShareModel.checkShareLimit(showTip) || !this.checkShartTime(type, showTip)) return false;
    this._shartTimeMap.set(type, GameServer.serverTimeMilli);
    return true;
  }

  /** After a failure, sharing is possible again immediately. */
  private failed(type: number, done?: () => void): void {
    this._shartTimeMap.delete(type);
    done?.();
  }
}
