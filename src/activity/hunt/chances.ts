import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { TableView } from '../../ui/popups/TableView';
import { percent } from '../../ui/values/percent';
import { type Pool, PoolRow, PoolsView } from '../base/PoolsView';
import { ActivityTreasureHuntData } from './ActivityTreasureHuntData';
import { poolsOf, tiersOf } from './rules';

const TIER = 30034032; // 血脉阶数
const RATE = 30034033; // 成双几率
const COUNT = 30034026; // 每批摆出 {0} 枚

/** Probability of double rewards by the tier of the equipped bloodline. */
export class TreasureHuntDescView extends TableView {
  protected override OnOpen(): void {
    const rows = tiersOf(GameModules.Config).map(([tier, rate]) => ({ cells: [tier, percent(rate)] }));
    super.OnOpen({ title: RATE, heads: [text(TIER), text(RATE)], rows });
  }
}

export interface TreasureHuntRewardShowItem extends TreasureHuntRewardShowItemSkin {}
/** A reward pool with all possible items, and those that the player has won. */
export class TreasureHuntRewardShowItem extends PoolRow {}

/** Possible content of the shells with the probabilities. */
export class TreasureHuntRewardShow extends PoolsView {
  protected override initUI(): void {
    this.list.itemRenderer = TreasureHuntRewardShowItem;
  }

  protected override pools(): Pool[] {
    const row = ActivityTreasureHuntData.getActivityData()?.getConfig();
    if (!row) return [];
    return poolsOf(row).map(({ name, weight, things: rewards, count }) => {
      return { name, weight, rewards, note: text(COUNT, count) };
    });
  }
}
