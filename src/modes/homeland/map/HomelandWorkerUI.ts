/*
 * Shows the countdown and progress bar of an upgrade, and asks for its own removal by a message
 * when the upgrade is over. State messages run updateContent, which restarts the countdown from
 * the model, while a one-second timer only moves the bar between them.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { TimerManager } from '../../../core/timers/TimerManager';
import { GameServer } from '../../../net/clock/GameServer';
import { HomelandMessageDef } from '../HomelandMessageDef';
import { BuildingSign } from './BuildingSign';

/** Outline of the text. */
const INK = 0x2f2a24;

export interface HomelandWorkerUI extends HomelandWorkerUISkin {}
/** Shows the remaining time of an upgrade. */
export class HomelandWorkerUI extends BuildingSign {
  /** Duration of the upgrade in seconds, and its end in ms. */
  private _levelUpTime = 0;
  private _upgradeTime = 0;

  init(id: number): void {
    this._id = id;
    // The bar shows the remaining time instead of its value.
    this.bar.labelFunction = () => '';
    Object.assign(this.countDownLab.labelDisplay, { stroke: 2, strokeColor: INK });
    this.observe(MessageDef.HOMELAND_RES_BUILDING_STATE_UPDATE, this.updateContent);
    const model = GameModules.HomelandModel;
    if (!model.getCollectInfo(id)) return;
    this._levelUpTime = model.getResBuildingCfg(id)?.levelUpTime ?? 0;
    this.updateContent();
    TimerManager.ins().doTimer(1000, 0, this.updateProgress, this);
  }

  updateContent(): void {
    const info = GameModules.HomelandModel.getCollectInfo(this._id);
    if (!info) return;
    // The old callback is detached before the label is stopped and given a new end time, so
    // upgradeEnd is attached only for a running upgrade.
    this.countDownLab.SetCallbackFunc(null);
    this.countDownLab.Stop();
    // An end time of zero or less means that nothing is being upgraded, so the sign is given up at
    // once.
    if (info.upgradeTime <= 0) {
      this.upgradeEnd();
      return;
    }
    this._upgradeTime = info.upgradeTime;
    this.countDownLab.SetCallbackFunc(this.upgradeEnd, this);
    this.countDownLab.SetEndTime(info.upgradeTime / 1000);
    this.updateProgress();
    dispatch(HomelandMessageDef.HOMELAND_RES_BUILDING_UPDATING, this._id);
  }

  private updateProgress(): void {
    const left = Math.max(0, this._upgradeTime - GameServer.serverTimeMilli) / 1000;
    this.bar.maximum = 100;
    // With a levelUpTime of 200 and 50 seconds left, the value is 100 - 25 = 75. A duration of 0
    // shows a full bar instead of dividing by zero.
    this.bar.value = this._levelUpTime ? Math.min(100, 100 - (100 * left) / this._levelUpTime) : 100;
  }

  private upgradeEnd(): void {
    dispatch(HomelandMessageDef.HOMELAND_WORKER_UI_DELETE, this._id);
  }
}
