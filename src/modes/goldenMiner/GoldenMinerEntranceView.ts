/*
 * Entrance window of the mini game: connects its three buttons and, on each refresh, adapts them
 * to the run in progress and to the unlocked systems.
 */
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { openWindow } from '../../ui/windows';
import { GameEntrance } from '../base/miniGames/GameEntrance';
import { MiniGame } from '../temple/messages';

const HELP = 119;

export interface GoldenMinerEntranceView extends GoldenMinerEntranceViewSkin {}
export class GoldenMinerEntranceView extends GameEntrance {
  protected readonly game = MiniGame.GoldenMiner;
  protected readonly screen = 'GoldenMinerGameView';
  protected model = () => GameModules.GoldenMinerModel;

  protected override initUI(): void {
    this._AddClick(this.okBtn, this.onOkBtn);
    this._AddClick(this.rankBtn, () => openWindow('TempleGameRankMainWin', this.game));
    this._AddClick(this.helpBtn, () => GameModules.UserTips.showHelpContent(HELP));
  }

  protected override refresh(): void {
    // A sequence id other than 0 means that a run is under way, so the button offers to continue
    // it.
    this.okBtn.label = this.model().GetSequenceId() ? say('继续') : say('开始');
    this.rankBtn.visible = GameModules.UnlockSystem.isSystemUnlock(System.Temple);
  }
}
