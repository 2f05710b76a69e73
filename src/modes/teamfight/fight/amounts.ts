import { CoordinateUtil } from '../../../battle/map/tiles/CoordinateUtil';
import type { TeamFightBaseBuff } from './buff';
import { filled, TeamFightBattleCalculator2 } from './calculator';
import type { TeamFightHeroSetData } from './hero';
import type { BuffEffectRow } from './tables';
import { FULL } from './values';

/** Hero for whom a value is calculated, and its source. */
export interface Context {
  buff?: TeamFightBaseBuff;
  target?: TeamFightHeroSetData;
}

type Hero = TeamFightHeroSetData | undefined;

/** Base quantities for a value, by code. */
const QUANTITIES: Record<number, (hero: Hero, argument: number, context: Context) => number> = {
  1: (hero, attribute) => hero?.getAttrCurVal(attribute) ?? 0,
  2: (hero) => hero?.skillCount ?? 0,
  3: (hero) => hero?.focusedBy() ?? 0,
  4: (_, flag, { target }) => target?.buffFlagCountMap.get(flag) ?? 0,
  5: (hero, _, { target }) => (hero && target ? CoordinateUtil.oddqDistance(target.pos, hero.pos) : 0),
  6: (_, __, { target, buff }) => Number(!!target?.buffEffectList.some(({ buffId }) => buffId === buff?.id)),
  7: (_, __, { buff }) => buff?.recordgetDamage ?? 0,
};

/** Calculates a parameter: [quantity, rate in 1/10000, argument]. Without a rate uses the full quantity. */
export const handleValueParam = (
  hero: Hero,
  [kind, share, argument = 0]: readonly number[],
  context: Context,
): number => (QUANTITIES[kind]?.(hero, argument, context) ?? 0) * (share ? share / FULL : 1);

/** Formula code → function that combines the parameters. */
export function getVariableValue(
  hero: Hero,
  type: number,
  params: readonly (readonly number[])[],
  context: Context = {},
): number[] {
  const [first = [], ...rest] = params;
  const value = (param: readonly number[]): number => handleValueParam(hero, param, context);
  if (type === 1) return [...first];
  if (type === 2) return [rest.reduce((sum, param) => Math.floor(sum * value(param)), first[0] ?? 0)];
  if (type === 3) return [rest.reduce((sum, param) => Math.floor(sum + value(param)), first[0] ?? 0)];
  if (type === 4) return [params.reduce((sum, param) => Math.floor(sum + value(param)), 0)];
  if (type === 5) return [Math.min(...params.map(value))];
  return [];
}

const calculator = new TeamFightBattleCalculator2();

/** The computed amounts of an effect: from its formula, or from its kind of sum. */
export function amountsOf(hero: TeamFightHeroSetData, row: BuffEffectRow, context: Context): number[] {
  if (!row.isFormulate) return getVariableValue(hero, row.valType, row.valParam, context);
  const values = (row.formulateParam ?? []).map((param) => handleValueParam(hero, param, context));
  return [calculator.calculate(filled(row.formulateStr ?? '0', values))];
}
