import type { MapEntity } from '../../battle/entity/MapEntity';
import { IdleFightHelper } from '../../battle/idle/IdleFightHelper';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { Util } from '../../core/util/Util';
import type { Point } from '../../engine';
import type { Equip } from '../../role/equip/EquipModel';
import { isOpen, openWindow, windowOf } from '../../ui/neighbours';
import type { IdleMapRaid } from '../map/IdleMapRaid';
import { EquipCheckModel } from './automation/EquipCheckModel';
import { OpenBoxAutoSettingModel } from './automation/OpenBoxAutoSettingModel';
import type { BoxLayerModel, OpenInfo } from './BoxLayerModel';
import { CheckSaleWarnWin } from './saleWarning';

/** Where the loop stands: one box goes from finding to settling. */
export enum LoopState {
  Settle = 2,
  Wait = 3,
  Find = 4,
  Open = 5,
  Equip = 6,
  SummonBoss = 7,
}

/** What the chest on the screen shows. */
export enum BoxAnimation {
  Waiting = 0,
  Opening = 1,
}

const RANGE = 220;
const CRIT = 30;
const ATTACK = 2;
const BOSS = 'boss';
const BOSS_NAME = 30020172;
const TICKETS_FULL = 30032740;
const BOSSES_FULL = 30020314;
const NO_ENEMY = 30032713;

const automation = OpenBoxAutoSettingModel;
const tip = (id: number): void => GameModules.UserTips?.showTipsByLangId(id);

/** The heart of the game: find a creature, beat it, open its box, wear or sell what is inside, and again. */
export class BoxLoop {
  private state = LoopState.Wait;
  private target = '';
  /** The player has chosen the creature himself. */
  private chosen = false;
  private saleList: Equip[] = [];
  /** The player is asked whether he really wants to sell. */
  private warned = false;
  /** Counts up with every change, so that what is late does not go on. */
  private turn = 0;

  constructor(private readonly model: BoxLayerModel) {}

  isIn(...states: LoopState[]): boolean {
    return states.includes(this.state);
  }

  changeState(state: LoopState): void {
    this.leave(state);
    if (this.isIn(LoopState.Find, LoopState.Open, LoopState.SummonBoss))
      MessageCenter.ins().dispatch('MAP_ROLE_TAKE_ACTION');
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

  /** Questions that belong to what is over are taken back. */
  private leave(next: LoopState): void {
    const asked = this.state === LoopState.Equip ? 'EquipReplaceView' : 'BossCommingView';
    this.state = next;
    this.turn++;
    const questions = this.warned ? [asked, 'WarnWin'] : [asked];
    this.warned = false;
    for (const name of questions) if (isOpen(name)) GameModules.ViewManager.close(windowOf(name)!);
  }

  /** After a lost connection nothing is on its way any more. What a fight has won can still be fetched. */
  reset(): void {
    this.model.isSummonBossFight = false;
    this.leave(LoopState.Wait);
    this.saleList = [];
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

  // ---- wait and find

  private wait(): void {
    this.chosen = false;
    this.target = '';
    MessageCenter.ins().dispatch('PLAY_BOX_ANI', BoxAnimation.Waiting);
    if (this.model.isOpenSpeedUp) this.model.sendOpenBoxSpeedUp(false);
    if (this.model.isSummonBossFight) this.changeState(LoopState.SummonBoss);
    else if (automation.isOpen) this.changeState(LoopState.Find);
  }

  /** Automation ends before the loop waits, or it would try again at once, for ever. */
  private fail(why: number | false = false): void {
    if (why) tip(why);
    if (automation.isOpen) automation.isOpen = false;
    this.changeState(LoopState.Wait);
  }

  private reasonToStop(): number | false {
    if (EquipCheckModel.CheckChallengeTicket()) return TICKETS_FULL;
    return EquipCheckModel.CheckSummonBoss() && BOSSES_FULL;
  }

  private find(): void {
    const { model, map } = this;
    const waiting = !automation.isOpen && GameModules.EquipModel.openEquipList.length > 0;
    if ((model.isOpen || waiting) && !model.isSeriesMode) {
      this.changeState(LoopState.Equip);
      return;
    }
    const ended = automation.isOpen && this.reasonToStop();
    if (ended || !model.checkCanOpenBox()) {
      this.fail(ended);
      return;
    }
    if (!this.chosen) this.target = map?.findNearestEnemy() ?? '';
    this.chosen = false;
    const [role, creep] = [map?.getMainRole(), this.targetEntity];
    if (!role || !creep) {
      this.fail(NO_ENEMY);
      return;
    }
    const index = Number(this.target);
    if (model.isFastMode || model.isSeriesMove) {
      model.isSeriesMove = false;
      model.sendOpenBox(index, true);
      return;
    }
    const { turn } = this;
    const ask = () => turn === this.turn && model.sendOpenBox(index, model.isOpenSpeedUp);
    const distance = Math.hypot(creep.x - role.x, creep.y - role.y);
    if (distance <= RANGE) {
      ask();
      return;
    }
    const share = (RANGE - 40) / distance;
    const place = { x: creep.x + (role.x - creep.x) * share, y: creep.y + (role.y - creep.y) * share };
    if (!map!.GetMyTeam()!.MoveTo(place.x, place.y, ask)) this.fail(NO_ENEMY);
  }

  /** The player is in a hurry: the box opens from where he stands. */
  arriveNow(): void {
    if (this.isIn(LoopState.Find)) this.map?.GetMyTeam()?.StopMove(true);
  }

  // ---- fight

  private async open(): Promise<void> {
    const { turn } = this;
    await this.fight(this.model.GetOpenInfo()!, this.target);
    if (turn === this.turn) this.changeState(LoopState.Equip);
  }

  private async meetBoss(): Promise<void> {
    const { turn, map } = this;
    const info = this.model.GetOpenInfo()!;
    const role = map?.getMainRole();
    const figure = this.model.row?.mapBossShow;
    if (role && figure) {
      const name = `${role.m_Info.entityName}${Util.ConvertLanguageToText(BOSS_NAME)}`;
      const boss = map!.CreateMapBoss(BOSS, role, figure, name);
      this.target = BOSS;
      await new Promise<void>((loaded) => boss.whenLoaded(loaded));
      await new Promise<void>((seen) => {
        if (!openWindow('BossCommingView', seen)) seen();
      });
      if (turn === this.turn) await this.fight(info, BOSS);
      else map!.RemoveEntity(BOSS);
    }
    if (turn !== this.turn) return;
    this.model.isSummonBossFight = false;
    this.changeState(LoopState.Equip);
  }

  /** Plays what the server has decided, until what falls out of the target has reached the player. */
  private async fight({ items, seed, count, lv }: OpenInfo, target: string): Promise<void> {
    const { DroppedItemModel: drops, SoundManager: sounds, ActorModel: own, RoleModel: role } = GameModules;
    const plan = IdleFightHelper.CreateRandActionData({
      idA: own.actorID,
      idB: target,
      atk: role.getAllAttr()[ATTACK] ?? 0,
      critRatio: CRIT,
      count,
      lev: lv,
      randSeed: seed,
      isBoss: target === BOSS,
    });
    if (!plan) return;
    const bus = MessageCenter.ins();
    bus.dispatch(MessageDef.SELF_HERO_IN_ATTACK_ACTION, true);
    await new Promise<void>((ended) => IdleFightHelper.PlayMoveToAttack({ ...plan, isSelf: true }, ended));
    bus.dispatch(MessageDef.SELF_HERO_IN_ATTACK_ACTION, false);
    bus.dispatch(MessageDef.IDLE_MAP_MARK_UPDATE);
    if (drops.CheckContainHighItem(items)) sounds.PlayEffect('effect_itme_drop_mp3', 1);
    const landed = new Promise<void>((done) => drops.DropItem(own.actorID, items, target, done));
    if (this.model.isSeriesOpen) return;
    await landed;
    sounds.PlayEffect('effect_itemPickup_mp3', 1);
  }

  // ---- what was in the box

  private claim(): void {
    const { model } = this;
    if (model.isSummonBossFight) this.changeState(LoopState.Wait);
    else if (model.isSeriesOpen) {
      model.isSeriesOpen = false;
      model.isSeriesMove = true;
      this.changeState(LoopState.Find);
    } else if (model.isOpen) model.sendBoxReward(() => this.isIn(LoopState.Equip) && this.select());
    else this.select();
  }

  /** The rules of automation sell what they do not keep; the player decides on the rest, piece by piece. */
  private select(): void {
    const kept = this.model.openEquipList;
    const quality = Math.max(1, ...kept.map(({ quailty }) => quailty));
    MessageCenter.ins().dispatch('PLAY_BOX_ANI', BoxAnimation.Opening, { quality });
    if (automation.isOpen) this.saleList.push(...EquipCheckModel.CheckAutoStop(kept));
    if (kept.length) this.dealSingleEquip(kept[0], EquipCheckModel.CheckNewEquip(kept[0]));
    else this.changeState(LoopState.Settle);
  }

  dealSingleEquip(equip: Equip, isEmpty: boolean): void {
    if (isEmpty) {
      const role = this.map?.getMainRole()?.localToGlobal(-30, -30);
      this.putOn(equip, role, GameModules.PresetModel.GetCurPlan());
      return;
    }
    const putOn = (piece: Equip, from: Point, plan: number) => this.putOn(piece, from, plan);
    openWindow('EquipReplaceView', equip, (piece: Equip) => this.thinkTwice(piece), putOn, putOn, false);
  }

  addSaleList(equips: readonly Equip[]): void {
    this.saleList.push(...equips.filter((equip) => !this.saleList.includes(equip)));
  }

  private thinkTwice(equip: Equip): void {
    this.warned = true;
    const answered = (then: () => void) => () => {
      this.warned = false;
      then();
    };
    const sell = () => {
      this.saleList.push(equip);
      this.changeState(LoopState.Settle);
    };
    const keep = () => this.dealSingleEquip(equip, false);
    CheckSaleWarnWin([equip], answered(sell), -1, answered(keep));
  }

  private putOn(equip: Equip, from: Point | undefined, plan: number): void {
    this.model.sendEquipReplace(equip, plan, from, (before) => {
      GameModules.SoundManager.PlayEffect('effect_equip_mp3');
      if (before) this.saleList.push(before);
      this.changeState(LoopState.Settle);
    });
  }

  private settle(): void {
    const uids = this.saleList.map(({ uid }) => uid);
    // What still waits comes next.
    const goOn = () => this.changeState(this.waitingPieces > 0 ? LoopState.Equip : LoopState.Wait);
    if (!uids.length) {
      goOn();
      return;
    }
    const { turn } = this;
    this.model.sendEquipSale(uids, (sold) => {
      this.saleList = this.saleList.filter(({ uid }) => !sold.includes(uid));
      if (turn === this.turn) goOn();
    });
  }

  /** Pieces that wait for the player. */
  get waitingPieces(): number {
    return GameModules.EquipModel.openEquipList.length - this.saleList.length;
  }

  /** The player goes his own way. */
  stopByHand(): void {
    if (automation.isOpen) automation.isOpen = false;
    this.changeState(LoopState.Wait);
    MessageCenter.ins().dispatch(MessageDef.BOX_INFO_UPDATE);
  }
}
