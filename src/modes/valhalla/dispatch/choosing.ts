import { errandHeroes, helpOf, isBusy } from '../boards/errands';
import type { BoardTables, Task } from '../boards/rules';
import { elementOf, type Hero, qualityOf, type ValhallaTables } from '../heroes/rules';

/** A candidate for errands: the best card of a hero kind. */
export interface Helper {
  id: number;
  level: number;
  quality: number;
  element: number;
  /** Contribution to the probability of success in 1/10000. */
  rate: number;
  /** On another errand. */
  isBusy?: boolean;
}

/** Required elements, and minimum quality and level of one hero. */
export interface Conditions {
  type?: number[];
  quality?: number;
  level?: number;
}

export interface Errand {
  heroNum: number;
  conditions?: Conditions;
  baseSuccess: number;
}

/** A single condition, for the list. */
export type Condition = { element: number } | { quality: number } | { level: number };

const SURE = 10_000;

/** All candidates, using the best card of each hero kind. */
export const helpersOf = (
  tables: BoardTables & ValhallaTables,
  heroes: readonly Hero[],
  tasks: readonly Task[],
): Helper[] =>
  [...errandHeroes(heroes).values()].map(({ id, level }) => ({
    ...{ id, level, quality: qualityOf(tables, id), element: elementOf(tables, id) },
    rate: helpOf(tables, id, level),
    isBusy: isBusy(tasks, id),
  }));

export enum TaskState {
  Waiting = 0,
  Running = 1,
  Finished = 2,
  Claimed = 3,
}

export function stateOf({ finishTime, claimed }: Task, now: number): TaskState {
  if (claimed) return TaskState.Claimed;
  if (finishTime <= 0) return TaskState.Waiting;
  return finishTime < now ? TaskState.Finished : TaskState.Running;
}

/** Whether the reward of an errand can be claimed. */
export const isDone = ({ finishTime, claimed }: Task, now: number): boolean =>
  !claimed && finishTime > 0 && finishTime <= now;

export const conditionsOf = ({ conditions = {} }: Errand): Condition[] => [
  ...(conditions.type ?? []).filter((element) => element > 0).map((element) => ({ element })),
  ...(conditions.quality ? [{ quality: conditions.quality }] : []),
  ...(conditions.level ? [{ level: conditions.level }] : []),
];

const fits = (hero: Helper, condition: Condition): boolean =>
  'element' in condition
    ? hero.element === condition.element
    : 'quality' in condition
      ? hero.quality >= condition.quality
      : hero.level >= condition.level;

export const isMet = (condition: Condition, heroes: readonly Helper[]): boolean =>
  heroes.some((hero) => fits(hero, condition));

export const chanceOf = ({ baseSuccess }: Errand, heroes: readonly Helper[]): number =>
  heroes.reduce((sum, { rate }) => sum + rate, baseSuccess);

export enum Refused {
  /** No hero selected, too many, a busy one, or unmet conditions. */
  Unfit = 1,
  /** The probability of success is too low. */
  Hopeless = 2,
}

/** Reason why the heroes cannot be sent; undefined if they can. */
export function refusalOf(errand: Errand, heroes: readonly Helper[], least: number): Refused | undefined {
  const areRight =
    heroes.length > 0 &&
    heroes.length <= errand.heroNum &&
    new Set(heroes.map(({ id }) => id)).size === heroes.length &&
    !heroes.some(({ isBusy }) => isBusy) &&
    conditionsOf(errand).every((condition) => isMet(condition, heroes));
  if (!areRight) return Refused.Unfit;
  return chanceOf(errand, heroes) < least ? Refused.Hopeless : undefined;
}

/** Sorts heroes by the number of conditions they meet, then by their contribution. */
function byPreference({ conditions: { quality = 0, level = 0 } = {} }: Errand): (a: Helper, b: Helper) => number {
  // Requires more than the minimum here, although the exact minimum would be sufficient for the errand.
  const isFine = (hero: Helper): number => Number(!quality || hero.quality > quality);
  const isSkilled = (hero: Helper): number => Number(!level || hero.level > level);
  return (a, b) =>
    isFine(b) + isSkilled(b) - isFine(a) - isSkilled(a) ||
    isFine(b) - isFine(a) ||
    b.rate - a.rate ||
    a.quality - b.quality ||
    a.level - b.level ||
    a.id - b.id;
}

/** Adds heroes to the selection until all conditions are met and the probability is sufficient, if possible. */
export function choose(errand: Errand, heroes: readonly Helper[], chosen: readonly number[]): number[] {
  const left = heroes.filter(({ id, isBusy }) => !isBusy && !chosen.includes(id)).sort(byPreference(errand));
  const team = heroes.filter(({ id }) => chosen.includes(id));
  const added: number[] = [];
  const isFull = (): boolean => team.length >= errand.heroNum;
  const join = (hero: Helper): void => {
    team.push(hero);
    added.push(hero.id);
  };
  for (const condition of conditionsOf(errand)) {
    if (isFull() || isMet(condition, team)) continue;
    const hero = left.find((one) => !team.includes(one) && fits(one, condition));
    if (!hero) return [...chosen, ...added];
    join(hero);
  }
  let need = SURE - chanceOf(errand, team);
  const others = left.filter((hero) => !team.includes(hero));
  // Prefer the weakest hero who is sufficient alone; otherwise start with the strongest.
  const enough = others.filter(({ rate }) => rate >= need).sort((a, b) => a.rate - b.rate);
  const helping = others.filter(({ rate }) => rate < need).sort((a, b) => b.rate - a.rate);
  for (const hero of [...enough, ...helping]) {
    if (isFull() || need <= 0) break;
    join(hero);
    need -= hero.rate;
  }
  return [...chosen, ...added];
}
