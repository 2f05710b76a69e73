import { Attr } from '../../src/battle/record/types';
import { System } from '../../src/core/ids';
import { robotAt } from '../../src/modes/base/rules';
import type { Entrant } from '../../src/modes/topArena/messages';
import { powerOfAttributes } from '../../src/ui/values/attributes';
import { anybody, peopleOf } from '../bots';
import type { WorldContext } from '../core/Context';
import { wearingPlan } from '../equip/plans';
import { playerSide, type Side } from '../fights/contenders';
import { skillRule } from '../fights/skills';
import { entryOf, type Places, placesOf } from '../ladders';
import { seasonOf, tablesOf } from './state';

interface RobotRow {
  robotLv: number;
  robotAttrs: Record<string, number>;
}

const LADDER = 'topArena';
/** Robots fight in the first way, as their looks say. */
const WAY = 1;
const ACTOR = 1;

const robotRow = ({ row }: WorldContext, id: string) => row<RobotRow>('TopArenaRobotConfig', id);

/** People whom nobody plays, when they have come as far as players who are let in. */
export function regulars({ server, worldId, row }: WorldContext) {
  const conditions = row<{ conditions: { value: number }[] }>('SystemConfig', System.TopArena)?.conditions ?? [];
  const least = conditions[0]?.value ?? 0;
  return peopleOf(server, server.worlds.get(worldId)!).filter(({ level }) => level >= least);
}

/** The places of the audition. Those whom nobody plays hold the first ones when it begins. */
export function ladderOf(context: WorldContext): Places {
  if (!context.server.worlds.get(context.worldId)!.places?.[LADDER]) {
    const people = [...regulars(context)].sort((a, b) => b.level - a.level);
    const { world } = context;
    world.places = { ...world.places, [LADDER]: Object.fromEntries(people.map(({ id }, i) => [i + 1, id])) };
  }
  return placesOf(context, LADDER);
}

export function clearLadder({ world }: WorldContext): void {
  delete world.places?.[LADDER];
}

/** Whoever holds a place: a player, or a robot by its number. */
export function holderOf(context: WorldContext, rank: number): string {
  const { TopArenaRobotRuleConfig: bands, TopArenaBaseConfig: base } = tablesOf(context);
  const rows = Object.values(bands ?? {}).flatMap((band) => band ?? []);
  return ladderOf(context).holderOf(rank) ?? String(robotAt(rank, rows, base.initialRobotId));
}

/** Somebody as lists and rooms show him. Of robots the client knows the rest. */
export const entrantOf = (context: WorldContext, id: string): Entrant =>
  (entryOf(context, id) as Entrant | undefined) ?? { dbid: id };

export function strengthOf(context: WorldContext, id: string): number {
  const robot = robotRow(context, id);
  return (
    anybody(context.server, id)?.power ?? (robot ? powerOfAttributes(robot.robotAttrs, context.tables.AttrConfig) : 0)
  );
}

// ---- how they fight

const turned = (parts: Record<string, number> = {}) =>
  Object.fromEntries(Object.entries(parts).map(([place, id]) => [-Number(place), id]));

/** The same on the other side of the field. */
function mirrored({ contender, entity }: Side): Side {
  const helpers = contender.helpers?.map((one) => ({ ...one, pos: -one.pos }));
  return {
    contender: { ...contender, pos: -contender.pos, helpers },
    entity: { ...entity, pos: -entity.pos, parts: turned(entity.parts), partValues: turned(entity.partValues) },
  };
}

function robotSide(context: WorldContext, id: string): Side | undefined {
  const robot = robotRow(context, id);
  const way = context.row<{ atkId: number; skillId: number[] }>('RoleKungFuConfig', WAY);
  if (!robot || !way) return undefined;
  const { robotAttrs: attrs } = robot;
  const skills = [way.atkId, ...way.skillId.slice(0, 2)].map((skill) => skillRule(skill));
  const hp = attrs[Attr.Hp];
  return {
    contender: { pos: 1, attrs, skills },
    entity: { pos: 1, id: WAY, type: ACTOR, maxHp: hp, vars: { [Attr.Hp]: hp }, parts: {}, dbid: id },
  };
}

/** Somebody as he is now, in the plan that he has made for the arena. */
export function freshSide(context: WorldContext, id: string): Side | undefined {
  const player = anybody(context.server, id);
  if (!player) return robotSide(context, id);
  const other = context.of(player);
  return wearingPlan(other, System.TopArena, () => playerSide(other));
}

/** Somebody as he fights in the race; nothing for who has left the game. */
export function raceSide(context: WorldContext, id: string): Side | undefined {
  const own = anybody(context.server, id)?.topArena;
  return own?.lock && own.matchId === seasonOf(context)?.matchId ? own.lock.side : freshSide(context, id);
}

export const onRight = (side: Side | undefined): Side | undefined => side && mirrored(side);
