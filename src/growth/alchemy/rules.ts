import type { Stack } from '../../ui/rows';

/** Experience of alchemy, which comes like an item, and the coin of the event with the chests. */
export const [EXPERIENCE, EMBER] = [41, 154];
/** What a player can try at once. */
export const MOST_TRIES = 99;
/** A try that never fails, and all chances together. */
export const ALL = 10_000;

/** What a pill is good for. */
export enum PillKind {
  /** Makes the next step of the ascent surer. */
  Rate = 1,
  Experience = 2,
  /** Adds attributes for good. */
  Elixir = 3,
  Energy = 4,
  Other = 99,
}

/** Why a long run of tries has ended early. */
export enum Stop {
  /** The player could not take more of these pills. */
  Limit = 1,
  /** The quality that he wished for has come. */
  Wish = 2,
  Materials = 3,
}

/** A level of alchemy. */
export interface RoleRow {
  id: number;
  name: number;
  stageName: number;
  /** What it takes to the next level. */
  exp: number;
  /** Formulas up to this stage succeed more often. */
  minStage: number;
  addSucceed: number;
  /** In these stages the better qualities come more often, by so much. */
  stageIds: number[];
  qualityRates: Record<number, number>;
  stage: number;
}

/** What comes out of a try, by quality. */
export type Outcomes = Record<number, { id: number; weight: number } | undefined>;

/** What materials become, and how surely. */
export interface Recipe {
  consumes: Stack[];
  qualityWeights: Outcomes;
  succeed: number;
}

export interface FormulaRow extends Recipe {
  id: number;
  /** The group in which it stands. */
  type: number;
  shopId: number;
  stageId: number;
  /** The smaller, the further up it stands. */
  priority: number;
  /** What each try teaches. */
  exp: number;
}

type Rows<Row> = Record<number | string, Row | undefined>;
export interface AlchemyTables {
  AlchemyRoleConfig?: Rows<RoleRow>;
  AlchemyFormulaConfig?: Rows<FormulaRow>;
  AlchemyBaseConfig?: { expPillDailyCount: number; energyPillDailyCount: number; typeName: Record<number, number> };
}

const values = <Row>(table: Rows<Row> | undefined): Row[] => Object.values(table ?? {}) as Row[];

export const levels = ({ AlchemyRoleConfig }: AlchemyTables): RoleRow[] => values(AlchemyRoleConfig);
export const formulas = ({ AlchemyFormulaConfig }: AlchemyTables): FormulaRow[] => values(AlchemyFormulaConfig);

/** What a level adds to the success of a formula: above its stage nothing, and below as much as the best level for that stage. */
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

/** How likely a quality is when a try succeeds, in ten-thousandths: by the formula, and what the level adds. */
export interface Chance {
  quality: number;
  base: number;
  added: number;
}

/** All of them together are certain: what a level adds to the better qualities goes off the commonest. */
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

/** From the commonest quality to the best. */
export const outcomesOf = ({ qualityWeights }: Recipe): [quality: number, outcome: { id: number; weight: number }][] =>
  Object.entries(qualityWeights).flatMap(([quality, outcome]) => (outcome ? [[Number(quality), outcome]] : []));

export const pillsOf = (recipe: Recipe): number[] => outcomesOf(recipe).map(([, { id }]) => id);

export const costOf = ({ consumes }: Recipe, tries: number): Stack[] =>
  consumes.map(({ id, count }) => ({ id, count: count * tries }));

/** How many tries the materials are enough for. */
export const triesFor = ({ consumes }: Recipe, held: (id: number) => number): number =>
  Math.min(...consumes.map(({ id, count }) => Math.floor(held(id) / count)));
