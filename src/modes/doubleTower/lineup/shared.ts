import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { openWindow } from '../../../ui/windows';
import type { LineupHero } from '../messages';

/** A line-up that somebody shares in the chat. */
export interface SharedLineup {
  heroes: LineupHero[];
}

export interface ChatDoubleTowerDetail extends ChatDoubleTowerDetailSkin {}
/** A line-up from the chat, which can be copied. */
export class ChatDoubleTowerDetail extends BaseEuiView {
  private heroes: readonly LineupHero[] = [];

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.copyBtn, () => openWindow('DoubleTowerTeamCopy', this.heroes));
  }

  protected override OnOpen({ heroes }: SharedLineup): void {
    this.heroes = heroes;
    this.commonWin.Title = say('双塔阵容');
    this.team.setTeamInfo(heroes);
    this.copyBtn.visible = GameModules.UnlockSystem.isSystemUnlock(System.DoubleTower);
  }
}
