/*
 * Builds the level, fighter and base tables of the knife game. Levels list enemies as counts by
 * kind, and those kinds are ids in the fighter table, so a new kind needs a row there first. The
 * res names must match pictures in art.ts.
 */
import { byId, Item, stacks } from '../kit';

/**
 * Id of the item that a rebirth costs, one piece in each level.
 */
const ZEST = 137;

/**
 * Fills in the patrol and body radius that all fighters share. The player's rows, 1 to 3, pass an
 * attackRadius of 0, while foes pass 450 or more.
 */
const body = (
  id: number,
  res: string,
  knifeCount: number,
  moveSpeed: number,
  knifeSpeed: number,
  attackRadius: number,
) => ({
  id,
  res,
  knifeCount,
  moveSpeed,
  knifeSpeed,
  attackRadius,
  patrolRadius: 220,
  radius: 34,
});

/** Enemies by kind, finds by the knives in one, gates. */
const levels: readonly (readonly [monsters: Record<number, number>, finds: Record<number, number>, gates: number])[] = [
  [{ 11: 20, 12: 2 }, { 1: 50, 3: 8 }, 0],
  [{ 11: 12, 12: 10 }, { 1: 50, 3: 12 }, 0],
  [{ 11: 6, 12: 12, 13: 6, 14: 1 }, { 1: 60, 3: 18 }, 3],
  [{ 12: 12, 13: 8, 14: 3 }, { 1: 60, 3: 26 }, 3],
  [{ 12: 9, 13: 9, 14: 5, 15: 1 }, { 1: 60, 3: 30 }, 3],
  [{ 12: 8, 13: 9, 14: 6, 15: 2 }, { 1: 60, 3: 34 }, 4],
  [{ 12: 6, 13: 9, 14: 6, 15: 3, 16: 1 }, { 1: 60, 3: 38 }, 4],
  [{ 13: 10, 14: 7, 15: 4, 16: 2 }, { 1: 60, 3: 40, 5: 4 }, 4],
];

/**
 * Counts are spread into one id per enemy, so level 1 holds twenty times 11 and then twice 12.
 * Object.entries yields keys as strings, hence Number(id). Rewards grow evenly: level 1 pays 60
 * jade and 5 feathers, level 8 pays 60 + 25 * 7 = 235 and 19.
 */
export const tables = {
  RotateKnifeLevelConfig: byId(
    levels.map(([monsters, knifeCount, gateCount], i) => ({
      id: i + 1,
      monsters: Object.entries(monsters).flatMap(([id, count]) => Array(count).fill(Number(id))),
      knifeCount,
      gateCount,
      rewards: stacks({ [Item.Jade]: 60 + 25 * i, [Item.Feather]: 5 + 2 * i }),
      rebornCost: stacks({ [ZEST]: 1 }),
    })),
  ),
  RotateKnifeMonsterConfig: byId([
    body(1, 'knife_hero_1', 5, 270, 200, 0),
    body(2, 'knife_hero_2', 6, 275, 210, 0),
    body(3, 'knife_hero_3', 7, 280, 220, 0),
    body(11, 'knife_foe_1', 1, 130, 120, 450),
    body(12, 'knife_foe_2', 4, 150, 130, 480),
    body(13, 'knife_foe_3', 6, 165, 140, 500),
    body(14, 'knife_foe_4', 9, 180, 150, 520),
    body(15, 'knife_foe_5', 12, 190, 160, 550),
    body(16, 'knife_foe_6', 16, 200, 170, 580),
  ]),
  RotateKnifeBaseConfig: {
    playerId: { 3: 1, 5: 2, 99: 3 },
    speedItemTime: 12_000,
    speedItemPercent: 40,
    superItemTime: 10_000,
    replayItemTime: 2500,
    enemyPos: { x: [600, 1800], y: [600, 1800] },
    knifePos: { x: [60, 1800], y: [60, 1800] },
    gatePos: { x: [400, 1600], y: [400, 1600] },
    groundKnifeRadius: 30,
    gateRadius: 48,
    knifeLevelCount: [8, 14, 20],
    knifeLevelRadius: [92, 62, 62],
    dailyRewards: stacks({ [Item.Gold]: 3000, [Item.BoxKey]: 10 }),
  },
};
