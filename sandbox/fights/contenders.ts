import { Pos } from '../../src/battle/record/positions';
import type { Contender, FightSkill, Helper } from '../../src/battle/record/rounds';
import { Attr, type Changes, type EntityRecord, type ShowInfo } from '../../src/battle/record/types';
import type { Context, WorldContext } from '../core/Context';
import { attributesOf } from '../core/strength';
import { pairSkill } from '../looks';
import { looksOf } from '../player';
import { skillRule } from './skills';

/** A helper such as a pet: its position, its id, and the number of rounds between its actions. */
export interface Ally {
  pos: number;
  id: number;
  skill: FightSkill;
  every: number;
  first?: number;
  /** Extra data for the client, such as whether an elf is awakened. */
  value?: number;
}

declare module '../../src/core/config/rows' {
  interface TableColumns {
    /** Position → id of the helper there. */
    'sandbox/fights/contenders': { MonsterConfig: Rows<{ parts?: Record<string, number> }> };
  }
}
declare module '../core/Feature' {
  interface Feature {
    allies?(context: Context): Ally[];
    /** Skills in addition to those of the player's kung-fu. */
    skills?(context: Context): number[];
    /** Data shown in fights in addition to the player's appearance. */
    fightLooks?(context: Context): Pick<ShowInfo, 'valhallaSkills' | 'foreverCard'>;
  }
}

/** One side of a fight: values for the calculation and data for the display. */
export interface Side {
  contender: Contender;
  entity: EntityRecord;
}

const ACTOR = 1;
const MONSTER = 2;
/** The plain attack of all people. It looks like that of the weapon, and can throw a defeated opponent off the field. */
const PLAIN = 1002;
/** Position → skill of the helper, and number of rounds between its actions. */
const HELPERS: Record<number, [skill: number, every: number]> = {
  10100: [2101, 2],
  10301: [2103, 3],
  10700: [2102, 3],
  10901: [2102, 3],
};

const helpersOf = (side: number, parts: Record<string, number> = {}): Helper[] =>
  Object.keys(parts).flatMap((key) => {
    const [skill, every] = HELPERS[Number(key)] ?? [];
    return skill && every ? [{ pos: side * Number(key), skill: skillRule(skill), every }] : [];
  });

const onSide = (side: number, parts: Record<string, number> = {}): Record<string, number> =>
  Object.fromEntries(Object.entries(parts).map(([key, id]) => [side * Number(key), id]));

/** Takes one element of each list in turn. */
const inTurn = <T>(first: readonly T[], second: readonly T[]): T[] => {
  const length = Math.max(first.length, second.length);
  return Array.from({ length }, (_, i) => [...first.slice(i, i + 1), ...second.slice(i, i + 1)]).flat();
};

/** The player. The skills of his kung-fu, in the chosen order, take turns with those learned elsewhere, of which the latest comes first. */
export function playerSide(context: Context, side = 1): Side {
  const { player, server, row } = context;
  const { kungfuId, kungfus } = player.role;
  const attrs = attributesOf(context);
  const way = row('RoleKungFuConfig', kungfuId);
  const { skillLevel = [], sequence = [0] } = kungfus[kungfuId] ?? {};
  const ids = [PLAIN, ...(way?.skillId ?? [])];
  const known = sequence.filter((skill) => !skill || (way?.skillUnlockLv[skill - 1] ?? 0) <= player.level);
  const ruleOf = (skill: number) => skillRule(ids[skill], skillLevel[skill]);
  const others = [pairSkill(context), ...server.features.flatMap((feature) => feature.skills?.(context) ?? [])];
  const learned = others.flatMap((id) => (id ? [skillRule(id)] : [])).reverse();
  const allies = server.features.flatMap((feature) => feature.allies?.(context) ?? []);
  const helpers = allies.map(({ pos, skill, every, first }): Helper => ({ pos: side * pos, skill, every, first }));
  const name = player.name || '无名修士';
  const shown = Object.assign({}, ...server.features.map((feature) => feature.fightLooks?.(context)));
  return {
    contender: { pos: side, attrs, skills: inTurn(known.map(ruleOf), learned), plain: ruleOf(0), helpers },
    entity: {
      pos: side,
      id: kungfuId,
      type: ACTOR,
      maxHp: attrs[Attr.Hp],
      vars: { [Attr.Hp]: attrs[Attr.Hp] },
      parts: onSide(side, Object.fromEntries(allies.map(({ pos, id }) => [pos, id]))),
      partValues: onSide(side, Object.fromEntries(allies.flatMap(({ pos, value }) => (value ? [[pos, value]] : [])))),
      showInfo: {
        ...looksOf(server, player),
        ...shown,
        dbid: player.id,
        name,
        playerInfo: { name, level: player.level },
      },
    },
  };
}

/** Damage by a share of this health would exceed all other damage. */
const withoutShare = ({ leaves, alsoLeaves, ...skill }: FightSkill): FightSkill => ({
  ...skill,
  ...(leaves && { leaves: { ...leaves, share: 0 } }),
  ...(alsoLeaves && { alsoLeaves: { ...alsoLeaves, share: 0 } }),
});

/** The player for fights against a boss in which only the damage counts. */
export function hitterSide(context: Context): Side {
  const { contender, entity } = playerSide(context);
  const helpers = contender.helpers?.map((one) => ({ ...one, skill: withoutShare(one.skill) }));
  return { contender: { ...contender, skills: contender.skills.map(withoutShare), helpers }, entity };
}

/** A monster from the tables with its helpers. */
export function monsterSide({ row }: Context, id: number, side = -1): Side | undefined {
  const monster = row('MonsterConfig', id);
  if (!monster) return undefined;
  const { fightSkill = [], parts } = monster;
  const attrs = monster.monsterAttrs!;
  return {
    contender: {
      pos: side,
      attrs,
      skills: fightSkill.map((skill) => skillRule(skill)),
      helpers: helpersOf(side, parts),
    },
    entity: {
      pos: side,
      id,
      type: MONSTER,
      maxHp: attrs[Attr.Hp],
      vars: { [Attr.Hp]: attrs[Attr.Hp] },
      parts: onSide(side, parts),
    },
  };
}

/** The kung-fu type of robots, matching their appearance. */
const ROBOTS_WAY = 1;

interface Robot {
  robotAttrs?: Changes;
  fightPet?: readonly number[];
}

/** A robot from the tables, with its pet. The client knows its appearance. */
export function robotSide(
  { row }: WorldContext,
  { robotAttrs: attrs, fightPet = [] }: Robot,
  side = -1,
  kungfu = ROBOTS_WAY,
): Side | undefined {
  const way = row('RoleKungFuConfig', kungfu);
  if (!way || !attrs) return undefined;
  const hp = attrs[Attr.Hp];
  const parts: Record<string, number> = fightPet.length ? { [Pos.pet]: fightPet[0] } : {};
  return {
    contender: {
      pos: side,
      attrs,
      skills: [PLAIN, ...way.skillId.slice(0, 2)].map((skill) => skillRule(skill)),
      helpers: helpersOf(side, parts),
    },
    entity: { pos: side, id: kungfu, type: ACTOR, maxHp: hp, vars: { [Attr.Hp]: hp }, parts: onSide(side, parts) },
  };
}
