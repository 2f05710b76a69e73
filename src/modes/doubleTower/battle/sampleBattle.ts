/*
 * Builds small battles for tests from default rows that each test can override. sampleBattle
 * merges the tables, creates both sides with sideWith and starts the battle, and `play` then moves
 * it forward.
 */
import type { Tables } from '../../../core/config/rows';
import type { DoubleTowerBase, DoubleTowerHeroRow } from '../tables';
import type { BattleSetup, SideSetup } from './setup';
import { Battle } from './step';

// A small battle for tests: no waves, heroes without skills, and only the tables given by the test.

export const heroRow = (id: number, more: Partial<DoubleTowerHeroRow> = {}): DoubleTowerHeroRow => ({
  id,
  quality: 1,
  group: id,
  occupation: 1,
  damageType: 1,
  attackSpeed: 60,
  trajectorySpeed: 9,
  starParam: [10_000, 15_000, 20_000],
  weight: [100, 100, 100, 0],
  skill: 0,
  starPassiveSkill1: 0,
  starPassiveSkill2: 0,
  maxStar: 3,
  modelId: 1,
  starSellPrice: [10, 25, 60],
  skillDesc: 0,
  passiveDesc: 0,
  passiveDesc2: 0,
  ...more,
});

/**
 * CarLevelLimit also caps the seats, so at most three heroes fit on a chariot.
 */
const base = {
  CombatTimeLimit: 18_000,
  CarLevelLimit: 3,
  LevelUpCost: [10, 20],
  SilverCoinInitialNum: 100,
  SilverCoinBaseNum: 10,
  SilverCoinIncreaseNum: 5,
  SilverCoinMaximumNum: 20,
  BoxBaseWeight: [60, 40],
  BoxEquipWeight: [10, 0, 20],
  longTimeBattleLimit: [],
};

export const sideWith = (more: Partial<SideSetup> = {}): SideSetup => ({
  heroes: [1, 2, 3],
  levelOf: () => 1,
  bonuses: [],
  halos: [],
  chariotHp: 10_000,
  ...more,
});

export function sampleBattle(
  tables: object = {},
  setup: Partial<BattleSetup> = {},
  more: Partial<DoubleTowerBase> = {},
): Battle {
  // The merge is shallow: a table passed by a test replaces the default one completely. To change
  // single base values, use `more`, which is merged into the base row.
  const all = {
    DoubleTowerBaseConfig: { ...base, ...more },
    DoubleTowerHeroConfig: Object.fromEntries([1, 2, 3].map((id) => [id, heroRow(id)])),
    DoubleTowerHeroBaseConfig: { AttributionBase: { 1: { 1: 100, 2: 100 } }, AttributionParameter: {} },
    ...tables,
  } as unknown as Tables;
  // The fixed seed makes each run draw the same random numbers. `setup` comes last, so it can
  // replace the seed, the sides or the tables.
  const battle = new Battle({ tables: all, type: 1, seed: 7, sides: { 1: sideWith(), 2: sideWith() }, ...setup });
  // Drivers have already made their opening move when the test receives the battle.
  battle.start();
  return battle;
}

export const play = (battle: Battle, steps: number): void => {
  for (let i = 0; i < steps; i++) battle.step();
};
