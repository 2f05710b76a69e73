/*
 * Shows the raid through the base class, then hides the speed control and closes the bars of the
 * fighters at 1 and -1.
 */
import type { BattleView } from '../../show/BattleView';
import { BattleRaid } from '../BattleRaid';
import type { BattleWin } from '../windows/BattleWin';

/** Outfit preview: a fight without damage. */
export class FashionShowBattleRaid extends BattleRaid {
  override show(view: BattleView, window?: BattleWin): void {
    super.show(view, window);
    window?.setSpeedVis(false);
    for (const position of [1, -1]) this.fighter(position)?.closeEntityBar();
  }
}
