/*
 * Shows the state of the player's run before the game opens: the saved day, the best result and a
 * button that starts or continues. `refresh` reads these values from the model and keeps no copy,
 * so it must run again after the save has changed. Clearing asks for confirmation first; its
 * callback settles the run, deletes the save and then refreshes the window.
 */
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { UserWarn } from '../../../ui/popups/warn/UserWarn';
import { openWindow } from '../../../ui/windows';
import { GameEntrance } from '../../base/miniGames/GameEntrance';
import { MiniGame } from '../../temple/messages';
import type { SynthTowerModel } from '../run/SynthTowerModel';

const HELP = 78;
const [ROUND, NOTHING_SAVED, CLEAR] = [30080120, 30080215, 30080214]; // 第{0}天 / 没有存档 / 清除存档后，这一局将直接结算。是否清除？

export interface SynthTowerEntrance extends SynthTowerEntranceSkin {}
/** The window before the merge tower defence. */
export class SynthTowerEntrance extends GameEntrance {
  protected readonly game = MiniGame.SynthTower;
  protected readonly screen = 'SynthTowerMainPanel';
  protected model = (): SynthTowerModel => GameModules.SynthTowerModel;

  protected override initUI(): void {
    this._AddClick(this.okBtn, this.onOkBtn);
    this._AddClick(this.helpBtn, () => GameModules.UserTips.showHelpContent(HELP));
    this._AddClick(this.rankBtn, () => openWindow('TempleGameRankMainWin', this.game));
    this._AddClick(this.btnClearLocalData, this.clear);
  }

  protected override refresh(): void {
    const saved = this.model().ReadLocalGameData();
    // Without a save, or with a saved round of 0, this shows day 1.
    this.dayLab.text = text(ROUND, saved?.round || 1);
    Util.setIncludeInLayoutVisible(this.btnClearLocalData, !!saved);
    // The sequence id decides here, not the local save, so a run can be continued on a device that
    // holds no save.
    this.okBtn.label = this.model().GetSequenceId() ? say('继续守城') : say('开始守城');
    const { best } = this.model();
    this.bestLab.text = best ? say('最高守到第{0}天', best) : say('妖怪每晚都会来，能守住几天？');
    this.rankBtn.visible = GameModules.UnlockSystem.isSystemUnlock(System.Temple);
  }

  private clear(): void {
    if (!this.model().ReadLocalGameData()) {
      tip(NOTHING_SAVED);
      return;
    }
    // `refresh` comes last because it hides the clear button only once the model no longer returns
    // a save.
    const end = (): void => {
      this.forceSettle();
      this.model().removeSave();
      this.refresh();
    };
    UserWarn.ins().showWarnLabel(text(CLEAR), { func: end }, null, 'normal');
  }
}
