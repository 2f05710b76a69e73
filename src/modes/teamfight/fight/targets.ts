/*
 * Turns a numeric target code into the heroes an effect reaches and, for some codes, the field it
 * centres on. getTargetResult packs the battle, the choosing side or hero and the row parameters
 * into a Selection, looks the code up in TARGETS and brings the answer into one shape.
 * getExTargetResult runs the same rules with choosers that draw nothing at random. The remaining
 * exports look for fields to move to. Rules read the current state of the battle, and random picks
 * advance battle.random, so the number and order of draws affect what follows in the fight.
 */
import { CoordinateUtil, type OddqCoordinate, OddqDirection } from '../../../battle/map/tiles/CoordinateUtil';
import { getVariableValue } from './amounts';
import type { Battle } from './battle';
import { checkHex, DIRECTIONS, getLineArea, isSame, oddqRange } from './board';
import type { TeamFightHeroSetData } from './hero';
import type { Cell } from './steps';
import { Value } from './values';

type Hero = TeamFightHeroSetData;

export interface TargetResult {
  heroes: Hero[];
  /** The affected field, if the effect refers to one. */
  effectPos: OddqCoordinate | null;
}

/**
 * Everything a rule may read. `pick` and `draw` are supplied by the caller, which lets the same
 * rule run with or without random numbers.
 */
interface Selection {
  battle: Battle;
  isSelf: boolean;
  /** Undefined if equipment or a race bonus selects the targets. */
  hero?: Hero;
  range: number;
  /** Number of targets; undefined: determined by the rule. */
  count?: number;
  /** Second parameter: a race, job or attribute. */
  about: number;
  /** First parameter, if it is a flag. */
  flag: number;
  /** Whether the same hero can be selected repeatedly. */
  isSame: boolean;
  extra: readonly Hero[];
  pick(list: Hero[]): Hero[];
  /** Picks `count` of equally suitable heroes, possibly repeatedly. */
  draw(equals: Hero[], count: number): Hero[];
}

/**
 * Rules that refer to no field return just the list; resultOf adds the null field.
 */
type Found = Hero[] | TargetResult;

/**
 * Applied only before a pick. The area rules 5, 6, 9 and 10 skip it, so they also reach lurking
 * heroes.
 */
const seen = (heroes: Hero[]): Hero[] => heroes.filter(({ lurkCount }) => lurkCount <= 0);

/** Heroes within `range` steps, in the order of the fields. */
const within = (heroes: readonly Hero[], centre: Cell | undefined, range: number): Hero[] =>
  centre ? oddqRange(centre, range).flatMap((cell) => heroes.find(({ pos }) => isSame(pos, cell)) ?? []) : [];

const allies = ({ battle, isSelf }: Selection): Hero[] => battle.living(isSelf);
const enemies = ({ battle, isSelf }: Selection): Hero[] => battle.living(!isSelf);
/**
 * Does not check whether the target is alive or lurking, unlike code 2.
 */
const aim = ({ hero }: Selection): OddqCoordinate | undefined => hero?.focusTarget?.pos;
const around = (heroes: Hero[], centre: OddqCoordinate | undefined, range: number): TargetResult => ({
  heroes: within(heroes, centre, range),
  effectPos: centre ?? null,
});

/** Target code → selection of the targets. */
const TARGETS: Record<number, (selection: Selection) => Found> = {
  1: ({ hero }) => (hero ? [hero] : []),
  2: ({ hero, isSame, count = 0 }) => {
    const target = hero?.focusTarget;
    if (!target || target.isDie || target.lurkCount > 0) return [];
    // With `isSame` and a count of 3 the same target is listed three times; otherwise once.
    return Array.from({ length: isSame && count > 0 ? count : 1 }, () => target);
  },
  3: (from) => from.pick(seen(within(enemies(from), from.hero?.pos, from.range))),
  4: (from) => from.pick(seen(within(allies(from), from.hero?.pos, from.range))),
  5: (from) => around(enemies(from), from.hero?.pos, from.range),
  6: (from) => around(allies(from), from.hero?.pos, from.range),
  7: (from) => from.pick(seen(within(enemies(from), aim(from), from.range))),
  8: (from) => from.pick(seen(within(allies(from), aim(from), from.range))),
  9: (from) => around(enemies(from), aim(from), from.range),
  10: (from) => around(allies(from), aim(from), from.range),
  11: (from) =>
    enemies(from).filter(({ pos }) => from.hero && CoordinateUtil.oddqDistance(from.hero.pos, pos) > from.range),
  12: enemies,
  13: allies,
  14: (from) => allies(from).filter(({ race }) => race.includes(from.about)),
  15: (from) => allies(from).filter(({ job }) => job.includes(from.about)),
  // Reads side() instead of living(), the same lists in which checkDie finds heroes without
  // health.
  16: ({ battle }) => [...battle.side(true), ...battle.side(false)],
  17: highest,
  101: (from) => {
    if (!from.hero) return [];
    // The centre is searched within the hero's own Range attribute, not the range of the rule; the
    // area around it is always 1.
    const effectPos = getDenseEnemyResult(from.battle, from.hero, from.hero.getAttrCurVal(Value.Range));
    return around(enemies(from), effectPos, 1);
  },
  102: inLine,
  103: (from) => enemies(from).filter(({ buffFlagCountMap }) => (buffFlagCountMap.get(from.flag) ?? 0) > 0),
  104: nearest,
  105: (from) => from.pick(allies(from).filter(({ race }) => !race.includes(from.about))),
  106: (from) => from.pick(allies(from).filter(({ job }) => !job.includes(from.about))),
  301: ({ extra }) => [...extra],
};

/** Allies with the highest value of an attribute. */
function highest(from: Selection): Hero[] {
  const { about, count = 1 } = from;
  const list = allies(from);
  // Too few allies to choose from: all are returned, whatever their values, and no random number
  // is used.
  if (list.length <= count) return list;
  const most = Math.max(...list.map((hero) => hero.getAttrCurVal(about)));
  // A highest value below 0 selects nobody.
  const group = most < 0 ? [] : list.filter((hero) => hero.getAttrCurVal(about) === most);
  const taken: Hero[] = [];
  // Repeats until the count is filled. With count 3 and two allies sharing the highest value it
  // asks for 2, then 1, so someone is taken more than once.
  while (group.length && taken.length < count)
    taken.push(...from.draw(group, Math.min(count - taken.length, group.length)));
  return taken;
}

function nearest(from: Selection): Hero[] {
  const { battle, hero, count = 1, isSame } = from;
  const list = enemies(from);
  const away = ({ pos }: Hero): number => (hero ? CoordinateUtil.oddqDistance(hero.pos, pos) : 0);
  // Sorts a copy; enemies at equal distance keep their order.
  if (list.length > count) return [...list].sort((a, b) => away(a) - away(b)).slice(0, count);
  // Count 3 with two enemies returns both plus one random repeat. Without `isSame`, or without
  // enemies, nothing is added.
  const more = isSame && list.length ? count - list.length : 0;
  return [...list, ...Array.from({ length: more }, () => battle.random.randomArr(list))];
}

const { LeftUp, Up, Down, LeftDown } = OddqDirection;
const STEPS = 8;

/** Position along a direction, for sorting. */
const reach = (direction: OddqDirection, { col, row }: Cell): number => {
  // Rows grow downwards, so the sign is turned to make larger always mean farther along the
  // direction.
  if (direction === Up) return -row;
  if (direction === Down) return row;
  return direction === LeftUp || direction === LeftDown ? -col : col;
};

/** The straight line from the hero that hits the most enemies. */
function inLine(from: Selection): Found {
  const { hero, range } = from;
  if (!hero) return [];
  const lines = DIRECTIONS.map((direction) => {
    const area = getLineArea(hero.pos, direction, STEPS, Math.floor((range - 1) / 2));
    return { direction, heroes: enemies(from).filter(({ pos }) => area.some((cell) => isSame(cell, pos))) };
  });
  // Only a strictly larger number replaces the choice, so on a tie the earlier entry of DIRECTIONS
  // wins.
  const best = lines.reduce((most, line) => (line.heroes.length > most.heroes.length ? line : most));
  const { direction, heroes } = best;
  const far = Math.max(...heroes.map(({ pos }) => reach(direction, pos)));
  let effectPos = hero.pos;
  // Moves the centre along the line until it is level with the farthest enemy hit: going Up from
  // row 6 to an enemy in row 3 takes three steps. Without hits it stays on the hero.
  for (let i = 0; i < STEPS && heroes.length && reach(direction, effectPos) < far; i++) {
    const next = CoordinateUtil.getOddqNeighbor(effectPos, direction);
    if (!checkHex(next.col, next.row)) break;
    effectPos = next;
  }
  return { heroes, effectPos };
}

/** The free field within `range` steps with the most enemies around it, or the fewest (`sign` −1). */
function getCrowd(battle: Battle, hero: Hero, range: number, sign: number): OddqCoordinate {
  const others = battle.living(!hero.isSelf);
  // Starting at -Infinity lets the first free field win even with a count of 0 or, for `sign` −1,
  // a negative one.
  let [best, most] = [hero.pos, -Infinity];
  for (const cell of oddqRange(hero.pos, range)) {
    // The hero's own field counts as free, so staying put is a possible result.
    if (!isSame(cell, hero.pos) && battle.at(cell)) continue;
    const count = sign * others.filter(({ pos }) => CoordinateUtil.oddqDistance(cell, pos) <= 1).length;
    if (count > most) [best, most] = [cell, count];
  }
  return best;
}

export const getDenseEnemyResult = (battle: Battle, hero: Hero, range: number): OddqCoordinate =>
  getCrowd(battle, hero, range, 1);
export const getSparseEnemyResult = (battle: Battle, hero: Hero, range: number): OddqCoordinate =>
  getCrowd(battle, hero, range, -1);

/** The free field next to the nearest enemy; null if the hero is already next to one. */
export function getClosestEnemyResult(battle: Battle, hero: Hero): OddqCoordinate | undefined {
  const away = ({ pos }: Hero): number => CoordinateUtil.oddqDistance(hero.pos, pos);
  const others = battle.living(!hero.isSelf).sort((a, b) => away(a) - away(b));
  if (!others.length || away(others[0]) <= 1) return undefined;
  for (const { pos } of others) {
    // If all fields around an enemy are taken, the next nearest enemy is tried.
    const free = oddqRange(pos, 1).find((cell) => !battle.at(cell));
    if (free) return free;
  }
  return undefined;
}

/**
 * `path` excludes the starting field and ends on the landing field; `enemies` are those standing
 * on it.
 */
export interface Dash {
  direction: OddqDirection;
  path: OddqCoordinate[];
  enemies: Hero[];
}

/** A direction in which a dash of this length hits an enemy and ends on a free field. */
export function checkDashResult(battle: Battle, hero: Hero, length: number): Dash[] {
  return DIRECTIONS.flatMap((direction) => {
    const walk: { cell: OddqCoordinate; who?: Hero }[] = [];
    for (let cell = hero.pos; walk.length < length; ) {
      cell = CoordinateUtil.getOddqNeighbor(cell, direction);
      // The edge of the board shortens the dash.
      if (!checkHex(cell.col, cell.row)) break;
      walk.push({ cell, who: battle.at(cell) });
    }
    // Must run before enemies are collected. With enemy, free, enemy ahead and length 3, the path
    // shrinks to two fields and only the first enemy is hit.
    while (walk.at(-1)?.who) walk.pop();
    const enemies = walk.flatMap(({ who }) => (who && who.isSelf !== hero.isSelf ? who : []));
    return enemies.length ? [{ direction, path: walk.map(({ cell }) => cell), enemies }] : [];
  });
}

/**
 * One shared object for all unknown codes, so callers must not modify its list.
 */
const NOBODY: TargetResult = { heroes: [], effectPos: null };
const resultOf = (found: Found): TargetResult => (Array.isArray(found) ? { heroes: found, effectPos: null } : found);

/** Targets of a rule. `chooser` is a hero, or only a side. */
export function getTargetResult(
  battle: Battle,
  chooser: Hero | { isSelf: boolean },
  code: number,
  range: number,
  { type, params }: { type: number; params: readonly (readonly number[])[] },
  isSame: boolean,
  extra: readonly Hero[] = [],
): TargetResult {
  const hero = 'uid' in chooser ? chooser : undefined;
  // Only the first calculated value is used, as the number of targets.
  const [count] = getVariableValue(hero, type, params);
  const selection: Selection = {
    battle,
    isSelf: chooser.isSelf,
    hero,
    range,
    count,
    about: params[0]?.[1] ?? 0,
    flag: params[0]?.[0] ?? 0,
    isSame,
    extra,
    // The last argument is the opposite of `isSame`: true demands different heroes.
    pick: (list) => battle.random.getValFromArr(list, count, !isSame),
    draw: (equals, most) => battle.random.getValFromArr(equals, most, false),
  };
  return TARGETS[code] ? resultOf(TARGETS[code](selection)) : NOBODY;
}

/** Targets of an additional effect, based on the previous targets. Uses no random numbers. */
export function getExTargetResult(battle: Battle, hero: Hero, code: number, targets: readonly Hero[]): Hero[] {
  // Without a count, codes 17 and 104 fall back to 1.
  const selection: Selection = {
    battle,
    isSelf: hero.isSelf,
    hero,
    range: 0,
    about: 0,
    flag: 0,
    isSame: false,
    extra: targets,
    // Keeps every candidate, since no count limits the choice here.
    pick: (list) => list,
    draw: (equals, most) => equals.slice(0, most),
  };
  return TARGETS[code] ? resultOf(TARGETS[code](selection)).heroes : [];
}
