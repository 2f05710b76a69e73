import type { FightResult } from '../../src/modes/teamfight/fight/records';
import { simulate } from '../../src/modes/teamfight/fight/simulate';
import { type RunData, TeamFightEquipItemType } from '../../src/modes/teamfight/run/rules';
import type { Context } from '../core/Context';

/** Calculates the result of a started fight. The client calculates the same one to show it. */
export function fightOf({ tables }: Context, { fightSeed, elves, pack, cachedEnemy }: RunData): FightResult {
  const own = { elves: elves ?? [], equips: pack[TeamFightEquipItemType.equip] };
  const enemy = { elves: cachedEnemy?.elves ?? [] };
  return simulate(tables, fightSeed ?? 1, own, enemy).fightResult;
}
