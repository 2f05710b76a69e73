/*
 * Hosts the scene of a running fight and passes the player's skip and speed choices to the raid.
 * Opening creates the view, and the raid then fills it with fighters. Round changes come back
 * through a callback that refreshes the label and the skip button, while closing ends the raid if
 * it is still the current one.
 */
import { GameModules } from '../../core/modules/GameModules';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { LayerManager } from '../../core/view/LayerManager';
import { Ease, Tween } from '../../engine';
import { GameMap } from '../map/GameMap';
import { chosenSpeed } from '../raid/speeds';
import { BattleView } from '../show/BattleView';
import type { BattleRaid } from './BattleRaid';

const SPEED_SYSTEM = 113;
const FIRST_ROUND = 2;

export interface BattleWin extends BattleWinSkin {}
/** Where a fight is watched, hurried on or skipped. */
export class BattleWin extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Main;
  static override VIEW_LAYER_LEVEL = 5;
  static override IS_FULL = true;
  static override VIEW_POP_ANIMATION_SHOW = false;
  private raid: BattleRaid | undefined;

  protected override initUI(): void {
    // The condition is tested again on the click, since FinishBattle ends the fight at once.
    this._AddClick(this.skipBtn, () => this.checkCanSkip() && this.raid?.FinishBattle());
    this._AddClick(this.speedBtn, this.nextSpeed);
  }

  protected override OnOpen(raid: BattleRaid): void {
    this.raid = raid;
    raid.battleWin = this;
    const { kind } = raid;
    // The speed is passed as a function, so the view can read the current value, including slow
    // motion, instead of one fixed at opening.
    const view = new BattleView(kind.background || GameMap.battleName, () => raid.GetSpeed());
    this.loot.removeChildren();
    this.loot.addChild(view);
    raid.show(view);
    raid.onRound = (round) => this.updateRound(round);
    if (kind.music) GameModules.SoundManager?.PlayBg(kind.music);
    this.roundGr.visible = kind.showsRounds !== false;
    this.updateRound(0);
    this.updateSpeed();
    Tween.get(this.contentGr, { override: true }).set({ alpha: 0 }).to({ alpha: 1 }, 300, Ease.sineOut);
  }

  protected override OnResume(raid: BattleRaid): void {
    this.OnOpen(raid);
  }

  private updateRound(round: number): void {
    this.roundLabel.text = round ? `第${round}回合` : '准备战斗';
    // This reads the raid's own round rather than the argument, so the raid must store the new
    // round before it reports it.
    this.skipBtn.visible = this.checkCanSkip();
  }

  private checkCanSkip(): boolean {
    // Without skipFrom, rounds 0 and 1 refuse the skip and round 2 allows it; a skipFrom of 0 is
    // kept and allows it from the start.
    return !!this.raid && this.raid.round >= (this.raid.kind.skipFrom ?? FIRST_ROUND);
  }

  private nextSpeed(): void {
    if (!GameModules.UnlockSystem.isSystemUnlockTip(SPEED_SYSTEM)) return;
    GameModules.RaidMgr.setNextSpeed();
    // Fighters already on the field keep their old pace until they are told to update.
    this.raid?.speedUpdate();
    this.updateSpeed();
  }

  private updateSpeed(): void {
    this.speedBtn.label = `×${chosenSpeed().speed}`;
  }

  protected override OnClose(): void {
    const { raid } = this;
    this.raid = undefined;
    // If another raid has replaced this one in the manager, closing this window must not clear it.
    if (raid && GameModules.RaidMgr.mBattleRaid === raid) GameModules.RaidMgr.ClearBattleRaid();
  }
}
