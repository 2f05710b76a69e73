import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { ItemRenderer } from '../../core/view/ItemRenderer';

/** Id of the suggestion explained by a tutorial, and id of that tutorial. */
const GUIDED = 1;
const GUIDE = 101;

export interface BattleSettlementItem extends BattleSettlementItemSkin {}

/** Suggestion for becoming stronger, shown after a defeat. */
export class BattleSettlementItem extends ItemRenderer<number> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.iconBtn.addClickEvent(this.go, this);
  }

  protected override dataChanged(): void {
    const row = GameModules.Config.BeStrongConfig?.[this.data];
    this.iconBtn.icon = row?.res ?? '';
    this.descLabel.text = row ? text(row.desc) : '';
  }

  private go(): void {
    const row = GameModules.Config.BeStrongConfig?.[this.data];
    if (!row) return;
    const isGuided = this.data === GUIDED;
    MessageCenter.ins().dispatchImmediate(MessageDef.CLOSE_BATTLE_SETTLEMENT_VIEW);
    // The window from which the fight was started returns first.
    TimerManager.ins().doNext(() => {
      GameModules.JumpSystem.jumpToView(row.jump);
      if (isGuided) GameModules.GuideUtil?.Start(GUIDE);
    });
  }
}
