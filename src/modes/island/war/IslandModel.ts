/*
 * Holds the player's own state in the war and carries out his marches, fights, refills and the
 * automatic mode. Pushes and replies are written into `info` and a few fields beside it, mostly
 * through setters that also send events. Whether he is marching, queueing, restoring or without a
 * camp is not stored but derived in `getState`. The automatic mode is a loop around `act`, which
 * looks at this state, takes one step and is called again by a timer, a reply or an arrival.
 * Successful marches and attacks are handed to the base class, which turns them into orders for
 * the followers.
 */
import { dispatch, MessageCenter } from '../../../core/bus/MessageCenter';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { GameServer } from '../../../net/clock/GameServer';
import { PushId, type PushOf, RequestId } from '../../../net/protocol/messages';
import { classOf, opens } from '../../../ui/entries/questions';
import { whenFree } from '../../../ui/interruptions';
import { isOpen, openWindow } from '../../../ui/windows';
import {
  AltarEffectType,
  BuildingType,
  IslandFollowStatus,
  IslandItem,
  Stage,
  IslandPlayerState as State,
} from '../constants';
import { firstEnemy, poolAt, recoveryOf, withAltars } from '../fight';
import { IslandConst } from '../IslandConst';
import { IslandMessageDef } from '../IslandMessageDef';
import { IslandUtil } from '../IslandUtil';
import type { Barracks, BuildingDetail, IslandInfo, MoveInfo } from '../messages';
import { Words } from '../words';
import { IslandFollow } from './IslandFollow';
import { refuse } from './refuse';
import type { War } from './War';

/**
 * Delay in ms before the next step of the automatic mode, for example after an arrival or a failed
 * attack.
 */
const { DELAY_AUTO_ATK: NEXT } = IslandConst;
/** Time in ms after which an attack without a reply no longer blocks the next one. */
const SENT = 1000;
/** Additional time in ms for which a fight is shown. */
const AFTERWARDS = 800;
/**
 * Time in ms for which a defeat is shown before the player is moved to his new start.
 */
const DEFEAT = 5000;
/** Interval in ms at which the automatic mode repeats a request, or checks whether it can march. */
const AGAIN = 1000;

/**
 * Values until the first `islandInfo` push. The model takes a copy, because setters change `info`
 * in place.
 */
const nothing: IslandInfo = {
  camp: 0,
  campServerNames: {},
  creditRewardsRecord: [],
  cooperationCount: 0,
  maxTroops: 0,
  building: 0,
  restore: 1,
  troops: 0,
  resumeStartTime: 0,
  barracksTroops: 0,
  startPower: 0,
  round: 0,
  floor: 0,
  matchId: 0,
  remainMines: 0,
  roomMaxTroops: 0,
  stage: Stage.None,
  endTime: 0,
};

/** The player's state in the war: position, troops and automatic mode. */
export class IslandModel extends IslandFollow implements War {
  private info = { ...nothing };
  /**
   * Stays set until `setBuilding` clears it, so it can still hold a march whose arrival time has
   * just passed.
   */
  private _moveInfo: MoveInfo | null = null;
  /**
   * Server time in ms, 0 for no fight. It also blocks attacks while a request is pending and while
   * a defeat is shown.
   */
  private _battleEndTime = 0;
  /**
   * Target of the automatic mode. 0 means that the mode is off.
   */
  private _trackBuilding = 0;
  /**
   * Last known details by building id. They are dropped when the match, the round or the stage
   * changes.
   */
  private readonly details = new Map<number, BuildingDetail>();
  /**
   * A defeat that is still being shown. Null afterwards, or when the camp is lost in the meantime.
   */
  private defeat: (PushOf<typeof PushId.islandDefeat> & { building: number }) | null = null;

  constructor() {
    super();
    this.regNetMsg(PushId.islandInfo, (info) => this.takeInfo(info));
    this.regNetMsg(PushId.islandTroops, ({ troops }) => this.setTroops(troops));
    this.regNetMsg(PushId.islandDetail, ({ detailInfo }) => this.takeDetail(detailInfo));
    this.regNetMsg(PushId.islandCampLost, ({ camp }) => this.loseCamp(camp));
    this.regNetMsg(PushId.islandReplenished, ({ troops, resumeStartTime, poolValue }) => {
      // `troops` is the new total here, whereas the reply to a refill contains the number added.
      this.setTroops(troops);
      this.updateBarracks(resumeStartTime, poolValue);
    });
    this.regNetMsg(PushId.islandDefeat, (defeat) => {
      // The building of the defeat is remembered, because the player is moved away before its
      // fights are no longer needed.
      this.defeat = { ...defeat, building: this.building };
      // Counts as a fight until the defeat has been shown, so marches are refused and the
      // automatic mode waits.
      this._battleEndTime = GameServer.serverTimeMilli + DEFEAT;
      TimerManager.ins().doTimer(DEFEAT, 1, this.startAgain, this);
    });
    this.regNetMsg(PushId.islandChatLine, (line) => GameModules.ChatModel.doIslandChatAdd(line));
    this.regNetMsg(PushId.islandChatLines, (lines) => GameModules.ChatModel.doIslandChatData(lines));
  }

  override OnSocketClose(): void {
    // Switches the automatic mode off locally, without a request. Its pending step is removed as
    // well.
    this._trackBuilding = 0;
    TimerManager.ins().remove(this.act, this);
  }

  // ---- data

  get camp(): number {
    return this.info.camp;
  }
  get building(): number {
    return this.info.building;
  }
  get troops(): number {
    return this.info.troops;
  }
  get restore(): 0 | 1 {
    return this.info.restore;
  }
  get stage(): Stage {
    return this.info.stage;
  }
  get endTime(): number {
    return this.info.endTime;
  }
  get round(): number {
    return this.info.round;
  }
  get floor(): number {
    return this.info.floor;
  }
  get result(): IslandInfo['result'] {
    return this.info.result;
  }
  get winCamp(): number {
    return this.info.result?.winCamp ?? 0;
  }
  get matchId(): number {
    return this.info.matchId;
  }
  get startPower(): number {
    return this.info.startPower;
  }
  get roomMaxTroops(): number {
    return this.info.roomMaxTroops;
  }
  get resumeStartTime(): number {
    return this.info.resumeStartTime;
  }
  get moveInfo(): MoveInfo | null {
    return this._moveInfo;
  }
  get battleEndTime(): number {
    return this._battleEndTime;
  }
  get trackBuilding(): number {
    return this._trackBuilding;
  }
  get autoMode(): boolean {
    return this._trackBuilding !== 0;
  }
  get state(): State {
    return this.getState();
  }
  get maxTroops(): number {
    return this.getMaxTroops();
  }
  get barracksTroops(): number {
    return this.getBarracksTroops();
  }
  get barracksMaxTroops(): number {
    // Uses the maximum without the altar bonus. It is 0 while the configuration is not there.
    return this.info.maxTroops * (this.base?.trainingPowerMultiple ?? 0);
  }

  private get base() {
    return GameModules.Config.IslandBaseConfig;
  }

  getState(): State {
    // The order matters: a march under way comes before the building, which still names the
    // starting point, and a missing building comes before the restore flag. Once the arrival time
    // has passed, the march no longer counts, even if the arrival was not handled yet.
    if (this._moveInfo && this._moveInfo.arriveTime > GameServer.serverTimeMilli) return State.Move;
    if (!this.building) return State.LoseCamp;
    return this.restore ? State.Restore : State.InQueue;
  }

  isInBattle = (): boolean => this._battleEndTime > GameServer.serverTimeMilli;
  isRreachBattleThreshold = (): boolean => this.troops >= (this.base?.minAtkArmy ?? 0);
  getBuildDataByUId = (building: number): BuildingDetail | undefined => this.details.get(building);

  isMyCamp(building: number): boolean {
    const scene = GameModules.IslandSceneModel;
    // Both conditions are needed: a conquered building of another type is no camp, and other camps
    // have buildings of this type too.
    const type = scene.getBuildingConfigDataByUid(building)?.type;
    return type === BuildingType.Camp && scene.getBuildingCamp(building) === this.camp;
  }

  /** Selects the list entry for the current round. */
  getRoundResData<T>(list: readonly T[] | undefined): T | undefined {
    // Rounds count from 1: round 3 selects index 2. Round 0 and rounds beyond the end of the list
    // get the first entry.
    return list?.[this.round - 1] ?? list?.[0];
  }

  getCampName = (camp: number): string => text(IslandConst.CampNameId[camp]);
  getServerName = (camp: number): string => this.getCampName(camp);
  getMonsterNameById = (monster: number): string => text(IslandConst.MonsterHead.nameId, monster);

  getColorCamp(camp: number): number {
    // The colour is the camp's position among the sorted ids, counted from 1. With camps 3, 7 and
    // 12, camp 7 gets 2. An unknown camp gets 0.
    const camps = Object.keys(this.info.campServerNames).map(Number);
    return camps.sort((a, b) => a - b).indexOf(camp) + 1;
  }

  // ---- data from the server

  private takeInfo(info: IslandInfo): void {
    const { stage: before } = this;
    const { moveInfo = null, troops, stage } = info;
    // Compared before `info` is replaced below, since the getters would return the new values
    // afterwards.
    const isNewWar = info.matchId !== this.matchId || info.round !== this.info.round;
    if (isNewWar) this.campRank = 0;
    // Teams can last for several wars.
    if (info.matchId !== this.matchId) this.forgetTeam();
    if (isNewWar || stage !== before) {
      this.details.clear();
      // After the fights, the uncollected ore in it is part of `remainMines`.
      this.campInfo = null;
    }
    this.takeCampAffairs(info);
    // The old stage is kept for the moment, because `setStageInfo` below reads it as the previous
    // one and sends both with its event.
    this.info = { ...info, stage: before };
    // Without a march, the server's position is correct.
    if (!moveInfo && this._moveInfo?.toBuilding !== info.building) this._moveInfo = null;
    // If the server reports no march and the last known one leads to the reported building, it was
    // kept above. `updateMove` then treats it as finished and runs the arrival.
    this.updateMove(moveInfo);
    // The number is already in `info`. The call sends the event and brings the restore flag in
    // line with the troops.
    this.setTroops(troops);
    // Comes after `forgetTeam`, so in a new match the server's record is applied to an empty team.
    this.setFollowInfo(info.followInfo);
    this.setStageInfo(stage, info.endTime);
    if (opens('IslandMapPanel')) {
      this.requestCampInfoRed();
      this.tryRequestUpdateApplyFollowListCache(true);
    }
    GameModules.IslandSceneModel.tryInit();
    dispatch(IslandMessageDef.ISLAND_INFO_UPDATE);
    if (isOpen('IslandMapPanel')) this.requestCampInfo();
  }

  setStageInfo(stage: Stage, endTime = 0): void {
    const { stage: before } = this;
    Object.assign(this.info, { stage, endTime });
    // Outside the fight stage there is nothing to march to or attack, so the server is asked to
    // end the automatic mode.
    if (stage !== Stage.Fight && this.autoMode) this.requestTrackBuilding(0);
    dispatch(IslandMessageDef.STAGE_INFO_UPDATE, before, stage);
  }

  private takeDetail(detail: BuildingDetail): void {
    // Stored first, because `lastFightIn` reads the fights from this map.
    this.details.set(detail.id, detail);
    if (detail.id === this.building && this.state === State.InQueue) {
      const { endTime: end = 0 } = this.lastFightIn(detail.id) ?? {};
      // Example: a fight ending at 50_000 sets 50_800. If the same detail arrives again, 50_000 is
      // not later than 50_800, so nothing is set or announced twice.
      if (end > this._battleEndTime) this.setBattleEndTime(end + AFTERWARDS);
    }
    dispatch(IslandMessageDef.BUILDING_DETAIL_INFO, detail);
  }

  /** The player's last fight in a building, as attacker or defender, and his troops after it. */
  private lastFightIn(building: number): { endTime: number; endTroops: number } | undefined {
    const me = GameModules.ActorModel.actorID;
    // Fights without the player are dropped, since `flatMap` adds nothing for an empty array. The
    // last of the rest in list order counts, and the result is undefined if there is none.
    const fights = (this.details.get(building)?.battleInfos ?? []).flatMap(({ left, right, endTime }) => {
      const own = [left, right].find(({ player }) => player?.dbid === me);
      return own ? { endTime, endTroops: own.endTroops } : [];
    });
    return fights.at(-1);
  }

  requestBuildDetail(id: number): void {
    this.Rpc(RequestId.islandBuilding, { id }, ({ detailInfo }) => this.takeDetail(detailInfo));
  }

  // ---- troops

  setTroops(troops: number): void {
    this.info.troops = troops;
    dispatch(IslandMessageDef.MYSELF_TROOPS_UPDATE);
    // The flag has two thresholds. With a minimum of 100, a player at 0 troops restores until he
    // has 100, but once ready he stays ready at 60 and restores again at 0.
    if (this.restore && this.isRreachBattleThreshold()) this.setRestore(0);
    else if (!this.restore && !troops) this.setRestore(1);
  }

  setRestore(restore: 0 | 1): void {
    this.info.restore = restore;
    dispatch(IslandMessageDef.MYSELF_RESTORE_UPDATE);
  }

  getMaxTroops = (withAltar = true): number => this.converMaxTroops(this.camp, this.info.maxTroops, withAltar);

  converMaxTroops(camp: number, most: number, withAltar = true): number {
    const scene = GameModules.IslandSceneModel;
    // `most` is the value without altars. The bonus is looked up for the given camp, so the
    // maximum of other camps can be calculated too.
    return withAltars(most, withAltar ? scene.getAltarEffectValueByCamp(AltarEffectType.AddMaxTroops, camp) : 0);
  }

  /** Troops that the barracks gain per minute. */
  getTroopsRestoreSpeed(): number {
    const percent = GameModules.IslandSceneModel.getAltarEffectValue(AltarEffectType.AddTrainingSpeed);
    return this.base ? recoveryOf(this.base, this.info.maxTroops, percent) : 0;
  }

  getBarracksTroops(): number {
    const { resumeStartTime, barracksMaxTroops: most } = this;
    // `info.barracksTroops` is the amount from the last report, not the current one. `poolAt` gets
    // it with its start time, the speed and the maximum to work out the present amount without a
    // request.
    const pool = { poolValue: this.info.barracksTroops, resumeStartTime };
    return poolAt(pool, { now: GameServer.serverTimeMilli, speed: this.getTroopsRestoreSpeed(), most });
  }

  /**
   * Limited by the free room and by the stock: with 700 of 1000 troops and 200 in the barracks,
   * the result is 200.
   */
  getReplenishMaxCount = (): number => Math.min(this.maxTroops - this.troops, this.getBarracksTroops());

  /**
   * Both values belong together, because the growth is counted from this start time. No event is
   * sent here, so the callers send their own.
   */
  private setPool({ resumeStartTime, poolValue }: Barracks): void {
    Object.assign(this.info, { resumeStartTime, barracksTroops: poolValue });
  }

  updateBarracks(resumeStartTime: number, poolValue: number): void {
    this.setPool({ resumeStartTime, poolValue });
    dispatch(IslandMessageDef.BARRACKS_TROOPS_UPDATE);
  }

  requestBarracksTroops(done?: (reply: Barracks) => void): void {
    this.Rpc(RequestId.islandPool, {}, (reply) => {
      this.updateBarracks(reply.resumeStartTime, reply.poolValue);
      done?.(reply);
    });
  }

  requestBarracksTroopsRed(): void {
    if (this.isFighting) this.requestBarracksTroops();
  }

  requestReplenishTroops(count: number, done?: () => void): void {
    this.askOnce(RequestId.islandReplenish, { count }, {}, (reply) => {
      this.takeTroops(reply);
      done?.();
    });
  }

  private takeTroops(reply: Barracks & { realCount: number }): void {
    this.setPool(reply);
    // The server's number is added, not the requested one: 300 troops and a `realCount` of 250
    // give 550. The pool is set before, so listeners to the troops event already find the new
    // stock.
    this.setTroops(this.troops + reply.realCount);
    dispatch(IslandMessageDef.ISLAND_REPLENISH_TROOPS);
  }

  /** The item that refills the barracks: supply boxes first, then those from packs. 0 if there is none. */
  supplyBox(showTip = false): number {
    const items = GameModules.ItemModel;
    if (items.GetItemCount(IslandItem.SupplyBox) > 0) return IslandItem.SupplyBox;
    const box = this.base?.packBoxItem ?? IslandItem.SupplyBox;
    return items.checkItemEnough(box, 1, showTip) ? box : 0;
  }

  sendIslandUseSupplyBox(count: number, boxId: number, done?: () => void): void {
    this.askOnce(RequestId.islandSupply, { count, boxId }, {}, (reply) => {
      // A box fills the barracks. The player's own troops do not change until he refills them from
      // there.
      this.setPool(reply);
      dispatch(IslandMessageDef.ISLAND_USE_SUPPLY_BOX);
      done?.();
    });
  }

  /** Whether the barracks can be used in the player's current building. */
  checkInCampBuild(showTip = false): boolean {
    const { state } = this;
    if (this.stage !== Stage.Fight) return refuse(Words.NotFighting, showTip);
    // Accepted without a look at the building. A player who is ready for battle must stand in his
    // own camp, outside a fight.
    if (state === State.Restore) return true;
    if (state !== State.InQueue) return refuse(Words.NotInCamp, showTip);
    if (this._battleEndTime >= GameServer.serverTimeMilli) return refuse(Words.NoRefillInFight, showTip);
    return this.isMyCamp(this.building) || refuse(Words.NotInCamp, showTip);
  }

  // ---- marches

  isCanMoveToBuilding(target: number, showTip = false, way: number[] = []): boolean {
    const scene = GameModules.IslandSceneModel;
    const { state } = this;
    if (!target) return false;
    // The order of these checks decides which reason the player is told. A target of 0 is refused
    // without a message.
    if (this.getFollowStatus() === IslandFollowStatus.Following) return refuse(Words.FollowerNoMarch, showTip);
    if (state === State.Restore) return refuse(Words.NeedsTroops, showTip);
    if (state === State.Move) return refuse(Words.Marching, showTip);
    if (state === State.LoseCamp) return refuse(Words.CampIsOutNoMarch, showTip);
    if (this.isInBattle()) return refuse(Words.Fighting, showTip);
    if (target === this.building) return refuse(Words.AlreadyHere, showTip);
    // Buildings of the own camp are open at any time, others depend on the scene's check of the
    // time.
    const isFree = scene.getBuildingCamp(target) === this.camp || scene.isItTimeForSnatchBuilding(target);
    if (!isFree) return refuse(Words.Protected, showTip);
    // `way` is also an output: the path is added to the caller's array, so `requestMove` can send
    // it without a second search. It stays empty if an earlier check refuses.
    way.push(...scene.getMovePath(this.building, target));
    return way.length > 0 || refuse(Words.NoWay, showTip);
  }

  requestMove(target: number, showTip = false, done?: () => void): void {
    const way: number[] = [];
    if (!this.isCanMoveToBuilding(target, showTip, way)) return;
    const { kungfuId = '', subJob = '' } = GameModules.RoleModel ?? {};
    GameModules.SoundManager?.PlayEffect(`bgm_role_${kungfuId}${subJob}_wdbh`);
    const sent = (): void => {
      done?.();
      // A march ordered by hand gives the automatic mode a new target. If the mode itself has
      // marched, the target is the tracked building already.
      if (this.autoMode) this.requestTrackBuilding(target);
      this.leadTo(target);
    };
    // The march itself is sent as a push.
    if (showTip) this.askOnce(RequestId.islandMove, { path: way.slice(1) }, {}, sent);
    else this.Rpc(RequestId.islandMove, { path: way.slice(1) }, sent);
  }

  /** Called with the player's current march. Without one, the previous march has ended. */
  updateMove(info: MoveInfo | null | undefined): void {
    const before = this._moveInfo;
    // Remaining time in ms, 0 without a march. With an arrival at 12_000 and a server time of
    // 9_000, the timer is set to 3_000.
    const rest = info ? info.arriveTime - GameServer.serverTimeMilli : 0;
    // Ignore unchanged marches, and those whose end was already handled.
    if (!before && (!info || (rest <= 0 && info.toBuilding === this.building))) return;
    // Without new data the old march is kept, because `onArriveBuilding` takes the destination
    // from it.
    if (info) this._moveInfo = info;
    if (rest <= 0) {
      this.onArriveBuilding();
      return;
    }
    // `info` cannot be null from here on, since a missing march has a rest of 0 and was handled
    // above.
    TimerManager.ins().doTimer(rest, 1, this.onArriveBuilding, this);
    MessageCenter.ins().dispatchImmediate(IslandMessageDef.MYSELF_MOVE_INFO_UPDATE, info!, before);
  }

  /**
   * Replaces the march and announces it, but sets no timer for the arrival, unlike `updateMove`.
   */
  setMyMoveInfo(info: MoveInfo): void {
    this._moveInfo = info;
    MessageCenter.ins().dispatchImmediate(IslandMessageDef.MYSELF_MOVE_INFO_UPDATE, info, null);
  }

  private onArriveBuilding(): void {
    // The arrival can also be handled directly from `updateMove`, so the timer is removed to keep
    // it from running a second time.
    TimerManager.ins().remove(this.onArriveBuilding, this);
    const { toBuilding } = this._moveInfo ?? {};
    if (!toBuilding) return;
    // Clears `_moveInfo`, which is why the destination was read before.
    this.setBuilding(toBuilding);
    MessageCenter.ins().dispatchImmediate(IslandMessageDef.JUMP_BUILDING_VIEWPORT, toBuilding);
    this.actIn(NEXT);
  }

  /**
   * Puts the player into a building and ends his march, including the arrival timer. 0 means that
   * his camp is lost: the automatic mode is ended and another event is sent.
   */
  setBuilding(building: number): void {
    this.info.building = building;
    this._moveInfo = null;
    TimerManager.ins().remove(this.onArriveBuilding, this);
    if (!building && this.autoMode) this.requestTrackBuilding(0);
    const { MYSELF_ARRIVE_BUILDING, LOSE_MYSELF_CAMP } = IslandMessageDef;
    MessageCenter.ins().dispatchImmediate(building ? MYSELF_ARRIVE_BUILDING : LOSE_MYSELF_CAMP);
  }

  isCanSpeedUp(showTip = false): boolean {
    const { speedUpCost, speedLeastTime = 0 } = this.base ?? {};
    if (this.state !== State.Move || !this._moveInfo) return refuse(Words.NotMarching, showTip);
    if (speedUpCost && !GameModules.ItemModel.checkItemEnough(speedUpCost.id, speedUpCost.count, showTip)) return false;
    // With this altar effect the minimum remaining time does not apply, but the cost checked above
    // does.
    if (GameModules.IslandSceneModel.haveAltarEffect(AltarEffectType.ReduceMoveTime, this.camp)) return true;
    const rest = this._moveInfo.arriveTime - GameServer.serverTimeMilli;
    // `speedLeastTime` is in s and `rest` in ms: with a value of 5, at least 5000 ms must be left.
    return rest >= speedLeastTime * 1000 || refuse(Words.TooLateToHasten, showTip, Math.floor(speedLeastTime));
  }

  requestSpeedUp(showTip = false): void {
    if (this.isCanSpeedUp(showTip)) this.askOnce(RequestId.islandHaste, {});
  }

  isCanForceReturn(showTip = false): boolean {
    if (this.stage !== Stage.Fight) return refuse(Words.NotFighting, showTip);
    if (this.isInBattle()) return refuse(Words.Fighting, showTip);
    if (this.state !== State.InQueue) return refuse(Words.CannotReturn, showTip);
    return !this.isMyCamp(this.building) || refuse(Words.AlreadyHome, showTip);
  }

  requestForceReturn(): void {
    this.askOnce(RequestId.islandReturn, {}, {}, ({ homeId }) => {
      // The return costs all troops. They are set before the move, so that `act` in `comeTo`
      // already finds the player restoring and refills him.
      this.setTroops(0);
      this.comeTo(homeId);
    });
  }

  private comeTo(home: number): void {
    this.setBuilding(home);
    this.act();
    dispatch(IslandMessageDef.JUMP_BUILDING_VIEWPORT, home, false);
  }

  // ---- fights

  private setBattleEndTime(time: number): void {
    this._battleEndTime = time;
    dispatch(IslandMessageDef.MYSELF_BATTLE_END_TIME_UPDATE);
  }

  requestAtk(targetId: string | null, monsterId: number | null, isAuto = false): void {
    // Both are remembered from the time of sending: the followers' order needs the building where
    // the attack began, and a failure puts the old end time back.
    const { building, _battleEndTime: before } = this;
    // Block further attacks until the reply arrives.
    this._battleEndTime = GameServer.serverTimeMilli + SENT;
    const begun = (): void => {
      dispatch(IslandMessageDef.MYSELF_ENTER_BATTLE);
      this.leadAttack(building);
    };
    const failed = (): void => {
      this._battleEndTime = before;
      if (this.autoMode) this.actIn(NEXT);
    };
    const fields = { targetId, monsterId, isAuto };
    // The automatic mode repeats failed attacks without a message.
    if (this.autoMode) this.Rpc(RequestId.islandAttack, fields, begun, failed, failed);
    else this.ask(RequestId.islandAttack, fields, {}, begun, failed);
  }

  requestAtkFirstEnemy(showTip = false, done?: (found: boolean) => void, unknown?: () => void): void {
    // Ends silently if the player is not queueing or the building belongs to his camp. `unknown`
    // reports missing details, and `done` tells whether an enemy was found.
    if (this.isInBattle()) {
      refuse(Words.Fighting, showTip);
      return;
    }
    if (this.state !== State.InQueue) return;
    const detail = this.details.get(this.building);
    if (!detail) {
      unknown?.();
      return;
    }
    if (GameModules.IslandSceneModel.getBuildingCamp(this.building) === this.camp) return;
    const { battleInfos } = detail;
    // Enemies who are already in a fight do not qualify. A target given as a string is looked up
    // among the players, any other among the monsters.
    const enemy = firstEnemy(detail, this.camp, (target) =>
      typeof target === 'string'
        ? !IslandUtil.playerIsInBattle(target, battleInfos)
        : !IslandUtil.monsterIsInbattle(target, battleInfos),
    );
    if (enemy) this.requestAtk(enemy.targetId, enemy.monsterId, true);
    done?.(!!enemy);
  }

  /** Moves the player to his new start after his defeat was shown. */
  private startAgain(): void {
    const { defeat } = this;
    // Cleared at once, so the same defeat is not handled twice. After the loss of the camp it is
    // already null and nothing happens.
    this.defeat = null;
    if (!defeat) return;
    TimerManager.ins().remove(this.startAgain, this);
    whenFree(() => isOpen('IslandMapPanel') && openWindow('IslandBattleFailPanel', defeat.building, defeat));
    // Ends the block set by the push. Otherwise `act` below could still see a fight and wait.
    this._battleEndTime = 0;
    // The server may report the losses a second later.
    this.setTroops(Math.min(this.troops, this.lastFightIn(defeat.building)?.endTroops ?? this.troops));
    // `setTroops` starts the restoring only at 0, but a defeated player may have a few troops
    // left, too few for a fight.
    if (!this.isRreachBattleThreshold()) this.setRestore(1);
    this.setBuilding(defeat.shipId);
    dispatch(IslandMessageDef.MYSELF_DEFEATED);
    dispatch(IslandMessageDef.JUMP_BUILDING_VIEWPORT, defeat.shipId, false);
    this.act();
  }

  private loseCamp(camp: number): void {
    if (camp === this.camp) {
      // A lost camp has no place to start again.
      this.defeat = null;
      whenFree(() => {
        if (isOpen('IslandMapPanel') && classOf('IslandCampailPanel')?.isOpenCheck()) openWindow('IslandCampailPanel');
      });
      // The state becomes `LoseCamp`, and `setBuilding` also ends the automatic mode.
      this.setBuilding(0);
    }
    dispatch(IslandMessageDef.CAMP_LOSE, camp);
  }

  // ---- automatic mode

  /** With `failed`, the player is told why it was refused. */
  requestTrackBuilding(id: number, done?: () => void, failed?: () => void): void {
    // The target changes after the server's reply, so until then the mode continues with the old
    // one.
    const tracked = (): void => {
      this.setTrackBuilding(id);
      done?.();
    };
    if (failed) this.ask(RequestId.islandTrack, { id }, {}, tracked, failed);
    else this.Rpc(RequestId.islandTrack, { id }, tracked);
  }

  setTrackBuilding(building: number): void {
    this._trackBuilding = building;
    dispatch(IslandMessageDef.TRACK_BUILDING_UPDATE);
    dispatch(IslandMessageDef.AUTO_MODE_UPDATE);
    // A new target takes effect at once. With 0, `act` just removes the pending step.
    this.act();
  }

  private actIn(ms: number): void {
    TimerManager.ins().doTimer(ms, 1, this.act, this);
  }

  /**
   * Takes the next step of the automatic mode and schedules the following one. It continues until the mode ends, because the building may
   * be protected or out of reach for some minutes, or change its owner.
   */
  private act(): void {
    // `act` is also called directly, for example after a reply. Removing the pending step first
    // keeps the loop from running twice.
    TimerManager.ins().remove(this.act, this);
    if (!this.autoMode) return;
    const { state } = this;
    const rest = this._battleEndTime - GameServer.serverTimeMilli;
    // Nothing can be done during a fight: with 2_000 ms left, the next look is taken 2_000 ms plus
    // `NEXT` later.
    if (rest > 0) this.actIn(rest + NEXT);
    else if (state === State.Restore) this.refill();
    else if (state === State.InQueue && this.building === this._trackBuilding) this.attackNext();
    else {
      // Scheduled before the request, so the loop goes on even if `requestMove` refuses. This also
      // covers a player who is still marching, whose request is turned down until he arrives.
      this.actIn(AGAIN);
      this.requestMove(this._trackBuilding);
    }
  }

  private attackNext(): void {
    // Keeps the loop going when there is no free enemy or the building already belongs to the own
    // camp. If an attack is sent, the next step finds the block set by `requestAtk` and waits for
    // it.
    this.actIn(NEXT);
    this.requestAtkFirstEnemy(false, undefined, () => {
      // Without details no enemy can be chosen, so they are requested and the next attempt is made
      // after a longer wait.
      this.requestBuildDetail(this.building);
      this.actIn(AGAIN);
    });
  }

  /** Fills the troops from the barracks. The automatic mode ends if there are not enough for a full load. */
  private refill(): void {
    // `act` schedules nothing while restoring. The loop therefore depends on these callbacks:
    // `again` after a failure, `filled` after a success.
    const again = (): void => this.actIn(AGAIN);
    const filled = (reply: Barracks & { realCount: number }): void => {
      this.takeTroops(reply);
      this.act();
    };
    const known = (pool: Barracks): void => {
      this.updateBarracks(pool.resumeStartTime, pool.poolValue);
      const count = this.maxTroops - this.troops;
      // The mode may have ended while the request was under way. The new stock is stored in any
      // case.
      if (!this.autoMode) return;
      // Example: with room for 1000 troops and 800 in the barracks, the mode ends instead of
      // marching with a partial load.
      if (pool.poolValue < count) this.requestTrackBuilding(0);
      else this.Rpc(RequestId.islandReplenish, { count }, filled, again, again);
    };
    this.Rpc(RequestId.islandPool, {}, known, again, again);
  }

  // ---- red dots

  /** The player has no troops left and can get new ones in the barracks. */
  checkBarracksRed(): boolean {
    // There must be enough for the minimum of a fight, since a smaller refill would leave the
    // player restoring.
    const isEnough = this.getBarracksTroops() >= (this.base?.minAtkArmy ?? 0);
    return this.isFighting && this.checkInCampBuild() && this.troops <= 0 && isEnough;
  }

  supplyBoxUseRed = (): boolean => this.isFighting && this.supplyBox() > 0;
}
