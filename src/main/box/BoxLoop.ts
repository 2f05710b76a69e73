import type { MapEntity } from '../../battle/entity/MapEntity';
import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { tip } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { offsetAboveQuestion } from '../../ui/popups/tips/powerPlace';
import { isOpen, windowOf } from '../../ui/windows';
import type { IdleMapRaid } from '../map/IdleMapRaid';
import { redeemCodeForKeys } from '../panel/moments/hostGifts';
import { EquipCheckModel } from './automation/EquipCheckModel';
import { OpenBoxAutoSettingModel as automation } from './automation/OpenBoxAutoSettingModel';
import type { BoxLayerModel } from './BoxLayerModel';
import { Decisions } from './Decisions';
import { BOSS, callBoss, fight } from './fights';
import { takeBackQuestions } from './regrets';
import { BoxAnimation, LoopState } from './states';

const RANGE = 220;
const TICKETS_FULL = 30032740; // 演武令已满
const BOSSES_FULL = 30020314; // 妖王召唤次数已满
const NO_ENEMY = 30032713; // 附近没有可以挑战的妖兽
const BUSY = 30032737; // 正在战斗，请稍候
const PIECES_WAIT = 30032723; // 还有装备等待处理
/** Pause in ms after a failure in automatic mode, multiplied by the number of failures, and maximum number of failures in a row. */
const REST = 5000;
const MOST_FAILURES = 10;

/** Question windows and the states in which they are valid. They are closed in other states. */
const QUESTIONS: Record<string, readonly LoopState[]> = {
  EquipReplaceView: [LoopState.Equip],
  EquipMatrixView: [LoopState.Equip, LoopState.Settle],
  BossCommingView: [LoopState.SummonBoss],
};

/**
 * State machine that opens treasure boxes: find a monster, defeat it, open its box, equip or sell the content.
 *
 *   Wait → Find → Open → Equip → Settle → Wait (Equip while pieces are left)
 *   Wait → SummonBoss → Equip
 *
 * Each state change increments `turn`. A late callback compares it and stops. After a refused request, or without a free monster,
 * automatic mode retries with growing delays.
 */
export class BoxLoop {
  private state = LoopState.Wait;
  private target = '';
  /** The player has chosen the creature himself. */
  private chosen = false;
  /** Incremented at each state change, so that late callbacks stop. */
  private turn = 0;
  /** The map that shows the fight for a box, until the loot was picked up. */
  private arena: IdleMapRaid | undefined;
  /** Failures since the last opened box. */
  private failures = 0;
  /** Mode of the automatic opening that a summoned boss has interrupted. */
  private interrupted: { isFastMode: boolean } | undefined;
  private readonly decisions: Decisions;

  constructor(private readonly model: BoxLayerModel) {
    this.decisions = new Decisions(model);
    MessageCenter.ins().addListener(MessageDef.ANY_VIEW_OPEN, this.onViewOpen, this);
  }

  /** A fight covers the main screen. Postpones open questions until it is over. */
  private onViewOpen(type: unknown): void {
    const asks = ['EquipReplaceView', 'EquipMatrixView'].some((name) => isOpen(name));
    if (type === registry.get('BattleWin') && asks && this.isIn(LoopState.Equip)) this.changeState(LoopState.Equip);
  }

  isIn(...states: LoopState[]): boolean {
    return states.includes(this.state);
  }

  changeState(state: LoopState): void {
    this.leave(state);
    if (this.isIn(LoopState.Find, LoopState.Open, LoopState.SummonBoss)) dispatch(MessageDef.MAP_ROLE_TAKE_ACTION);
    const enter: Record<LoopState, () => void> = {
      [LoopState.Settle]: () => this.settle(),
      [LoopState.Wait]: () => this.wait(),
      [LoopState.Find]: () => this.find(),
      [LoopState.Open]: () => void this.open(),
      [LoopState.Equip]: () => this.claim(),
      [LoopState.SummonBoss]: () => void this.meetBoss(),
    };
    enter[state]();
  }

  private leave(next: LoopState): void {
    const before = this.state;
    this.state = next;
    this.turn++;
    if (before === LoopState.Equip) takeBackQuestions();
    for (const [name, states] of Object.entries(QUESTIONS)) {
      const isOver = states.includes(before) && (!states.includes(next) || next === before);
      if (!isOver || !isOpen(name)) continue;
      GameModules.ViewManager.getView(registry.get('EquipReplaceView')!)?.takeBack();
      GameModules.ViewManager.close(windowOf(name)!);
    }
  }

  /** Resets the loop after a lost connection. The loot of a won fight can still be claimed. */
  reset(): void {
    this.model.bosses = [];
    this.interrupted = undefined;
    this.leave(LoopState.Wait);
  }

  chooseTarget(handle: string): void {
    this.target = handle;
    this.chosen = true;
  }

  get targetEntity(): MapEntity | undefined {
    return this.map?.GetEntity(this.target);
  }

  private get map(): IdleMapRaid | undefined {
    return GameModules.RaidMgr.mMapRaid as unknown as IdleMapRaid | undefined;
  }

  /** Only the home maps have monsters with boxes. */
  private get nearestEnemy(): string {
    return this.map?.findNearestEnemy?.() ?? '';
  }

  // ---- wait and find

  private wait(): void {
    const { model } = this;
    this.chosen = false;
    this.target = '';
    model.isStandState = automation.isOpen ? 1 : 0;
    dispatch(MessageDef.PLAY_BOX_ANI, BoxAnimation.Waiting);
    dispatch(MessageDef.SET_CLICK_HEROSPINE, this.waitingPieces > 0);
    dispatch(MessageDef.SHOW_EQUIP_WAITING);
    dispatch(MessageDef.IDLE_MAP_MARK_UPDATE);
    if (model.isOpenSpeedUp) model.sendOpenBoxSpeedUp(false);
    if (model.isSummonBossFight) this.changeState(LoopState.SummonBoss);
    else if (automation.isOpen) this.changeState(this.waitingPieces > 0 ? LoopState.Equip : LoopState.Find);
    // The player has left the map of a won fight: claim its loot immediately.
    else if (model.isOpen && this.arena !== this.map) this.changeState(LoopState.Equip);
  }

  /** End automatic mode first; otherwise it would restart immediately in an endless loop. */
  fail(why: number | false = false): void {
    if (why) tip(why);
    if (automation.isOpen) automation.isOpen = false;
    this.changeState(LoopState.Wait);
  }

  /** Called when a request was refused or not answered, or no monster is free. Automatic mode retries after a pause. */
  retryOrStop(): void {
    if (!automation.isOpen || ++this.failures > MOST_FAILURES) {
      this.failures = 0;
      this.fail();
      return;
    }
    this.leave(LoopState.Wait);
    const { turn } = this;
    const goOn = () => turn === this.turn && this.changeState(LoopState.Wait);
    TimerManager.ins().doTimer(REST * this.failures, 1, goOn, this);
  }

  /** The player interrupts the loop. */
  stopByHand(): void {
    this.interrupted = undefined;
    this.fail();
    dispatch(MessageDef.BOX_INFO_UPDATE);
  }

  private get reasonToStop(): number | false {
    if (!automation.isOpen) return false;
    return (
      (EquipCheckModel.CheckChallengeTicket() && TICKETS_FULL) || (EquipCheckModel.CheckSummonBoss() && BOSSES_FULL)
    );
  }

  private find(): void {
    const { model, map, reasonToStop } = this;
    const waiting = !automation.isOpen && model.getEquipListLength() > 0;
    if ((model.isOpen || waiting) && !model.isSeriesMode) {
      this.changeState(LoopState.Equip);
      return;
    }
    redeemCodeForKeys();
    if (reasonToStop || !model.checkCanOpenBox()) {
      this.fail(reasonToStop);
      return;
    }
    if (!this.chosen) this.target = this.nearestEnemy;
    this.chosen = false;
    const [role, creep] = [map?.getMainRole(), this.targetEntity];
    if (!role || !creep || !this.approach(creep)) this.miss();
  }

  /** No monster is free. Others will appear soon. */
  private miss(): void {
    if (automation.isOpen) this.retryOrStop();
    else this.fail(NO_ENEMY);
  }

  /** Opens the box from the player's position, or walks into range first. Returns false if there is no way. */
  private approach(creep: MapEntity): boolean {
    const { model, turn, map } = this;
    const index = Number(this.target);
    if (model.isFastMode || model.isSeriesMove) {
      model.isSeriesMove = false;
      model.sendOpenBox(index, true);
      return true;
    }
    const ask = () => {
      if (turn !== this.turn) return;
      // Another player may have been faster.
      if (creep.canAttacked) model.sendOpenBox(index, model.isOpenSpeedUp);
      else this.changeState(LoopState.Find);
    };
    return map!.approach(this.target, RANGE, ask);
  }

  /**
   * Call this before a boss or automatic opening starts. If a fight or a decision about equipment must come first, tells the player so, shows
   * the equipment, and returns true.
   */
  askToWait(): boolean {
    const { model } = this;
    const isFighting = model.isOpen ? this.isIn(LoopState.Find, LoopState.Open) : this.isIn(LoopState.Settle);
    if (this.isIn(LoopState.SummonBoss) || (isFighting && !automation.isOpen)) {
      tip(BUSY);
      return true;
    }
    if (automation.isOpen || !(model.getEquipListLength() || model.isOpen)) return false;
    this.changeState(LoopState.Equip);
    // The pieces that it means stay visible.
    GameModules.UserTips?.showTipsByLangIdWithOffsetY(offsetAboveQuestion(), PIECES_WAIT);
    return true;
  }

  /** Summons a boss. Automatic opening pauses until it is defeated. */
  summonBoss(): void {
    const { isFastMode } = this.model;
    this.interrupted = automation.isOpen ? { isFastMode } : undefined;
    if (automation.isOpen) automation.pause();
    this.model.sendSummonBoss(false, () => {
      this.resumeAfterBoss();
      if (this.isIn(LoopState.Wait)) this.changeState(LoopState.Wait);
    });
  }

  private resumeAfterBoss(): void {
    if (this.interrupted && !automation.isOpen) {
      automation.isOpen = true;
      Object.assign(this.model, this.interrupted);
    }
    this.interrupted = undefined;
  }

  /** Opens the box from the current position because the player is in a hurry. */
  arriveNow(): void {
    if (this.isIn(LoopState.Find)) this.map?.GetMyTeam()?.StopMove(true);
  }

  // ---- fight

  private async open(): Promise<void> {
    const { turn, model } = this;
    this.failures = 0;
    if (automation.isOpen) dispatch(MessageDef.PLAY_CLICK_FIGHT_BUTTON_EFF);
    this.arena = this.map;
    // Another player may have been faster while the request was pending.
    if (!this.targetEntity?.canAttacked) this.target = this.nearestEnemy;
    await fight(model, model.GetOpenInfo()!, this.target);
    this.pickUp(turn);
  }

  private async meetBoss(): Promise<void> {
    const { turn, model, map } = this;
    const [info] = model.bosses;
    this.arena = map;
    if (await callBoss(model, map)) {
      this.target = BOSS;
      if (turn === this.turn) await fight(model, info, BOSS);
      else map?.RemoveEntity(BOSS);
    }
    if (turn === this.turn) {
      model.bosses = model.bosses.filter((boss) => boss !== info);
      this.resumeAfterBoss();
    }
    this.pickUp(turn);
  }

  /** All items have landed. The loot counts even if the player has walked on. */
  private pickUp(turn: number): void {
    this.arena = undefined;
    if (turn === this.turn || (this.isIn(LoopState.Wait) && this.model.isOpen)) this.changeState(LoopState.Equip);
  }

  // ---- loot

  private claim(): void {
    const { model, turn } = this;
    if (model.isSummonBossFight) this.changeState(LoopState.Wait);
    else if (model.isSeriesOpen) {
      model.isSeriesOpen = false;
      model.isSeriesMove = true;
      this.changeState(LoopState.Find);
    } else if (!model.isOpen || (automation.isOpen && this.waitingPieces > 0)) this.decisions.select();
    else if (!model.isBoxReward)
      model.sendBoxReward(
        () => this.isIn(LoopState.Equip) && void this.decisions.reveal(() => this.isIn(LoopState.Equip)),
        () => turn === this.turn && this.leaveLoot(),
      );
  }

  /** The server refuses the loot or does not answer. Without automatic mode, it is collected together with that of the next box. */
  private leaveLoot(): void {
    if (!automation.isOpen) this.model.isOpen = false;
    this.retryOrStop();
  }

  dealSingleEquip(equip: Parameters<Decisions['deal']>[0], isEmpty: boolean): void {
    this.decisions.deal(equip, isEmpty);
  }

  /** Sells unwanted equipment, then continues with the rest. */
  private settle(): void {
    const { turn, model } = this;
    const goOn = () => {
      if (turn === this.turn) this.changeState(this.waitingPieces > 0 ? LoopState.Equip : LoopState.Wait);
    };
    if (model.getSaleListLength()) model.sendEquipSale(goOn, () => turn === this.turn && this.retryOrStop());
    else goOn();
  }

  /** Whether equipment waits that automatic opening neither sells nor puts on itself. */
  get needsPlayer(): boolean {
    const kept = this.model.waitingEquips;
    EquipCheckModel.CheckAutoStop(kept);
    const isWorn =
      automation.isOpen && (kept.some(EquipCheckModel.CheckNewEquip) || kept.some(EquipCheckModel.mayWear));
    return kept.length > 0 && !isWorn;
  }

  /** The number of pieces about which the player must decide. */
  get waitingPieces(): number {
    return this.model.waitingEquips.length;
  }
}
