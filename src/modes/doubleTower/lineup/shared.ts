import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { openWindow } from '../../../ui/windows';
import type { LineupHero } from '../messages';

/** A line-up that was shared in the chat: heroes in order, with their levels. */
export interface SharedLineup {
  list: number[];
  levelMap?: Record<number, number>;
}

export interface ChatDoubleTowerDetail extends ChatDoubleTowerDetailSkin {}
/** A line-up from the chat, with a button to copy it. */
export class ChatDoubleTowerDetail extends BaseEuiView {
  private heroes: readonly LineupHero[] = [];

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = say('双塔阵容');
    this._AddClick(this.copyBtn, () => {
      if (this.heroes.length) openWindow('DoubleTowerTeamCopy', this.heroes);
    });
  }

  protected override OnOpen(heroes: readonly LineupHero[] = []): void {
    this.heroes = heroes;
    this.otherTeam.setTeamInfo(heroes);
    this.copyBtn.visible = GameModules.UnlockSystem.isSystemUnlock(System.DoubleTower);
  }
}
