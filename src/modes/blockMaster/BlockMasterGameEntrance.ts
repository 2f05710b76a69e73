/*
 * The start page of the block game: it starts or continues a run, opens ranking and help, and
 * shows the best score. Most of the flow lies in `GameEntrance`, which gets the game, the screen
 * name and the model from here.
 */
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { openWindow } from '../../ui/windows';
import { GameEntrance } from '../base/miniGames/GameEntrance';
import { MiniGame } from '../temple/messages';

const HELP = 87;

export interface BlockMasterGameEntrance extends BlockMasterGameEntranceSkin {}
export class BlockMasterGameEntrance extends GameEntrance {
  protected readonly game = MiniGame.BlockMaster;
  protected readonly screen = 'BlockMasterGameView';
  protected model = () => GameModules.BlockMasterModel;

  protected override initUI(): void {
    this._AddClick(this.okBtn, this.onOkBtn);
    this._AddClick(this.rankBtn, () => openWindow('TempleGameRankMainWin', this.game));
    this._AddClick(this.helpBtn, () => GameModules.UserTips.showHelpContent(HELP));
  }

  protected override refresh(): void {
    // A sequence id other than 0 means that a run is still open, so the button offers to continue
    // it.
    this.okBtn.label = this.model().GetSequenceId() ? say('继续') : say('开始');
    this.labBest.text = String(this.model().best);
    this.rankBtn.visible = GameModules.UnlockSystem.isSystemUnlock(System.Temple);
  }
}
