import { records } from '../../src/core/config/rows';
import { lineupHp } from '../../src/modes/doubleTower/lineup/rules';
import type { MatchedEnemy } from '../../src/modes/doubleTower/messages';
import { boardSkills } from '../../src/modes/valhalla/boards/strength';
import { anybody, peopleOf } from '../bots/people';
import type { Context } from '../core/Context';
import { Refusal } from '../core/Feature';
import { pick } from '../core/pick';
import { entryOf } from '../ladders';
import { fillLineups } from './lineups';
import { defenceOf, rankNow, scores } from './state';

/** Number of candidates with a similar score. */
const NEAR = 12;
/** Minimum number of heroes in the line-up of an opponent. */
const FEWEST = 4;

/** Returns a player with his defence line-up; undefined if the line-up is empty. */
export function enemyOf(context: Context, id: string): MatchedEnemy | undefined {
  const player = anybody(context.server, id);
  const entry = player && entryOf(context, id);
  if (!player || !entry) return undefined;
  const other = context.of(player);
  fillLineups(other);
  const outbound = defenceOf(other);
  if (!outbound.length) return undefined;
  const { name, avatar, avatarUrl, avatarFrame } = entry;
  const formationSkill = boardSkills(context.tables, player.boards);
  return {
    ...{ dbid: id, name, avatar, avatarUrl, avatarFrame, outbound, formationSkill },
    point: scores(context).of(id),
    hp: (context.tables.DoubleTowerBaseConfig?.CarBasicHP ?? 0) + lineupHp(context.tables, outbound, formationSkill),
  };
}

/** Returns a player with a similar number of points, or a robot for the player's rank. */
export function opponentFor(context: Context): MatchedEnemy {
  const { player, random, tables } = context;
  if (random() < 0.5) {
    const near = scores(context).rivals(player.id, NEAR);
    const enemy = near.length ? enemyOf(context, pick(random, near).id) : undefined;
    if (enemy && enemy.outbound!.length >= FEWEST) return enemy;
  }
  const rank = rankNow(context);
  const robots = records(tables.DoubleTowerRankRobotConfig);
  const fitting = robots.filter((row) => row.rank === rank);
  if (!robots.length) throw new Refusal('暂时没有对手');
  return { dbid: String(pick(random, fitting.length ? fitting : robots).id) };
}

/** Returns the opponent of a normal battle, with the name of a random bot. */
export function namesake(context: Context): MatchedEnemy & { name: string } {
  const { server, player, random } = context;
  const { level } = player;
  const people = [...peopleOf(server, server.worldOf(player))];
  const near = people.sort((a, b) => Math.abs(a.level - level) - Math.abs(b.level - level)).slice(0, 3 * NEAR);
  const { name, avatar, avatarUrl, avatarFrame, dbid } = entryOf(context, pick(random, near).id)!;
  return { dbid, name, avatar, avatarUrl, avatarFrame };
}
