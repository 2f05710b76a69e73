/*
 * Turns an ordered list of scores and rewards into chapter rows, and adds one block of base
 * settings beside them. A chapter's id is its place in the list counted from 1, so moving an entry
 * renumbers the chapters.
 */
import { byId, Item, type Items, stacks } from '../kit';

/**
 * Key of the item that each chapter's rebornCost takes, one piece at a time.
 */
const ZEST = 137;

/** Score, and what the first victory brings. */
const chapters: readonly (readonly [score: number, gives: Items])[] = [
  [6000, { [Item.Jade]: 60, [Item.BoxKey]: 20 }],
  [8500, { [Item.Jade]: 80, [Item.BoxKey]: 30 }],
  [10_500, { [Item.Jade]: 100, [Item.BoxKey]: 40 }],
  [12_500, { [Item.Jade]: 120, [Item.Haste]: 10 }],
  [15_000, { [Item.Jade]: 160, [Item.Haste]: 15 }],
  [18_000, { [Item.Jade]: 240, [Item.Haste]: 20 }],
];

export const tables = {
  SoldierDefenseChapterConfig: byId(
    chapters.map(([victoryScore, gives], i) => ({
      id: i + 1,
      victoryScore,
      rewards: stacks(gives),
      rebornCost: stacks({ [ZEST]: 1 }),
    })),
  ),
  SoldierDefenseBaseConfig: {
    enemyInterval: 2,
    enemyExp: [8, 18, 30],
    enemyBaseRange: [3, 6],
    enemyLevelParam: [10_000, 16_000, 24_500],
    bossBonus: 3,
    heroExp: [12, 30, 54],
    heroLevelParam: [10_000, 11_500, 13_300],
    dailyRewards: stacks({ [Item.Gold]: 3000, [Item.BoxKey]: 10 }),
  },
};
