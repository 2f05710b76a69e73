import { BattleSettlementView } from '../../battle/fight/windows/BattleSettlementView';
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { Component } from '../../engine';
import { GameServer } from '../../net/clock/GameServer';
import type { Stack } from '../../ui/rows';
import { TowerState } from './rules';

/** Time in seconds until the next fight begins. */
const PAUSE = 5;
/** Interval in ms at which the countdown checks whether the player is reading something above it. */
const CHECK = 200;

export interface ClimbingTowerSettlementPart extends ClimbingTowerSettlementPartSkin {}
/** Button that continues automatically after a countdown. */
export class ClimbingTowerSettlementPart extends Component {}

/** Result of a tower fight. */
export class ClimbingTowerSettlementPanel extends BattleSettlementView {
  private readonly part = new ClimbingTowerSettlementPart();

  protected override initUI(): void {
    super.initUI();
    Object.assign(this.part, { horizontalCenter: 0, bottom: 90 });
    this.addChild(this.part);
    this._AddClick(this.part.continueBtn, this.goOn);
  }

  protected override OnOpen(win: boolean, rewards?: Stack[]): void {
    super.OnOpen(win, rewards ?? []);
    const { timeLab } = this.part;
    // Do not continue automatically if the player must choose a skill or has reached the top.
    const goesOn = win && GameModules.ClimbingTowerModel.getCurTowerState() < TowerState.Choose;
    this.part.visible = goesOn;
    if (!goesOn) return;
    timeLab.SetCallbackFunc(this.goOn, this);
    const start = () => timeLab.SetEndTime(GameServer.serverTime + PAUSE);
    start();
    this.AddTimer(CHECK, 0, () => GameModules.ViewManager.isCovered(this) && start());
  }

  private goOn(): void {
    this.part.timeLab.SetCallbackFunc(null);
    this.part.timeLab.Stop();
    GameModules.ViewManager.close(ClimbingTowerSettlementPanel);
    dispatch(MessageDef.CLIMBING_TOWER_CONTINUE_FIGHTING);
  }

  protected override OnClose(): void {
    this.part.timeLab.SetCallbackFunc(null);
    this.part.timeLab.Stop();
    super.OnClose();
  }
}
