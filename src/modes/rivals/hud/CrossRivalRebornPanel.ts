/*
 * Counts down to the end of the player's defeat and offers an earlier revival for items. The owner
 * passes the end time to onOpen and calls onClose when it no longer applies; the panel also hides
 * itself when the time is up or the callback of a revival request runs. Both buttons check time
 * and cost, but one first lets the player pick a position in the transfer window, while the other
 * sends its request directly.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Component } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { CostType } from '../../../ui/currency';
import type { Stack } from '../../../ui/rows';
import { openWindow } from '../../../ui/windows';
import { scene } from './scene';

const WHITE = 0xffffff;
const base = () => GameModules.Config.CrossRivalBaseConfig;
/**
 * A missing cost counts as not payable, so the buttons do nothing without configuration.
 */
const pays = (cost: Stack | undefined): boolean => !!cost && GameModules.ItemModel.checkItemEnough(cost.id, cost.count);

export interface CrossRivalRebornPanel extends CrossRivalRebornPanelSkin {}
/** Shown while the player is defeated: remaining time, and buttons for an immediate revival. */
export class CrossRivalRebornPanel extends Component {
  private _endTime = 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.rebornBtn0.addClickEvent(this.onReborn0, this);
    this.rebornBtn1.addClickEvent(this.onReborn1, this);
    const { reviveCost, reviveTransmitCost } = base() ?? {};
    for (const [item, cost] of [
      [this.rebornCostItem0, reviveTransmitCost],
      [this.rebornCostItem1, reviveCost],
    ] as const)
      if (cost) item.data = { costType: CostType.Prop, costId: cost.id, costCount: cost.count, labelColor: WHITE };
  }

  override onExit(): void {
    super.onExit();
    TimerManager.ins().removeAll(this);
  }

  onOpen(end: number): void {
    this._endTime = end;
    if (!this.visible) this.stage?.touches.changedByItself(this);
    this.visible = true;
    TimerManager.ins().doTimer(1000, 0, this.countDown, this);
    this.countDown();
  }

  onClose(): void {
    this.visible = false;
    // An explosion that was not shown to its end has left it transparent.
    this.alpha = 1;
    TimerManager.ins().remove(this.countDown, this);
  }

  private countDown(): void {
    // With 4300 ms left, the text is 4. During the last second it is 0, and the first tick at or
    // after the end hides the panel.
    const left = this._endTime - GameServer.serverTimeMilli;
    if (left <= 0) this.onClose();
    else this.rebornCountDown.text = String(Math.floor(left / 1000));
  }

  /**
   * The timer ticks once a second, so the panel can still be visible shortly after the end; the
   * buttons therefore ask the clock themselves.
   */
  private get isOver(): boolean {
    return this._endTime <= GameServer.serverTimeMilli;
  }

  /** Revives the player at a position of his choice. */
  onReborn0(): void {
    if (this.isOver || !pays(base()?.reviveTransmitCost)) return;
    const { CrossRivalModel: event, CrossRivalRoomModel: room } = GameModules;
    const revive = (x: number, y: number): void => {
      // Choosing a position takes time, so the end is checked once more.
      if (this.isOver) return;
      room.sendCrossRivalMapRevive(0, x, y, () => {
        this.onClose();
        scene()?.lookAtRole();
      });
    };
    openWindow('CrossRivalTransferView', event.getCrossRivalMapId(), event.getCrossRivalLine(), true, revive);
  }

  /** Revives the player where he was defeated. */
  onReborn1(): void {
    // The first argument tells the two kinds of revival apart: 0 comes with a chosen position, 1
    // without one, so zeros fill its place.
    if (!this.isOver && pays(base()?.reviveCost))
      GameModules.CrossRivalRoomModel.sendCrossRivalMapRevive(1, 0, 0, () => this.onClose());
  }
}
