/*
 * Shows the price of a faster march and passes the request along as a callback, so nothing is
 * requested while the question is merely on the screen.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { CostType } from '../../../ui/currency/CostItem';
import { UserWarn } from '../../../ui/popups/warn/UserWarn';
import { Words } from '../words';
import type { War } from './War';

/** Asks the player to confirm the price of a faster march. */
export function askSpeedUp(war: War): void {
  const { speedUpCost: cost } = GameModules.Config.IslandBaseConfig ?? {};
  // The check gets `true` so that it can tell the player why he is refused. A missing price ends
  // the function silently.
  if (!war.isCanSpeedUp(true) || !cost) return;
  const func = (): void => war.requestSpeedUp(true);
  UserWarn.ins().showItemCost(text(Words.HastenQuestion), { func }, null, 'itemCost3', {
    itemId: cost.id,
    itemCount: cost.count,
    labDesc4: '',
    allItemData: {
      costType: CostType.Prop,
      costId: cost.id,
      costCount: GameModules.ItemModel.GetItemCount(cost.id),
      notChangeColor: true,
    },
    warnWinType: 'TokenRecharge',
  });
}
