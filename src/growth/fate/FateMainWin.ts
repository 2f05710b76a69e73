/*
 * Opens the window that leads to the talents and the gems, and ties the red dot and the way to
 * each panel to its button.
 */
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { RedTrees } from '../../core/red/trees';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { openWindow, showWayTo } from '../../ui/windows';

export interface FateMainWin extends FateMainWinSkin {}
/** The two halves of fate: talents and gems. */
export class FateMainWin extends BaseEuiView {
  /**
   * One unlocked half is enough to open the window. Gems are asked first and silently, so the tip
   * about fate can appear only while the gems are locked. Any `showTip` other than false counts as
   * true.
   */
  static override openCheck(showTip = true): boolean {
    const { UnlockSystem: systems } = GameModules;
    return systems.isSystemUnlock(System.Gems) || systems.isSystemUnlockTip(System.Fate, showTip !== false);
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.talentBtn, () => openWindow('FateNewTalentPanel'));
    this._AddClick(this.gemBtn, () => openWindow('FateGemPanel'));
  }

  protected override OnOpen(): void {
    showWayTo(this.talentBtn, 'FateNewTalentPanel');
    showWayTo(this.gemBtn, 'FateGemPanel');
  }

  protected override initRedTarget(): void {
    this.bindRedNode(RedTrees.RealmRedTree, 'FateTalentTab', this.talentBtn);
    this.bindRedNode(RedTrees.YangchengTree, 'FateGemTab', this.gemBtn);
  }
}
