/*
 * Frames the two betting pages, for 64 and for 8 participants, as tabs of one popup. The pages do
 * the work themselves; this window chooses the first tab and closes itself when the tournament
 * falls back to the audition or an earlier stage.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { type SystemPage, TabPopup } from '../../../ui/window/SystemWindow';
import { Stage } from '../messages';
import { TopArenaGuessPanel, TopArenaGuessPanel2 } from './TopArenaGuessPanel';

const ROUND = 30098017; // {0}强

/** Bets on the winners of rooms in the last two rounds. */
export class TopArenaGuessMainWin extends TabPopup {
  static override openCheck(): boolean {
    return AppInfo.params.topArenaGuess === 1;
  }

  protected override pages(): SystemPage[] {
    return [TopArenaGuessPanel, TopArenaGuessPanel2].map((page) => ({ page, name: text(ROUND, page.SIZE) }));
  }

  protected override OnOpen(): void {
    // Starts on the second tab once the round of 8 is open. The argument `false` keeps this
    // question from showing a tip when it is not.
    super.OnOpen(TopArenaGuessPanel2.openCheck(false) ? 1 : 0);
    this.commonWin.Title = say('竞猜');
    // After a reconnection the season may have ended.
    this.observe(MessageDef.TOP_ARENA_STAGE_UPDATE, () => {
      if (GameModules.TopArenaModel.getCurStage() <= Stage.Audition) this.CloseSelf();
    });
  }

  /**
   * Overridden as empty, so the inherited reaction to resuming does not run.
   */
  protected override OnResume(): void {}
}
