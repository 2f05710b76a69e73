import { LEVEL } from '../../content/topArena/things';
import { records } from '../../src/core/config/rows';
import { System } from '../../src/core/ids';
import { robotAt } from '../../src/modes/base/rules';
import type { Entrant } from '../../src/modes/topArena/messages';
import { anybody, peopleOf } from '../bots/people';
import type { WorldContext } from '../core/Context';
import { sideIn } from '../equip/plans';
import { robotSide, type Side } from '../fights/contenders';
import { entryOf, type Places, placesOf } from '../ladders';
import { seasonOf } from './state';

export const LADDER = 'topArena';

/** Bots that take part. */
export const regulars = ({ server, worldId }: WorldContext) =>
  peopleOf(server, server.worlds.get(worldId)!).filter(({ level }) => level >= LEVEL);

/** The ranks in the qualification. */
export const ladderOf = (context: WorldContext): Places => placesOf(context, LADDER, LEVEL);

/** Holder of a rank: a player id or a robot number. */
export function holderOf(context: WorldContext, rank: number): string {
  const { TopArenaRobotRuleConfig: bands, TopArenaBaseConfig: base } = context.tables;
  return ladderOf(context).holderOf(rank) ?? String(robotAt(rank, records(bands), base!.initialRobotId));
}

/** A participant in the format of lists and rooms. The client has the data of robots. */
export const entrantOf = (context: WorldContext, id: string): Entrant =>
  (entryOf(context, id) as Entrant | undefined) ?? { dbid: id };

// ---- fighters

const turned = (parts: Record<string, number> = {}) =>
  Object.fromEntries(Object.entries(parts).map(([place, id]) => [-Number(place), id]));

/** Mirrors a side for the other half of the field. */
function mirrored({ contender, entity }: Side): Side {
  const helpers = contender.helpers?.map((one) => ({ ...one, pos: -one.pos }));
  return {
    contender: { ...contender, pos: -contender.pos, helpers },
    entity: { ...entity, pos: -entity.pos, parts: turned(entity.parts), partValues: turned(entity.partValues) },
  };
}

function robotOf(context: WorldContext, id: string): Side | undefined {
  const row = context.row('TopArenaRobotConfig', id);
  const side = row && robotSide(context, row, 1);
  return side && { ...side, entity: { ...side.entity, dbid: id } };
}

/** A fighter with his current values and the preset for this arena. */
export function freshSide(context: WorldContext, id: string): Side | undefined {
  const player = anybody(context.server, id);
  if (!player) return robotOf(context, id);
  return sideIn(context.of(player), System.TopArena);
}

/** A fighter as he takes part in the tournament; undefined if his account was deleted. */
export function raceSide(context: WorldContext, id: string): Side | undefined {
  const own = anybody(context.server, id)?.topArena;
  return own?.lock && own.matchId === seasonOf(context)?.matchId ? own.lock.side : freshSide(context, id);
}

export const onRight = (side: Side | undefined): Side | undefined => side && mirrored(side);
