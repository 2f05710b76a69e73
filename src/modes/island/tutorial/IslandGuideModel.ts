/*
 * Runs the tutorial's war on the client in place of a server: it holds the state, calculates
 * results at once and reports them as bus messages. Timers delay what follows, so that the map and
 * windows can show it. A march goes from requestMove through the map to updateMove, then to arrive
 * and onMoveOver; a fight goes from requestAtk to updateBattleEndTime and checkCapture, which can
 * send the opponent. The building records are shared with these steps and changed in place. Call
 * initData before anything else, because it creates the player's record.
 */
import { dispatch, MessageCenter } from '../../../core/bus/MessageCenter';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { GameServer } from '../../../net/clock/GameServer';
import { isOpen } from '../../../ui/windows';
import { IslandPlayerState as State } from '../constants';
import { exchange, firstEnemy } from '../fight';
import { IslandConst } from '../IslandConst';
import { IslandMessageDef } from '../IslandMessageDef';
import { hastened } from '../march';
import type { BattleSide, BuildingDetail, MoveInfo, QueuedPlayer } from '../messages';
import { cellOf } from '../territory';
import { refuse } from '../war/refuse';
import type { War } from '../war/War';
import { Words } from '../words';
import { GuideScout } from './GuideScout';
import { FULL_TROOPS, type GuidePlayer, guards, OWN_CAMP, ownRecord, robotRecord } from './people';
import { Step } from './steps';
import { guideMap, isAtStep, passStep, ROBOT_HOME, START, skipTo, TARGET } from './tour';

/**
 * NEXT is the pause in ms before an automatic attack, added after an arrival and after the end of
 * a block.
 */
const { DELAY_AUTO_ATK: NEXT, GuideMonsterHp, GuideRobotDBID: ROBOT } = IslandConst;
// Times in ms.
const FIGHT = IslandConst.GuideFightShowTime * 1000;
/**
 * The building panel divides this by 1000 and so shows 15 seconds.
 */
export const MARCH = 15_000;
const ROBOT_MARCH = 5000;
/** Delay in ms between an arrival and its handling. */
const ARRIVED = 100;
/** Time in ms in which the player cannot attack: after the start of a fight, and after its end. */
const [SENT, AFTERWARDS] = [1000, 800];
/**
 * Time in ms between the calculated defeat of the opponent and finalGuide, which removes his head.
 */
const VICTORY = 5500;
/** Scroll position that shows the opponent's march. */
const ROBOT_VIEW = 350;
/** Id of the reward, which each player gets once. */
export const GUIDE_REWARD = -23;

/** The war in the tutorial, with one opponent and a few buildings. It runs only on the client. */
export class IslandGuideModel extends GuideScout implements War {
  /**
   * Undefined until initData has run, despite the exclamation mark.
   */
  private myInfo!: GuidePlayer;
  private _building = START;
  /**
   * Id of the building that is attacked automatically. 0 means that automatic mode is off.
   */
  private _trackBuilding = 0;
  private _troops = FULL_TROOPS;
  private _battleEndTime = 0;
  /**
   * Set by updateMove and cleared by arrive.
   */
  private _moveInfo: MoveInfo | null = null;

  /** Restarts the war without buildings. The map adds them. */
  initData(): void {
    // Cancel the timers of an earlier run.
    TimerManager.ins().removeAll(this);
    this._battleEndTime = this._trackBuilding = 0;
    this._troops = FULL_TROOPS;
    this._moveInfo = null;
    this._building = START;
    this._buildDataList = {};
    this.myInfo = ownRecord(FULL_TROOPS);
  }

  // ---- data

  get camp(): number {
    return OWN_CAMP;
  }
  get maxTroops(): number {
    return FULL_TROOPS;
  }
  get troops(): number {
    return this._troops;
  }
  get building(): number {
    return this._building;
  }
  get trackBuilding(): number {
    return this._trackBuilding;
  }
  get autoMode(): boolean {
    return this._trackBuilding !== 0;
  }
  get battleEndTime(): number {
    return this._battleEndTime;
  }
  get moveInfo(): MoveInfo | null {
    return this._moveInfo;
  }
  get state(): State {
    return this.getState();
  }

  getState(): State {
    // The clock decides, not the field alone: once the arrival time is reached, the state is
    // InQueue even if arrive has not yet cleared the march.
    return this._moveInfo && this._moveInfo.arriveTime > GameServer.serverTimeMilli ? State.Move : State.InQueue;
  }

  isInBattle = (): boolean => this._battleEndTime > GameServer.serverTimeMilli;
  getMyInfo = (): GuidePlayer => this.myInfo;
  createRobotInfo = robotRecord;
  isGuideRewardGet = (): boolean => GameModules.ItemModel.GetItemCount(GUIDE_REWARD) > 0;

  setBuildingDetailData(detail: BuildingDetail): void {
    // Keeps the object itself, so later changes by marches and fights show up for everyone who
    // holds it.
    this._buildDataList[detail.id] = detail;
  }

  getBuildNameByUId(building: number): string {
    const { col, row } = cellOf(building);
    return text(GameModules.Config.IslandTutorialMapConfig?.[col]?.[row]?.name ?? 0);
  }

  /** The two camps use the first two colours. */
  getColorCamp = (camp: number): number => camp;
  getCampName = (camp: number): string => text(IslandConst.CampNameId[camp]);
  getServerName = (camp: number): string => this.getCampName(camp);
  getMonsterNameById = (monster: number): string => text(IslandConst.MonsterHead.nameId, monster);

  private tellDetail(building: number): void {
    const detail = this.getBuildDataByUId(building);
    if (detail) dispatch(IslandMessageDef.BUILDING_DETAIL_INFO, detail);
  }

  private after(ms: number, run: () => void): void {
    // The timer is registered under this object, so removeAll in initData cancels it together with
    // the others.
    TimerManager.ins().doTimer(ms, 1, run, this);
  }

  // ---- marches

  isCanMoveToBuilding(target: number, showTip = false, _way: number[] = []): boolean {
    // The checks go from the general to the particular: a march or a fight is reported before the
    // hint that the player is already at the target. Target 0 is rejected without a message.
    if (!target) return false;
    if (this.state === State.Move) return refuse(Words.Marching, showTip);
    if (this.isInBattle()) return refuse(Words.Fighting, showTip);
    if (!this._building) return false;
    return target !== this._building || refuse(Words.AlreadyHere, showTip);
  }

  requestMove(target: number, showTip = false, done?: () => void): void {
    if (!this.isCanMoveToBuilding(target, showTip)) return;
    const { _building: from } = this;
    const now = GameServer.serverTimeMilli;
    const move = { srcBuilding: from, toBuilding: target, departureTime: now, arriveTime: now + MARCH, useTimes: [] };
    const me = ownRecord(this._troops);
    GameModules.SoundManager?.PlayEffect(`bgm_role_${me.kungfuId ?? ''}${me.subJob ?? ''}_wdbh`);
    // Automatic mode follows the player to the new building; otherwise tryAutoAtk would find a
    // different place after the arrival and stop. The immediate attempt inside this call does
    // nothing, because the player has not left yet.
    if (this.autoMode) this.requestTrackBuilding(target);
    this.showMarch(me, move);
    // The player is listed at the target from the departure on, while _building changes only on
    // arrival.
    this.changePlace(me.dbid, from, target);
    this.tellDetail(from);
    // Fires after 15100 ms, 100 ms after arrive is due, so that _building already names the target
    // when onMoveOver reads it.
    this.after(MARCH + ARRIVED, () => this.onMoveOver(target));
    done?.();
  }

  private showMarch(player: QueuedPlayer, moveInfo: MoveInfo): void {
    const map = guideMap();
    map?.onMovePlayerInfoRequest({ movePlayer: { ...player, moveInfo } });
    // Without a map nobody passes the march back, so the player's own march is stored directly.
    // The opponent's march is never stored here.
    if (!map && player.dbid === this.myInfo.dbid) this.updateMove(moveInfo);
  }

  private changePlace(dbid: string, from: number, to: number): void {
    const left = this.getBuildDataByUId(from)?.players;
    const player = left?.[dbid];
    // If the player is not listed at the start, nothing changes. This also avoids entering an
    // undefined record at the target.
    if (!player) return;
    delete left[dbid];
    const reached = this.getBuildDataByUId(to);
    if (reached) reached.players[dbid] = player;
  }

  /** Called when the map starts or ends a march of the player. */
  updateMove(info: MoveInfo | null | undefined): void {
    if (!info) return;
    const before = this._moveInfo;
    this._moveInfo = info;
    // A march whose time is already over gets a delay of 0 instead of a negative one.
    TimerManager.ins().doTimer(Math.max(0, info.arriveTime - GameServer.serverTimeMilli), 1, this.arrive, this);
    MessageCenter.ins().dispatchImmediate(IslandMessageDef.MYSELF_MOVE_INFO_UPDATE, info, before);
  }

  private arrive(): void {
    // No march means that the arrival has already been handled.
    if (!this._moveInfo) return;
    // The new place is stored before the message goes out, because listeners read it. In manual
    // mode the attack planned below ends in tryAutoAtk without effect.
    this._building = this._moveInfo.toBuilding;
    this._moveInfo = null;
    MessageCenter.ins().dispatchImmediate(IslandMessageDef.MYSELF_ARRIVE_BUILDING);
    this.attackIn(NEXT);
  }

  onMoveOver(building: number): void {
    // Does nothing more if no fight of the player is recorded in the building. The steps below
    // advance the tutorial only if it is waiting for this march.
    this.updateBattleEndTime();
    this.tellDetail(building);
    if (isAtStep(Step.Hasten)) passStep(Step.Hasten);
    else if (isAtStep(Step.March)) GameModules.GuideUtil.doNextGuide(IslandConst.SceneGuideId, Step.Conquer);
  }

  isCanSpeedUp(showTip = false): boolean {
    return (this.state === State.Move && !!this._moveInfo) || refuse(Words.NotMarching, showTip);
  }

  /** Free in the tutorial. */
  requestSpeedUp(showTip = false): void {
    const { _moveInfo: move } = this;
    if (!this.isCanSpeedUp(showTip) || !move) return;
    const now = GameServer.serverTimeMilli;
    // Changes the stored march in place, so the lines below already use the new arrival time. With
    // 6000 ms left, onMoveOver is called after 6100 ms.
    Object.assign(move, hastened(move, now));
    this.showMarch(ownRecord(this._troops), move);
    this.after(move.arriveTime - now + ARRIVED, () => this.onMoveOver(move.toBuilding));
  }

  // ---- fights

  setBattleEndTime(time: number): void {
    this._battleEndTime = time;
    dispatch(IslandMessageDef.MYSELF_BATTLE_END_TIME_UPDATE);
  }

  /** Calculates the result immediately. The fight is shown afterwards. */
  requestAtk(targetId: string | null, monsterId: number | null, _isAuto = false): void {
    const now = GameServer.serverTimeMilli;
    // Blocks further attacks for 1000 ms even if the target turns out to be gone. FIGHT must be
    // longer than this, or updateBattleEndTime would take the new fight for one already handled
    // and skip the check for capture.
    this.setBattleEndTime(now + SENT);
    const detail = this.getBuildDataByUId(this._building);
    const target = targetId ? detail?.players[targetId] : undefined;
    // Undefined if the player or monster is no longer in the building; then no fight takes place.
    const strength = targetId ? target?.troops : detail?.monsters[monsterId ?? 0];
    if (!detail || strength === undefined) return;
    const { _troops: troops, myInfo } = this;
    const [ownRest, rest] = exchange(troops, strength);
    const right: BattleSide = target
      ? { player: target, camp: target.camp, startTroops: strength, endTroops: rest, maxTroops: target.maxTroops }
      : { monsterId: monsterId!, camp: detail.camp, startTroops: strength, endTroops: rest, maxTroops: GuideMonsterHp };
    detail.battleInfos.push({
      endTime: now + FIGHT,
      left: { player: myInfo, camp: OWN_CAMP, startTroops: troops, endTroops: ownRest, maxTroops: FULL_TROOPS },
      right,
    });
    this._troops = ownRest;
    const own = detail.players[myInfo.dbid];
    // The record in the building is separate state from _troops, so both must receive the rest.
    if (own) own.troops = ownRest;
    if (target) target.troops = rest;
    else detail.monsters[monsterId!] = rest;
    // A defeated defender is deleted at once, so that the search for the next enemy and the check
    // for capture no longer find it.
    if (!rest) {
      if (target) delete detail.players[target.dbid];
      else delete detail.monsters[monsterId!];
    }
    // Needs the entry pushed above. If FIGHT were 3000 ms, the block would grow from 1000 to 3800
    // ms.
    this.updateBattleEndTime();
    dispatch(IslandMessageDef.MYSELF_ENTER_BATTLE);
    this.tellDetail(detail.id);
    // Only the defeat of a player ends the tutorial's war; defeated monsters do not.
    if (target && !rest) this.after(VICTORY, () => this.finalGuide());
  }

  /** Called after a fight. Blocks the next one for a short time, then checks whether the building is captured. */
  updateBattleEndTime(): void {
    const detail = this.getBuildDataByUId(this._building);
    if (this.state !== State.InQueue || !detail) return;
    const own = detail.battleInfos.filter(({ left }) => left.player?.dbid === this.myInfo.dbid);
    // Fights are appended in order, so the last one ends last. Without a fight, 0 makes the next
    // line return.
    const end = own.at(-1)?.endTime ?? 0;
    // After the first call the stored time is 800 ms later than the end of the fight, so a
    // repeated call for the same fight stops here and plans nothing twice.
    if (end <= this._battleEndTime) return;
    this.setBattleEndTime(end + AFTERWARDS);
    const rest = this._battleEndTime - GameServer.serverTimeMilli;
    if (rest < 0) {
      this.tryAutoAtk();
      return;
    }
    // The attack is planned NEXT ms later than the check for capture below, so it meets the
    // building with its new owner.
    this.attackIn(rest + NEXT);
    this.after(rest, () => {
      detail.battleInfos = [];
      this.tellDetail(detail.id);
      this.checkCapture(detail);
    });
  }

  /** Gives a building without defenders to the player. */
  private checkCapture(detail: BuildingDetail): void {
    const isDefended =
      Object.values(detail.players).some(({ camp }) => camp !== OWN_CAMP) ||
      Object.values(detail.monsters).some((hp) => hp > 0);
    if (isDefended || detail.camp === OWN_CAMP) return;
    // The camp is changed before the message, because the map reads it from the record when it
    // handles BUILDING_CAMP_CHANGE. The captured building also gets new guards.
    detail.camp = OWN_CAMP;
    detail.monsters = guards();
    dispatch(IslandMessageDef.BUILDING_CAMP_CHANGE, detail.id);
    this.tellDetail(detail.id);
    // The battle window hides the map, so the opponent waits until it is closed.
    if (!isOpen('IslandGuideBattleMainWin')) this.triggerRobotMove();
  }

  requestAtkFirstEnemy(showTip = false, done?: (found: boolean) => void): void {
    if (this.isInBattle()) {
      refuse(Words.Fighting, showTip);
      return;
    }
    const detail = this.getBuildDataByUId(this._building);
    // During a march or in the player's own building, the method ends without calling done.
    // Otherwise done learns whether an enemy was found.
    if (this.state !== State.InQueue || !detail || detail.camp === OWN_CAMP) return;
    const enemy = firstEnemy(detail, OWN_CAMP);
    if (enemy) this.requestAtk(enemy.targetId, enemy.monsterId, true);
    done?.(!!enemy);
  }

  // ---- automatic mode

  requestTrackBuilding(building: number, done?: () => void): void {
    this._trackBuilding = building;
    dispatch(IslandMessageDef.TRACK_BUILDING_UPDATE);
    dispatch(IslandMessageDef.AUTO_MODE_UPDATE);
    // Attacks at once if the player is already in the chosen building. Otherwise arrive plans the
    // attack.
    if (building) this.tryAutoAtk();
    done?.();
  }

  private attackIn(ms: number): void {
    TimerManager.ins().doTimer(ms, 1, this.tryAutoAtk, this);
  }

  tryAutoAtk(): void {
    // Tested when the timer fires, not when it is set, because the mode or the place may have
    // changed in between.
    if (!this.autoMode || this._building !== this._trackBuilding) return;
    // During a block the attempt is repeated later: with 600 ms left, after 600 ms plus NEXT.
    if (this.isInBattle()) this.attackIn(this._battleEndTime - GameServer.serverTimeMilli + NEXT);
    else this.requestAtkFirstEnemy();
  }

  // ---- the opponent

  /** Starts the opponent's march to the captured building, if the tutorial is at this step. */
  triggerRobotMove(): boolean {
    const robot = this.getBuildDataByUId(ROBOT_HOME)?.players[ROBOT];
    // The opponent leaves his home record below, so a second call finds no robot there and returns
    // false.
    if (!robot || !isAtStep(Step.Conquer)) return false;
    const now = GameServer.serverTimeMilli;
    const move = { srcBuilding: ROBOT_HOME, toBuilding: TARGET, departureTime: now, arriveTime: now + ROBOT_MARCH };
    guideMap()?.setMapViewportPos(0, ROBOT_VIEW);
    this.showMarch(robot, { ...move, useTimes: [] });
    passStep(Step.Conquer);
    // The variable robot keeps the record during the march. For these 5000 ms the opponent is in
    // no building and cannot be attacked.
    delete this.getBuildDataByUId(ROBOT_HOME)!.players[ROBOT];
    this.tellDetail(ROBOT_HOME);
    this.after(ROBOT_MARCH, () => {
      const reached = this.getBuildDataByUId(TARGET);
      if (reached) reached.players[ROBOT] = robot;
      this.tellDetail(TARGET);
      passStep(Step.Watch);
    });
    return true;
  }

  /** Called when the opponent is defeated. Continues the tutorial with closing the windows. */
  finalGuide(): void {
    guideMap()?.removeHead(ROBOT);
    // Continues at the step for the window that is still open, so the player is not asked to close
    // one that is already closed.
    if (isOpen('IslandGuideBattleMainWin')) skipTo(Step.CloseQueue);
    else skipTo(guideMap()?.queueWin.isOpen() ? Step.CloseBuilding : Step.Leave);
  }
}
