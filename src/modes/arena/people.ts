/*
 * Finds the model that belongs to an arena and completes opponents for display.
 */
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { isPlayer } from '../../ui/people/look';
import { GameUtil } from '../../ui/values/GameUtil';
import type { ArenaBase } from './ArenaBase';
import type { Arena } from './arenas';
import type { Opponent } from './messages';

export const modelOf = ({ name }: Arena): ArenaBase =>
  name === 'arena' ? GameModules.ArenaModel : GameModules.CrossArenaModel;

/** Completes an opponent for display. Data of bots comes from the tables. */
export function personOf(arena: Arena, opponent: Opponent): Opponent {
  // Real players, and bots without a row in the table, leave `robot` undefined and are returned as
  // they came.
  const robot = isPlayer(opponent.dbid) ? undefined : GameModules.Config[arena.tables.robots]?.[Number(opponent.dbid)];
  if (!robot) return opponent;
  const { robotLv: level, name, score, robotAttrs = {} } = robot;
  // The table's values follow the spread and so win over those sent, while `dbid` and
  // `nextChallengeTime` are kept.
  return { ...opponent, level, name: text(name), score, power: GameUtil.calPowerByAttr(robotAttrs) };
}
