/*
 * Shows the result of a replayed fight and lets the player share it again. The base class does the
 * display; this class hides the replay button where it cannot work and sends the share through
 * ShareModel.
 */
import { BattleSettlementView } from '../../battle/fight/windows/BattleSettlementView';
import { GameModules } from '../../core/modules/GameModules';
import { Util } from '../../core/util/Util';
import { openWindow } from '../../ui/windows';

/** Fight type of the top arena, which cannot be shared with the guild. */
const TOP_ARENA = 52;

/** Result of a replayed fight. */
export class ShareSettlementView extends BattleSettlementView {
  protected override readonly isOwn = false;

  protected override OnOpen(...result: Parameters<BattleSettlementView['OnOpen']>): void {
    super.OnOpen(...result);
    // A replay is requested by record id, so without one the button is removed from the layout
    // too.
    if (!this.options.fightResult?.recordId) Util.setIncludeInLayoutVisible(this.replayBtn, false);
  }

  /**
   * The type of the fight decides both the request and whether the guild is offered. The window
   * closes when the request has succeeded or failed, but stays open if ShareModel refuses before
   * sending, for example during the pause between two shares.
   */
  protected override share(): void {
    const { ShareModel: model } = GameModules;
    const isCross = this.options.fightResult?.type === TOP_ARENA;
    const close = (): void => this.CloseSelf();
    openWindow(
      'ShareSelectionView',
      (target) => {
        if (isCross) model.sendShareFightCross(target, this.recordId, close);
        else model.sendShareFight(target, this.recordId, close);
      },
      !isCross,
    );
  }
}
