import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** Items for alchemy experience and for the currency of the event with chests. */
export const [EXPERIENCE, EMBER] = [41, 154];
/** Maximum number of attempts per request. */
export const MOST_TRIES = 99;
/** 100% in 1/10000. */
export const ALL = 10_000;

/** Effect of a pill. */
export enum PillKind {
  /** Increases the success rate of the next breakthrough. */
  Rate = 1,
  Experience = 2,
  /** Adds permanent attributes. */
  Elixir = 3,
  Energy = 4,
  Other = 99,
}

/** Reason for the early end of a run. */
export enum Stop {
  /** The player has reached the limit of these pills. */
  Limit = 1,
  /** The desired quality was made. */
  Wish = 2,
  Materials = 3,
}

/** Properties of an alchemy level. */
export interface RoleRow {
  id: number;
  name: number;
  stageName: number;
  /** Experience for the next level. */
  exp: number;
  /** Formulas up to this stage succeed more often. */
  minStage: number;
  addSucceed: number;
  /** Stages in which higher qualities are more likely, and the increase. */
  stageIds: number[];
  qualityRates: Record<number, number>;
  stage: number;
}

/** Result by quality. */
export type Outcomes = Record<number, { id: number; weight: number } | undefined>;

/** Materials, success rate and results. */
export interface Recipe {
  consumes: Stack[];
  qualityWeights: Outcomes;
  succeed: number;
}

export interface FormulaRow extends Recipe {
  id: number;
  /** Group of the formula. */
  type: number;
  shopId: number;
  stageId: number;
  /** Lower values are listed first. */
  priority: number;
  /** Experience per attempt. */
  exp: number;
}

export interface AlchemyTables {
  AlchemyRoleConfig?: Rows<RoleRow>;
  AlchemyFormulaConfig?: Rows<FormulaRow>;
  AlchemyBaseConfig?: { expPillDailyCount: number; energyPillDailyCount: number; typeName: Record<number, number> };
}

const values = <Row>(table: Rows<Row> | undefined): Row[] => Object.values(table ?? {}) as Row[];

export const levels = ({ AlchemyRoleConfig }: AlchemyTables): RoleRow[] => values(AlchemyRoleConfig);
export const formulas = ({ AlchemyFormulaConfig }: AlchemyTables): FormulaRow[] => values(AlchemyFormulaConfig);

/**
 * Bonus of the alchemy level to a formula's success rate: 0 for formulas above the level's stage; for lower ones that of the best level of
 * their stage.
 */
export function levelBonus(tables: AlchemyTables, level: number, stage: number): number {
  const row = tables.AlchemyRoleConfig?.[level];
  if (!row || row.minStage < stage) return 0;
  if (row.minStage === stage) return row.addSucceed;
  const rows = levels(tables);
  return (rows.find(({ minStage }, i) => !rows[i + 1] || (minStage <= stage && rows[i + 1].minStage > stage)) ?? row)
    .addSucceed;
}

export const successRate = (tables: AlchemyTables, level: number, formula: FormulaRow): number =>
  Math.min(ALL, formula.succeed + levelBonus(tables, level, formula.stageId));

/** Probability of a quality in 1/10000 if the attempt succeeds: from the formula, and from the level. */
export interface Chance {
  quality: number;
  base: number;
  added: number;
}

/** The probabilities add up to 100 %: the level's bonus for higher qualities is taken from the lowest one. */
export function qualityChances(tables: AlchemyTables, level: number, formula: FormulaRow): Chance[] {
  const row = tables.AlchemyRoleConfig?.[level];
  const rates = row?.stageIds.includes(formula.stageId) ? row.qualityRates : {};
  const chances = outcomesOf(formula).map(([quality, { weight }]) => ({ quality, base: weight, added: 0 }));
  const [commonest] = [...chances].sort((a, b) => b.base - a.base);
  for (const chance of chances) {
    if (chance === commonest) continue;
    chance.added = Math.min(commonest.base, rates[chance.quality] ?? 0);
    commonest.base -= chance.added;
  }
  return chances;
}

/** From the lowest to the highest quality. */
export const outcomesOf = ({ qualityWeights }: Recipe): [quality: number, outcome: { id: number; weight: number }][] =>
  Object.entries(qualityWeights).flatMap(([quality, outcome]) => (outcome ? [[Number(quality), outcome]] : []));

export const pillsOf = (recipe: Recipe): number[] => outcomesOf(recipe).map(([, { id }]) => id);

export const costOf = ({ consumes }: Recipe, tries: number): Stack[] =>
  consumes.map(({ id, count }) => ({ id, count: count * tries }));

/** Number of attempts that the materials allow. */
export const triesFor = ({ consumes }: Recipe, held: (id: number) => number): number =>
  Math.min(...consumes.map(({ id, count }) => Math.floor(held(id) / count)));
