import { FightResult, type Placed, priceOf, type RunData, TeamFightEquipItemType } from '../../src/modes/teamfight/run/rules';
import type { Context } from '../core/Context';
import { tablesOf } from './state';

const { hero: type } = TeamFightEquipItemType;

/** How a fight ends, from what both sides are worth. */
export function fightOf(context: Context, { elves, cachedEnemy }: RunData): FightResult {
  const worth = (side: readonly Placed[]): number =>
    side.reduce((sum, { id, level, star }) => sum + priceOf(tablesOf(context), { id, type }, level) * (10 + star), 0);
  const [own, other] = [worth(elves ?? []), worth(cachedEnemy?.elves ?? [])];
  if (own <= other) return FightResult.Lost;
  return own > 2 * other ? FightResult.AllAlive : FightResult.Won;
}
