/*
 * Steps a battle without drawing it and checks the soldiers and coins that come out of it. Both
 * sides start with no heroes, so what happens comes from the soldier waves in the tables that
 * battleOf builds.
 */
import { describe, expect, test } from 'vitest';
import type { Tables } from '../../../core/config/rows';
import type { DoubleTowerBase, NpcRow } from '../tables';
import type { SideSetup } from './setup';
import { Battle } from './step';

const soldier: NpcRow = {
  posType: 2,
  attack: 20,
  attackSpeed: 60,
  hp: 100,
  moveSpeed: 2,
  damageType: 1,
  searchType: 3,
  money: 5,
  modelId: 1,
  attackRange: 50,
  attackType: 1,
  resScale: 100,
};
const side: SideSetup = { heroes: [], levelOf: () => 1, bonuses: [], halos: [], chariotHp: 1000 };

/**
 * `mine` changes side 1 only, while `npc` changes the one soldier row that both sides share. The
 * casts hide that just three tables exist here: code that reads another one gets undefined at
 * runtime, without a compile error.
 */
function battleOf(mine: Partial<SideSetup> = {}, npc: Partial<NpcRow> = {}): Battle {
  const tables = {
    DoubleTowerBaseConfig: {
      CombatTimeLimit: 18_000,
      CarLevelLimit: 6,
      longTimeBattleLimit: [],
    } as unknown as DoubleTowerBase,
    DoubleTowerNPCConfig: { 1: { ...soldier, ...npc } },
    DoubleTowerSummonConfig: {
      1: { 1: { batchIndex: 1, index: 1, npcList: [1], routeList: [1, 3], npcNum: 3, time: 180 } },
    },
  } as unknown as Tables;
  return new Battle({ tables, type: 1, seed: 7, sides: { 1: { ...side, ...mine }, 2: side } });
}

describe('a battle without graphics', () => {
  test('soldiers of both sides fight and die', () => {
    const battle = battleOf();
    battle.start();
    for (let i = 0; i < 125; i++) battle.step();
    expect(battle.entities.GetSoldierCount(1)).toBe(4);
    for (let i = 0; i < 4000; i++) battle.step();
    expect(battle.rewards.MyCoin + battle.rewards.EnemyCoin).toBeGreaterThan(20);
  });
});
