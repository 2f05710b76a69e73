import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { TimerManager } from '../../core/timers/TimerManager';
import { PopUpTurn } from '../../core/view/PopPanelMgr';
import type { Point } from '../../engine';
import type { Equip } from '../../role/equip/EquipModel';
import { isOpen, openInTurn, openWindow } from '../../ui/windows';
import type { MainScreen } from '../panel/MainScreen';
import { EquipCheckModel, RARE } from './automation/EquipCheckModel';
import { OpenBoxAutoSettingModel as automation } from './automation/OpenBoxAutoSettingModel';
import type { BoxLayerModel } from './BoxLayerModel';
import { BoxAnimation, LoopState } from './states';

/** Maximum duration of the opening animation in ms. Without a visible chest there is no waiting. */
const LONGEST_OPENING = 2500;
/** Time in ms after which the grid sells the equipment automatically. */
const GRID_TIME = 500;
const FIGHT_POLL = 300;

const isGridShown = (): boolean => {
  const screen = registry.get('MainPanelHelper')?.getView() as Partial<MainScreen> | undefined;
  return !!screen?.equipMatrixLayer?.visible;
};

/** Decides about equipment from boxes: by the rules of automatic mode, or by asking the player. */
export class Decisions {
  /** The piece about which the player is asked once more, and the preset with which he has compared it. */
  private again: { uid: number; plan: number } | undefined;

  constructor(private readonly model: BoxLayerModel) {}

  /** Plays the chest animation for the loot's quality. Skipped in automatic mode. */
  async reveal(isWanted: () => boolean): Promise<void> {
    const pieces = this.model.openEquipList;
    const quality = Math.max(1, ...pieces.map(({ quailty }) => quailty));
    const shown = new Promise<void>((done) => {
      dispatch(MessageDef.PLAY_BOX_ANI, BoxAnimation.Opening, { quality }, done);
      TimerManager.ins().doTimer(LONGEST_OPENING, 1, () => done(), this);
    });
    if (!automation.isOpen && pieces.length) await shown;
    if (isWanted()) this.select();
  }

  select(): void {
    const { model } = this;
    // While a piece is being equipped, its reply decides what follows.
    if (!model.isInState(LoopState.Equip) || model.isEquipping) return;
    // Wait until the current fight is over.
    if (GameModules.RaidMgr.mBattleRaid) {
      TimerManager.ins().doTimer(FIGHT_POLL, 1, this.select, this);
      return;
    }
    const kept = model.waitingEquips;
    const sold = automation.isOpen ? EquipCheckModel.CheckAutoStop(kept) : [];
    if (sold.length && !kept.length && model.isAutoOpenShowMatrix) {
      this.showGrid(sold);
      return;
    }
    model.addSaleList(sold);
    if (kept.length) this.choose(kept);
    else model.changeState(LoopState.Settle);
  }

  /** Shows the equipment that will be sold. The player can still keep it. */
  private showGrid(sold: readonly Equip[]): void {
    const { model } = this;
    dispatch(MessageDef.SHOW_EQUIP_MATRIX, true);
    TimerManager.ins().doTimer(
      GRID_TIME,
      1,
      () => {
        if (!automation.isOpen || !model.isInState(LoopState.Equip)) return;
        model.addSaleList(sold);
        model.changeState(LoopState.Settle);
      },
      this,
    );
  }

  /** Fills empty slots immediately, and wears better pieces in automatic mode. A single piece is compared with the equipped one; several are shown in a grid. */
  private choose(pieces: readonly Equip[]): void {
    // The player did not wait for the chest. Ignore a question window whose piece is being sold, since it is about to close.
    const question = isOpen('EquipReplaceView')
      ? GameModules.ViewManager.getView(registry.get('EquipReplaceView')!)
      : undefined;
    if (question?.asksAbout(pieces)) return;
    const missing = pieces.find(EquipCheckModel.CheckNewEquip);
    if (missing) this.deal(missing, true);
    else if (automation.isOpen && EquipCheckModel.mayWear(pieces[0]))
      this.swap(pieces[0], undefined, GameModules.PresetModel.GetCurPlan());
    // The player chooses in the open grid, also if only one piece is left. It updates itself.
    else if (isOpen('EquipMatrixView')) return;
    // The player has stopped the automatic sale, and chooses in its grid.
    else if (pieces.length > 1 && !automation.isOpen && isGridShown()) return;
    else if (pieces.length === 1 || !openWindow('EquipMatrixView')) this.deal(pieces[0], false);
  }

  deal(equip: Equip, isEmpty: boolean): void {
    if (isEmpty) {
      const role = GameModules.RaidMgr.mMapRaid?.getMainRole()?.localToGlobal(-30, -30);
      GameModules.SoundManager.PlayEffect('effect_equip_mp3');
      this.wear(equip, role, GameModules.PresetModel.GetCurPlan());
      // No question has shown this piece to the player.
      if (equip.quailty >= RARE) openInTurn(PopUpTurn.Result, 'EquipObtainView', equip);
      return;
    }
    const plan = this.again?.uid === equip.uid ? this.again.plan : undefined;
    this.again = undefined;
    openWindow(
      'EquipReplaceView',
      equip,
      (piece: Equip, plan: number) => this.sell(piece, plan),
      (piece: Equip, from: Point, plan: number) => this.swap(piece, from, plan),
      (piece: Equip, from: Point, plan: number) => this.wear(piece, from, plan),
      false,
      plan,
    );
  }

  private askAgain(equip: Equip, plan: number): void {
    this.again = { uid: equip.uid, plan };
    this.deal(equip, false);
  }

  private settle(...sold: readonly Equip[]): void {
    this.model.addSaleList(sold);
    this.model.changeState(LoopState.Settle);
    // The grid may stay open with what is left.
    dispatch(MessageDef.EQUIP_MATRIX_VIEW_UPDATE);
  }

  /** Sells a piece after a confirmation. If the player declines, asks again. */
  private sell(equip: Equip, plan: number): void {
    if (this.model.isEquipping) return;
    const keep = () => this.askAgain(equip, plan);
    this.model.CheckSaleWarnWin([equip], () => this.settle(equip), plan, keep);
  }

  /** Equips a piece. Then asks about the replaced one, unless the player always sells it. */
  private swap(equip: Equip, from: Point | undefined, plan: number): void {
    const before = GameModules.EquipModel.getMapEquipInfo(equip.type, plan);
    const keep = () => this.askAgain(equip, plan);
    const sold = before && registry.get('EquipReplaceView')?.isAutoSale() ? [before] : [];
    const done = () => {
      this.again = before && { uid: before.uid, plan };
      this.settle(...sold);
    };
    const waits = this.model.doEquipReplace(equip, plan, from, done, keep, this.giveUp);
    // A late reply has already handled this piece.
    if (waits) return;
    MessageCenter.ins().dispatchImmediate(MessageDef.CLOSE_EQUIP_REPLACE_VIEW);
    this.settle();
  }

  private wear(equip: Equip, from: Point | undefined, plan: number): void {
    this.model.doEquipAdd(equip, plan, from, () => this.settle(), this.giveUp);
  }

  /** Returns the piece to the waiting ones. */
  private readonly giveUp = (): void => {
    if (this.model.isInState(LoopState.Equip)) this.model.loop.retryOrStop();
  };
}
