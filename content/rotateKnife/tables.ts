import { byId, Item, stacks } from '../kit';

const ZEST = 137;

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
  [{ 11: 6, 12: 3 }, { 1: 24, 3: 4 }, 0],
  [{ 11: 5, 12: 5, 13: 1 }, { 1: 24, 3: 5 }, 0],
  [{ 11: 3, 12: 5, 13: 4, 14: 1 }, { 1: 26, 3: 6 }, 2],
  [{ 12: 6, 13: 5, 14: 2 }, { 1: 26, 3: 8 }, 2],
  [{ 12: 5, 13: 4, 14: 4, 15: 1 }, { 1: 28, 3: 10 }, 3],
  [{ 12: 4, 13: 5, 14: 4, 15: 2 }, { 1: 30, 3: 11 }, 3],
  [{ 12: 3, 13: 4, 14: 4, 15: 4, 16: 1 }, { 1: 32, 3: 13 }, 4],
  [{ 13: 4, 14: 5, 15: 4, 16: 3 }, { 1: 32, 3: 15, 5: 3 }, 4],
];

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
    body(1, 'knife_hero_1', 5, 300, 200, 0),
    body(2, 'knife_hero_2', 6, 305, 210, 0),
    body(3, 'knife_hero_3', 7, 310, 220, 0),
    body(11, 'knife_foe_1', 2, 130, 120, 300),
    body(12, 'knife_foe_2', 4, 150, 130, 330),
    body(13, 'knife_foe_3', 6, 165, 140, 360),
    body(14, 'knife_foe_4', 9, 180, 150, 390),
    body(15, 'knife_foe_5', 12, 190, 160, 420),
    body(16, 'knife_foe_6', 16, 200, 170, 450),
  ]),
  RotateKnifeBaseConfig: {
    playerId: { 3: 1, 5: 2, 99: 3 },
    speedItemTime: 12_000,
    speedItemPercent: 40,
    superItemTime: 10_000,
    replayItemTime: 2500,
    enemyPos: { x: [420, 1200], y: [420, 1200] },
    knifePos: { x: [60, 1200], y: [60, 1200] },
    gatePos: { x: [400, 1100], y: [400, 1100] },
    groundKnifeRadius: 30,
    gateRadius: 48,
    knifeLevelCount: [8, 14, 20],
    knifeLevelRadius: [92, 62, 62],
    dailyRewards: stacks({ [Item.Gold]: 3000, [Item.BoxKey]: 10 }),
  },
};
