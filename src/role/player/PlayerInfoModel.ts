/*
 * Receives the player's record, level messages and new-day messages, keeps the record in
 * playerInfo and passes the news on to the other systems. A record is merged with the previous
 * one, stored, shared among the systems and followed by events, and the game is shown last. Level
 * messages change the stored record, or wait in a list while the display is frozen. Other methods
 * claim rewards, fetch public profiles and take over a name from the host; they send a request and
 * act when the reply comes.
 */
import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { completePush } from '../../core/forms/complete';
import { Item, Measure } from '../../core/ids';
import { BaseSystem } from '../../core/modules/BaseSystem';
import type { CommonRecord, PlayerRecord } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { type Operation, registry } from '../../core/modules/registry';
import { tip } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import type { UnlockInfo } from '../../core/unlock/UnlockSystem';
import { Util } from '../../core/util/Util';
import { PopUpTurn } from '../../core/view/PopPanelMgr';
import { guard } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import type { BoxInfo } from '../../main/box/BoxGrowth';
import { PushId, RequestId } from '../../net/protocol/messages';
import type { Personal } from '../../shop/settings/SettingModel';
import { unlessFight } from '../../ui/interruptions';
import type { Stack } from '../../ui/rows';
import { openInTurn, openWindow } from '../../ui/windows';
import type { PlayerDetail } from '../others/detail';
import type { DayNews, LevelNews } from './messages';
import { shareRecord } from './owners';
import { countLogin, reportLevel } from './playerReports';

/** A deleted player has no details. Details that arrive after the start of a fight would cover it. */
const ifFound = (done: (detail: PlayerDetail) => void): ((detail?: PlayerDetail) => void) =>
  unlessFight((detail) => {
    // Without a dbid the callback is not run, so a caller hears nothing of a player who was not
    // found.
    if (detail?.dbid) done(detail);
  });

type Parts = Partial<PlayerRecord> & CommonRecord;

/** The player's record at login: general data, and the parts of `PlayerRecord`, each declared by its system in `feature.ts`. */
export interface PlayerInfo extends Parts {
  name: string;
  level: number;
  createTime: number;
  avatar: number;
  /** Number of name changes. */
  changeName: number;
  /** The claimed social media rewards by type, and the number of rewarded shares. */
  fbGiftRecord?: Record<number, number>;
  fbShareCount?: number;
  commentGift?: number;
  boxInfo?: BoxInfo;
  systemUnlockInfo: UnlockInfo;
  personal?: Personal;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'role/player/PlayerInfoModel': {
      FateLevelConfig?: Record<number, { playerLevel: number; showCount: number }>;
      ConstConfig?: { fbShareCount?: number; fbRewards?: Record<number, Stack[]> };
    };
  }
}

/**
 * Item id of the points: used for the reward window and as the suffix of the ITEM_UPDATE event.
 */
const FATE_POINTS = 99;
const LEVEL_CONDITION = 3;
const FIRST_RECHARGE_LEVEL = 5;
const LUCKY_DOG_LEVEL = 11;
const SHARING = 3;
const ALL_SHARES_TAKEN = 30032759; // 今日分享奖励已全部领取
const REWARD_DELAY = 800;
const MOST_HOST_NAME = 6;
const MONTH_CARDS = [11_000_002, 11_000_001];

/** Operations repeated for each new record. */
const SERVICES: readonly Operation[] = [
  ['WXMomentsModel', 'Init'],
  ['DungeonRaidModel', 'setCacheTrack'],
  ['RedManager', 'initTree'],
];

/** Adds the parts that were in the last record and are missing now: they have become empty. */
function withEmptied(info: PlayerInfo, last: PlayerInfo | undefined): PlayerInfo {
  // Only parts with an object or array as value are carried over; numbers, strings and null are
  // not.
  const parts = Object.entries(last ?? {}).filter(([, part]) => typeof part === 'object' && part);
  // If the last record had an auctionInfo and this one has none, completePush receives an empty
  // object for it. Without that, shareRecord would skip the part, and its system would keep the
  // old data. Values of the new record win, because they are spread last.
  const emptied = Object.fromEntries(parts.map(([name]) => [name, {}]));
  return completePush(PushId.playerInfo, { ...emptied, ...info }) as PlayerInfo;
}

/** The player's data from the server. When it arrives, the game opens, and all systems receive their parts from here. */
export class PlayerInfoModel extends BaseSystem {
  playerInfo: PlayerInfo | undefined;
  isConnected = true;
  private frozen = false;
  private hostNameAsked = false;
  private cacheLevelMsg: LevelNews[] = [];

  constructor() {
    super();
    this.regNetMsg(PushId.playerInfo, this.onPlayerInfo);
    this.regNetMsg(PushId.playerLevel, this.updatePlayerLevel);
    this.regNetMsg(PushId.playerDay, this.updatePlayerDay);
    MessageCenter.ins().addListener(MessageDef.MAIN_VIEW_ITEM_INFO_FREEZE, this.freeze, this);
  }

  onPlayerInfo(record: PlayerInfo): void {
    // Read before playerInfo is set below, because the login is counted for the first record and
    // not after a reconnection.
    const isFirst = !this.playerInfo;
    const info = withEmptied(record, this.playerInfo);
    // Stored before the parts are shared, so that systems which read playerInfo meanwhile find the
    // new record.
    this.playerInfo = info;
    this.isConnected = true;
    // The record already includes pending level-ups.
    this.cacheLevelMsg = [];
    GameModules.AdModel?.checkRequest();
    shareRecord(info);
    GameModules.ShopModel?.initCheckTriggerData();
    GameModules.TemporaryRecordsModel?.initData();
    if (isFirst) countLogin(info);
    Util.initGameFrameRate();
    if (info.boxInfo) GameModules.BoxLayerModel?.setBoxInofo(info.boxInfo);
    guard(() => registry.get('FishWashAutoSettingModel')?.Init());
    guard(() => registry.get('OpenBoxAutoSettingModel')?.Init());
    for (const service of SERVICES) guard(() => GameModules.call(...service));
    // Not awaited: the game opens without waiting for the permission check.
    void this.askForMoments();
    registry.get('MultipleTicketDataMgr')?.ins().init();
    dispatch(MessageDef.ATTR_CHANGE);
    dispatch(MessageDef.ON_LOGIN_INFO_UPDATE);
    const cards = registry.get('RechargeModel') && GameModules.RechargeModel;
    // Either month card is enough to switch the parameter off.
    if (AppInfo.params.wxAdReview && MONTH_CARDS.some((id) => cards?.checkMonthCard(id))) AppInfo.params.wxAdReview = 0;
    // Last, because the systems have received their parts by now.
    registry.get('MainEx')?.Instance?.ShowGame();
  }

  private async askForMoments(): Promise<void> {
    const { WXMomentsModel: moments } = GameModules;
    await moments?.checkAuth();
    if (moments?.wxCircleAuth) void moments.checkDataUpdate();
  }

  // ---- level-ups

  /** Delays the display of the new level while a reward window is open. */
  private freeze(frozen: boolean): void {
    this.frozen = frozen;
    if (frozen) return;
    // The list is replaced before the messages are replayed. If one of them leads to a new freeze,
    // the rest join the new list and not the one being walked through, and they keep their order.
    const waiting = this.cacheLevelMsg;
    this.cacheLevelMsg = [];
    for (const message of waiting) this.updatePlayerLevel(message);
  }

  get isFreezeLevelInfo(): boolean {
    return this.frozen;
  }

  updatePlayerLevel(message: LevelNews): void {
    if (this.frozen) {
      this.cacheLevelMsg.push(message);
      return;
    }
    const info = this.playerInfo;
    if (!info) return;
    // The message can repeat a level, for example with new experience.
    const before = info.level;
    const isNew = message.level !== before;
    // A breakthrough can bring several levels at once.
    const reaches = (level: number): boolean => before < level && message.level >= level;
    // Set before the systems below are called, so that they see the new level; the old one stays
    // in before for the comparisons.
    info.level = message.level;
    info.createTime = message.createTime ?? info.createTime;
    GameModules.CuriosModel?.taskCheck();
    // From level 14 to 17, rows for 15, 16 and 17 count, and one for 14 does not. Counts of 2 and
    // 3 become a single reward of 5. A repeated level matches no row, so the window does not open
    // again.
    const fates = records(GameModules.Config.FateLevelConfig).filter(({ playerLevel }) => reaches(playerLevel));
    const points = fates.reduce((sum, { showCount }) => sum + showCount, 0);
    if (points) registry.get('GetRewardView')?.OpenWithItems([{ id: FATE_POINTS, count: points }]);
    dispatch(`${MessageDef.ITEM_UPDATE}${FATE_POINTS}`);
    if (reaches(FIRST_RECHARGE_LEVEL)) openInTurn(PopUpTurn.Offer, 'FirstRechargeMainPanel');
    if (reaches(LUCKY_DOG_LEVEL)) openInTurn(PopUpTurn.Offer, 'LuckyDogPanel');
    // Outside the isNew check, because experience also changes when the level stays the same.
    GameModules.ItemModel?.SetItemCount(Item.Experience, message.exp);
    dispatch(MessageDef.PLAYER_LEVEL_UPDATE);
    if (isNew) {
      dispatch(MessageDef.PLAY_LEVEL_UP_EFFECT);
      reportLevel(info, before);
    }
    GameModules.UnlockSystem?.sendConditionSystems(LEVEL_CONDITION);
  }

  getPlayerExp(): { exp: number; maxExp: number } {
    const exp: number = GameModules.ItemModel?.GetItemCount(Item.Experience) ?? 0;
    // Without a row for the level, the maximum equals the present experience: 120 gives 120 of
    // 120. With 0 experience both are then 0, so a caller that divides has to allow for it.
    return { exp, maxExp: GameModules.Config.RoleLevelConfig?.[this.playerInfo?.level ?? 1]?.exp ?? exp };
  }

  // ---- new day

  /** Resets daily counters on a new day. */
  updatePlayerDay(message: DayNews): void {
    // Counters are set before the event that announces them, so that listeners read the new
    // values.
    GameModules.call('ItemModel', 'SetItemUseRecord', message.useRecords);
    GameModules.UnlockSystem?.sendConditionSystems(Measure.PlayerDay);
    GameModules.call('RechargeModel', 'setBuyCount', message.records);
    GameModules.call('AdModel', 'setAdCount', message.adRecords);
    GameModules.call('BoxLayerModel', 'setSummonFreeCount', message.summonFreeCount);
    dispatch(MessageDef.SUMMON_MAP_BOSS_VIEW_UPDATE);
    GameModules.call('RaidInfoModel', 'setSwordCount', message.swordCount);
    dispatch(MessageDef.SWORD_BOSS_UPDATE);
    GameModules.call('RaidInfoModel', 'sendSwordRankInfo');
    GameModules.call('RaidInfoModel', 'setDemonBossCleanOutTime', message.cleanOutTime);
    dispatch(MessageDef.DEMON_BOSS_UPDATE);
    GameModules.call('MountModel', 'setFreeRefreshCount', message.adFreeCounter);
    dispatch(MessageDef.MOUNT_SUMMON_UPDATE);
    GameModules.call('AlchemyModel', 'setDayCount', message.dayCount);
    GameModules.call('GemModel', 'setExchangeTimes', message.exchangeTimes);
    dispatch('Gem_Exchange_Gem_Update');
    GameModules.call('TaskModel', 'updateActivityData', message.dailyRewardRecords);
    GameModules.call('HomelandModel', 'onDayUpdate');
    // The clock is set before PLAYER_DAY_UPDATE, so that its listeners find both the new time and
    // the new counters.
    GameModules.call('GameServer', 'doServerTime', message);
    dispatch(MessageDef.PLAYER_DAY_UPDATE);
  }

  // ---- public profile

  getPlayerIconData(): object {
    const worn = (type: number) => GameModules.FashionModel?.GetCurFashionSkin(type) ?? 0;
    return {
      lv: this.playerInfo?.level ?? 1,
      avatar: worn(102),
      avatarurl: '',
      playerId: GameModules.ActorModel?.actorID,
      frame: worn(103),
      title: worn(101),
    };
  }

  sendGetPlayerDetail(playerId: string, done: (detail: PlayerDetail) => void): void {
    this.Rpc(RequestId.playerDetail, { playerId }, ifFound(done));
  }

  sendGetPlayerDetailCross(playerId: string, serverId: number, done: (detail: PlayerDetail) => void): void {
    this.Rpc(RequestId.playerDetailCross, { playerId, serverId }, ifFound(done));
  }

  InspectPlayerDetailCross(playerId: string, serverId: number): void {
    this.sendGetPlayerDetailCross(playerId, serverId, (detail) => openWindow('OtherPlayerInfoPanel', detail, true));
  }

  // ---- one-time rewards

  sendItemReward(id: number, done?: () => void, show = true): void {
    // The callback done waits for the reply and runs with or without the reward window.
    this.askPerRow(RequestId.itemReward, { id }, null, ({ rewardInfo }) => {
      if (show) registry.get('GetRewardView')?.Open(rewardInfo);
      done?.();
    });
  }

  sendCommentGift(): void {
    this.askOnce(RequestId.commentGift, {}, null, ({ rewardInfo }) => {
      if (this.playerInfo) this.playerInfo.commentGift = 1;
      registry.get('GetRewardView')?.Open(rewardInfo);
      dispatch(MessageDef.COMMENTGIFT_UPDATE);
    });
  }

  /** A reward of the social page. */
  sendFBReward(type: number): void {
    this.askPerRow(RequestId.socialReward, { type }, null, () => {
      const { playerInfo: info } = this;
      if (!info) return;
      info.fbGiftRecord = { ...info.fbGiftRecord, [type]: 1 };
      const { fbShareCount: most, fbRewards } = GameModules.Config.ConstConfig ?? {};
      if (type === SHARING) {
        info.fbShareCount = (info.fbShareCount ?? 0) + 1;
        // With a limit of 3, the third share brings the tip; equality keeps a later one from
        // repeating it.
        if (info.fbShareCount === most) tip(ALL_SHARES_TAKEN);
      }
      const items = fbRewards?.[type];
      // The items come from the configuration and not from the reply, and their window opens after
      // 800 ms. The event below does not wait for it.
      if (items)
        TimerManager.ins().doTimer(REWARD_DELAY, 1, () => registry.get('GetRewardView')?.Open({ items }), this);
      dispatch(MessageDef.FBREWARD_UPDATE);
    });
  }

  /** Uses the player's name from the host, unless he has chosen one himself. Asks the host once, because it may ask the player. */
  async syncNativeUserInfoIfNeed(): Promise<void> {
    const { playerInfo: info } = this;
    if (!info || info.changeName >= 1 || this.hostNameAsked) return;
    // Set before the await, so that a second call during the question returns at once. It stays
    // set if the host gives no account.
    this.hostNameAsked = true;
    const account = await platform.getNativeUserInfo();
    if (!account) return;
    // Spreading the text counts whole code points, so that a surrogate pair is not cut: ABCDEFGH
    // becomes ABCDEF. An empty or missing name falls back to the present one, which is then sent.
    const name = [...(account.name ?? '')].slice(0, MOST_HOST_NAME).join('') || info.name;
    this.Rpc(RequestId.hostName, { name }, (reply) => {
      if (reply.result === 1 || !reply.name) return;
      // The counter changeName is set as well, so that later calls treat the name as chosen.
      Object.assign(info, { name: reply.name, changeName: 1 });
      dispatch(MessageDef.ROLE_INFO_UPDATE);
      dispatch(MessageDef.PLAYER_RENAME, reply.name);
    });
  }
}
