import { BattleSettlementView } from '../../battle/fight/windows/BattleSettlementView';
import { GameModules } from '../../core/modules/GameModules';
import { openWindow } from '../../ui/windows';

/** A fight in which players of all worlds meet; guilds are not told of it. */
const TOP_ARENA = 52;

/** How a fight has ended that was only looked at. */
export class ShareSettlementView extends BattleSettlementView {
  protected override readonly isOwn = false;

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
