/*
 * Holds the client's copy of the camp's data and sends the requests that change it. Replies and
 * pushes first write to the fields and then dispatch a message, so that listeners read the new
 * values. `campInfo` stays null until `requestCampInfo` is answered, which is why handlers check
 * it before they write. The subclass supplies stage, round, camp and state, on which the offer of
 * ore and the polling during fights depend.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { BaseSystem } from '../../../core/modules/BaseSystem';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { GameServer } from '../../../net/clock/GameServer';
import { PushId, type ReplyOf, RequestId } from '../../../net/protocol/messages';
import { closeWindow } from '../../../ui/entries/questions';
import { whenFree } from '../../../ui/interruptions';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import { CostTipsView } from '../../../ui/popups/tips/CostTipsView';
import type { Stack } from '../../../ui/rows';
import { isOpen, openWindow } from '../../../ui/windows';
import { IslandItem, IslandPlayerState, Stage } from '../constants';
import { IslandMessageDef } from '../IslandMessageDef';
import type { CampInfo, IslandInfo } from '../messages';
import { Words } from '../words';

const { ISLAND_CAMP_TARGET, ISLAND_CHOOSE_REBORN_BUILD, ISLAND_COOPERATION_COUNT_UPDATE } = IslandMessageDef;
/**
 * After this round the offer of ore also leads to the shop.
 */
const LAST_ROUND = 3;
/** Time in ms in which the results of the war have opened. */
const RESULTS_OPEN = 1000;
/** Windows above which uncollected ore is not offered. */
const OFFER_WAITS = ['CostTipsView', 'IslandSettlementPanel', 'IslandEndSettlementPanel'] as const;
/** Types of messages that the client sends to the camp's chat by itself, and the building id that stands for wood. */
const [SUPPORT, WOOD, WOOD_BUILDING] = [1001, 1002, -1];

const sum = (values: readonly number[]): number => values.reduce((total, value) => total + value, 0);

/** Data of the player's camp: ship, mines and orders of the commanders. */
export abstract class IslandCamp extends BaseSystem {
  /** The latest data of the camp. It must be requested; the server does not push it. */
  campInfo: CampInfo | null = null;
  /** 0: not known yet. */
  campRank = 0;
  /**
   * Replaced by each push, not added up; `checkUnlockCooperationReward` compares it with the
   * configured counts.
   */
  cooperationCount = 0;
  lastCollectMineTime = 0;
  /**
   * Scores whose reward the player has already received.
   */
  private creditRewards: readonly number[] = [];
  /**
   * Ore left from an earlier war; 0 once it has been collected.
   */
  remainMines = 0;

  abstract get stage(): Stage;
  abstract get round(): number;
  /**
   * A camp of 0 means that the player has none.
   */
  abstract get camp(): number;
  abstract get state(): IslandPlayerState;

  constructor() {
    super();
    this.regNetMsg(PushId.islandCooperation, ({ count }) => {
      this.cooperationCount = count;
      dispatch(ISLAND_COOPERATION_COUNT_UPDATE);
    });
    this.regNetMsg(PushId.islandRank, ({ rank }) => this.setRank(rank));
    this.regNetMsg(PushId.islandTargets, ({ targets }) => {
      // Targets that arrive before the camp's data are dropped, since the requested data replaces
      // the whole object anyway.
      if (this.campInfo) this.campInfo.targets = targets;
      if (this.campInfo) dispatch(ISLAND_CAMP_TARGET);
    });
  }

  protected takeCampAffairs({ creditRewardsRecord, cooperationCount, remainMines }: IslandInfo): void {
    this.creditRewards = creditRewardsRecord;
    this.cooperationCount = cooperationCount;
    this.remainMines = remainMines;
  }

  protected get isFighting(): boolean {
    // A player whose state is `LoseCamp` no longer takes part, even while the others still fight.
    return this.stage === Stage.Fight && this.state !== IslandPlayerState.LoseCamp;
  }

  private setRank(rank: number): void {
    this.campRank = rank;
    dispatch(IslandMessageDef.MY_CAMP_RANK_UPDATE);
  }

  // ---- rankings and reports

  sendIslandPlayerRank(done: (reply: ReplyOf<typeof RequestId.islandPlayers>) => void): void {
    this.Rpc(RequestId.islandPlayers, {}, done);
  }

  sendIslandCampRank(done?: ((reply: ReplyOf<typeof RequestId.islandCamps>) => void) | null): void {
    this.Rpc(RequestId.islandCamps, {}, (reply) => {
      done?.(reply);
      // Relies on the reply being sorted by rank: the third entry has index 2 and gives rank 3. If
      // the camp is not listed, -1 becomes 0, which stands for an unknown rank. `done` has run by
      // then, so it still sees the previous rank.
      this.setRank(1 + reply.campInfos.findIndex(({ camp }) => camp === this.camp));
    });
  }

  requestPlayerReport(done: (reply: ReplyOf<typeof RequestId.islandFights>) => void): void {
    this.Rpc(RequestId.islandFights, {}, done);
  }

  requestBuildingReport(done: (reply: ReplyOf<typeof RequestId.islandHistory>) => void): void {
    this.Rpc(RequestId.islandHistory, {}, done);
  }

  // ---- data of the camp

  requestCampInfo(): void {
    this.Rpc(RequestId.islandCamp, {}, ({ info }) => {
      this.campInfo = info;
      // In other windows, the offer would disturb the player. It is repeated at the next login.
      if (isOpen('IslandMapPanel') || isOpen('IslandCampMainWin')) this.offerOreSoon();
      dispatch(IslandMessageDef.CAMP_INFO_UPDATE);
    });
  }

  requestCampInfoRed(): void {
    if (this.isFighting) this.requestCampInfo();
  }

  /** The building where defeated players start again; 0 if none is selected or the camp has lost it. */
  getRebornBuild(): number {
    // The stored choice is kept when the building is lost and checked again at each call, so it
    // counts again after a recapture.
    const chosen = this.campInfo?.rebornBuild ?? 0;
    return GameModules.IslandSceneModel.getMyCampBuildIds().includes(chosen) ? chosen : 0;
  }

  IsCommander(): boolean {
    return !!this.campInfo?.commanders.some(({ dbid }) => dbid === GameModules.ActorModel.actorID);
  }

  IsTargetBuild(building: number): boolean {
    return !!this.campInfo?.targets.includes(building);
  }

  checkSupportTargetByUid(building: number): boolean {
    return !!this.camp && this.IsTargetBuild(building);
  }

  requestChooseTarget(index: number, building: number): void {
    // The target changes only after the server has accepted it, unlike the choice in
    // `requestChooseRebornBuild`.
    this.askOnce(RequestId.islandTarget, { target: building, index }, {}, () => {
      if (!this.campInfo) return;
      this.campInfo.targets[index] = building;
      dispatch(ISLAND_CAMP_TARGET);
      closeWindow('IslandCampChooseTargetPanel');
    });
  }

  requestChooseRebornBuild(id: number): void {
    // The new choice is shown at once and taken back only if the server refuses it: with 5 chosen
    // before, a refused 8 returns to 5. After another kind of failure, the new choice stays.
    const before = this.campInfo?.rebornBuild ?? 0;
    const show = (building: number): void => {
      if (this.campInfo) this.campInfo.rebornBuild = building;
      dispatch(ISLAND_CHOOSE_REBORN_BUILD);
    };
    show(id);
    this.ask(RequestId.islandReborn, { id }, {}, undefined, (why) => why === 'refused' && show(before));
  }

  // ---- the ship

  /** Wood that the player owns, at most `limit` of each kind. */
  getWoodPool(limit = 0): Stack[] {
    // The keys of `woodAddExp` decide which items count as wood. With a limit of 10, a stack of 25
    // gives 10 and one of 4 stays 4; kinds the player lacks are left out. A limit of 0 means no
    // limit.
    return Object.keys(GameModules.Config.IslandBaseConfig?.woodAddExp ?? {})
      .map((key) => ({ id: Number(key), count: GameModules.ItemModel.GetItemCount(Number(key)) }))
      .filter(({ count }) => count > 0)
      .map(({ id, count }) => ({ id, count: limit > 0 ? Math.min(limit, count) : count }));
  }

  requestUseWood(item: Stack): void {
    this.askOnce(RequestId.islandWood, { item }, {}, ({ record }) => {
      if (!this.campInfo) return;
      // Only the record grows here. Experience and level change when `requestCampExp` is answered.
      this.campInfo.record.push(record);
      this.sendUseWood();
      dispatch(IslandMessageDef.CAMP_USE_WOOD);
    });
  }

  requestCampExp(done?: (reply: ReplyOf<typeof RequestId.islandBuildShip>) => void, failed?: () => void): void {
    const built = (reply: ReplyOf<typeof RequestId.islandBuildShip>): void => {
      const info = this.campInfo;
      if (!info) return;
      // Must come before the assignment below, which overwrites the old level. Rising from 3 to 5
      // adds two rewards; a reply with a lower level than the stored one takes none away.
      info.rewardCount += Math.max(0, reply.lv - info.lv);
      Object.assign(info, { record: [], exp: reply.exp, lv: reply.lv });
      done?.(reply);
      dispatch(IslandMessageDef.ISLAND_CAMP_EXP);
    };
    this.askOnce(RequestId.islandBuildShip, {}, {}, built, () => {
      failed?.();
      // Another member may have used the wood.
      this.requestCampInfo();
    });
  }

  requestCampLvReward(): void {
    this.askOnce(RequestId.islandShipRewards, {}, {}, ({ rewards }) => {
      // One request fetches all waiting rewards, so the count drops to 0 rather than by one.
      if (this.campInfo) this.campInfo.rewardCount = 0;
      GetRewardView.Open(rewards);
      dispatch(IslandMessageDef.CAMP_LV_REWARD);
    });
  }

  // ---- mines

  requestCollectMine(done?: () => void): void {
    this.askOnce(RequestId.islandMines, {}, {}, ({ rewards }) => {
      const info = this.campInfo;
      // Keeps the mines and empties only their amounts. The sum in `checkPopupGetMinesView` is
      // then 0, and the same ore is not offered twice.
      if (info) info.mines = Object.fromEntries(Object.keys(info.mines).map((mine) => [mine, 0]));
      this.lastCollectMineTime = GameServer.serverTimeMilli;
      GetRewardView.Open(rewards);
      dispatch(IslandMessageDef.CAMP_COLLECT_MINE);
      done?.();
    });
  }

  sendGetRemainMines(): void {
    this.askOnce(RequestId.islandLeftover, {}, {}, ({ count }) => {
      // Cleared without a new request for the island's data; the amount shown comes from the
      // reply.
      this.remainMines = 0;
      GetRewardView.OpenWithItems([{ id: IslandItem.Ore, count }]);
    });
  }

  /** Offers uncollected ore after the results of the war, which open at about the same time. */
  offerOreSoon(): void {
    // The delay starts only when nothing occupies the player. After it, the results are open if
    // there are any, and the check can see them and hold back.
    whenFree(() => TimerManager.ins().doTimer(RESULTS_OPEN, 1, this.checkPopupGetMinesView, this));
  }

  /** Offers ore that was not collected in an earlier war, or that can be collected after the fights. */
  checkPopupGetMinesView(): void {
    // The results call `offerOreSoon` when they close.
    if (!this.camp || OFFER_WAITS.some((window) => isOpen(window))) return;
    const isOver = this.stage !== Stage.Fight;
    // During the fights the mines count as empty here, so only ore from an earlier war can be
    // offered.
    const waiting = isOver ? sum(Object.values(this.campInfo?.mines ?? {})) : 0;
    // Both sources stay separate entries of the same item: 30 left over and 50 in the mines give
    // two stacks, while an empty source gives none.
    const ore = [this.remainMines, waiting]
      .filter((count) => count > 0)
      .map((count) => ({ id: IslandItem.Ore, count }));
    if (!ore.length) return;
    // The two sources need separate requests, each with its own reward window. The shop opens
    // without waiting for the replies.
    const collect = (): void => {
      if (this.remainMines > 0) this.sendGetRemainMines();
      if (waiting > 0) this.requestCollectMine();
      if (this.stage === Stage.Over && this.round === LAST_ROUND) openWindow('IslandShopView');
    };
    openWindow(CostTipsView, text(Words.OreWaits), ore, collect, '', null, true);
  }

  // ---- chat

  sendBuildSupport(building: number): void {
    const name = GameModules.IslandSceneModel.getBuildingUniqName(building);
    GameModules.ShareModel.sendIslandData(SUPPORT, [building, name]);
  }

  sendUseWood(): void {
    GameModules.ShareModel.sendIslandData(WOOD, [WOOD_BUILDING], false);
  }

  /** Type of a chat message, from its `islandBuildId`. */
  getChatTypeByBuildId(building: unknown): number | undefined {
    // Derives the type from the sign of the id: 12 gives 1001, -1 gives 1002. A missing id or 0
    // gives 0, and other negative ids give undefined.
    if (typeof building !== 'number' || !building) return 0;
    if (building > 0) return SUPPORT;
    return building === WOOD_BUILDING ? WOOD : undefined;
  }

  // ---- credit

  sendIslandReceiveCreditRewards(): void {
    this.askOnce(RequestId.islandCredit, {}, {}, (reply) => {
      // The reply carries the complete list of received scores, so it replaces the old one.
      this.creditRewards = reply.records;
      GetRewardView.Open(reply.rewards);
      dispatch(IslandMessageDef.ISLAND_CREDIT_REWARD_UPDATE);
    });
  }

  checkReceivedCreditReward = (score: number): boolean => this.creditRewards.includes(score);
  /**
   * Tells only whether the score is reached; a reward that was already received still counts as
   * unlocked.
   */
  checkUnlockCreditReward = (score: number): boolean =>
    score <= GameModules.ItemModel.GetItemCount(IslandItem.CreditCount);

  checkUnlockCooperationReward(id: number): boolean {
    const row = GameModules.Config.IslandCooperationConfig?.[id];
    // Reaching the count exactly is enough. An id without a row is never unlocked.
    return !!row && this.cooperationCount >= row.counts;
  }
}
