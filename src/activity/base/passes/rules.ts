import { type Rows, records } from '../../../core/config/rows';
import type { Stack } from '../../../ui/rows';

/** The sides of a pass: the free one, two paid ones, and the row that combines levels with free rewards only. */
export enum PassRewardType {
  Free,
  Sueper,
  Top,
  Extra,
}

export interface PassLevel {
  level: number;
  /** Total credit required. */
  credit: number;
  freeReward: readonly Stack[];
  fundReward: readonly Stack[];
  advancedReward: readonly Stack[];
  /** 2: important level, shown in advance. */
  showType?: number;
}

export type PassLevels = Rows<PassLevel>;

/** The values of a pass, which client and local server read from the tables in the same way. */
export interface PassSettings {
  levels: PassLevels;
  /** Payment ids of the two paid sides. */
  payId: number;
  advancedPayId: number;
  /** Price of a credit point, and suggested target level. */
  buyExp: Stack;
  buyLevel: number;
  /** Credit by task. */
  scores: Rows<{ score: number }>;
  /** Item that represents credit. */
  creditId: number;
  /** Rewards shown in the offer, if not all of the levels. */
  shown?: readonly [second?: readonly Stack[], third?: readonly Stack[]];
}

/** The player's progress in a pass: credit, claimed rewards as bits by level, and purchases. */
export interface PassRecord {
  score: number;
  records: Readonly<Record<number, number>>;
  buyRecords: Readonly<Record<number, number>>;
}

export const inOrder = (levels: PassLevels): PassLevel[] => records(levels).sort((a, b) => a.level - b.level);
export const rewardsOf = ({ freeReward, fundReward, advancedReward }: PassLevel): (readonly Stack[])[] => [
  freeReward,
  fundReward,
  advancedReward,
];
export const highestOf = (levels: PassLevels): number => Math.max(0, ...records(levels).map(({ level }) => level));

/** The level reached with a score, the credit towards the next level and the credit it requires. */
export function levelAt(levels: PassLevels, score: number): { lv: number; credit: number; maxCredit: number } {
  const steps = [{ level: 0, credit: 0 }, ...inOrder(levels)];
  const at = steps.findLastIndex(({ credit }) => credit <= score);
  const { level: lv, credit: from } = steps[Math.max(0, at)];
  const next = steps[at + 1];
  // At the highest level, show the remaining credit relative to the last step.
  const maxCredit = next ? next.credit - from : from - (steps[at - 1]?.credit ?? 0);
  return { lv, credit: score - from, maxCredit };
}

export function hasSide({ payId, advancedPayId }: PassSettings, { buyRecords }: PassRecord, side: number): boolean {
  return side === PassRewardType.Free || buyRecords[side === PassRewardType.Sueper ? payId : advancedPayId] > 0;
}

export const isTaken = ({ records }: PassRecord, level: number, side: number): boolean =>
  ((records[level] ?? 0) & (1 << side)) !== 0;

/** All claimable rewards. */
export function dueRewards(pass: PassSettings, record: PassRecord) {
  const { lv } = levelAt(pass.levels, record.score);
  const reached = inOrder(pass.levels).filter(({ level }) => level <= lv);
  return reached.flatMap((row) =>
    rewardsOf(row).flatMap((rewards, side) =>
      rewards.length && hasSide(pass, record, side) && !isTaken(record, row.level, side)
        ? [{ level: row.level, side, rewards }]
        : [],
    ),
  );
}

/** Rewards claimed between two records, by level. */
export const newlyTaken = (levels: PassLevels, before: PassRecord, records: PassRecord['records']): Stack[] =>
  inOrder(levels).flatMap((row) =>
    rewardsOf(row).flatMap((rewards, side) => {
      const isNew = ((records[row.level] ?? 0) & (1 << side)) !== 0 && !isTaken(before, row.level, side);
      return isNew ? rewards : [];
    }),
  );

/** The missing credit for a level, considering the credit since the last one. */
export const creditTo = ({ levels }: PassSettings, { score }: PassRecord, level: number): number =>
  Math.max(0, (levels[level]?.credit ?? 0) - score);

/** Levels with paid rewards have their own rows. The others are combined into additional rows, unless they have no rewards at all. */
export function rowsOf(levels: PassLevels): { own: PassLevel[]; gathered: PassLevel[] } {
  const isWhole = ({ fundReward, advancedReward }: PassLevel): boolean =>
    fundReward.length > 0 || advancedReward.length > 0;
  const rows = inOrder(levels);
  return { own: rows.filter(isWhole), gathered: rows.filter((row) => !isWhole(row) && row.freeReward.length) };
}
