/*
 * Runs both drivers for side 2 in small battles and checks the seats, the chariot level, the card
 * scores and the purse. Time passes only through `play`, so the number of steps decides which
 * decisions have been made. The rating test calls the driver directly and never starts it.
 */
import { expect, test, vi } from 'vitest';
import { take } from '../cards/actions';
import { heroRow, play, sampleBattle } from '../sampleBattle';
import type { Battle } from '../step';
import { DoubleTowerAIManager } from './DoubleTowerAIManager';
import { DoubleTowerPvpAIManager } from './DoubleTowerPvpAIManager';

const stars = (battle: Battle) => [...battle.data.GetHeroIds(2).values()].map(({ heroId, star }) => [heroId, star]);

test('the scripted opponent seats heroes with one star and then upgrades them step by step', () => {
  const step = (carLevel: number, ...hero: [number, number][]) => ({
    time: 60,
    carLevel,
    hero: hero.map(([id, star]) => ({ id, star })),
  });
  // Step 1 runs when the battle starts, step 2 after 60 frames and step 3 after 120. The id 0 in
  // step 2 is an empty entry and must be skipped.
  const battle = sampleBattle(
    { DoubleTowerBehaviourConfig: { 1: step(1, [1, 3]), 2: step(3, [1, 3], [0, 1]), 3: step(3, [1, 3], [2, 1]) } },
    { opponent: (it) => new DoubleTowerAIManager(it) },
  );
  expect(stars(battle)).toEqual([[1, 1]]);
  play(battle, 60);
  // The row asks for level 3 and three stars, but a single step only gives one of each.
  expect([stars(battle), battle.data.GetTowerLevel(2)]).toEqual([[[1, 2]], 2]);
  play(battle, 200);
  expect([stars(battle), battle.data.GetTowerLevel(2)]).toEqual([
    [
      [1, 3],
      [2, 1],
    ],
    3,
  ]);
});

const row = (type: number[], more = {}) => ({ type, value: 100, ...more });
/**
 * Lists are indexed by star or hero count minus 1: two seated heroes of an occupation read 25 from
 * coreHaloGetValue.
 */
const mind = {
  coinOutputValue: [0.5],
  haloGetValue: [3],
  upgradeValue: [70],
  haloUpgradeValue: [1],
  coreHaloGetValue: [10, 25],
  coreHaloUpgradeValue: [5, 5],
  coreHaloActivationValue: [5, 15],
  extendDecisionValue: 1.2,
};

test('the automatic opponent rates cards by the heroes already seated', () => {
  const battle = sampleBattle({
    DoubleTowerHeroConfig: { 1: heroRow(1), 2: heroRow(2), 3: heroRow(3), 4: heroRow(4, { occupation: 4 }) },
    DoubleTowerPlayerAIConfig: {
      1: row([2]),
      2: row([]),
      3: row([2, 5], { additionId: [[1, 2]], buildExtraValue: [8], battleExtraValue: [12] }),
      4: row([]),
    },
    DoubleTowerPalyerAIBaseConfig: mind,
  });
  // Level 3 gives three seats. Without the free third one, hero 3 would not count as new and would
  // lose his bonuses.
  battle.data.sides[2].level = 3;
  take(battle, 2, 1);
  take(battle, 2, 2);
  const opponent = new DoubleTowerPvpAIManager(battle);
  // The pool holds three heroes of occupation 1, which would add 3 to the scores of heroes 3 and
  // 1.
  vi.spyOn(opponent, 'getBuildValue').mockReturnValue(0);
  expect([3, 4, 1].map((id) => opponent.calOperatWeight(id))).toEqual([160, 95, 190]);
});

test('the automatic opponent keeps a reserve of coins and saves for chariot upgrades', () => {
  const tables = {
    DoubleTowerPlayerAIConfig: Object.fromEntries([1, 2, 3].map((id) => [id, row([])])),
    DoubleTowerPalyerAIBaseConfig: { ...mind, extendDecisionValue: 0 },
  };
  const battle = sampleBattle(tables, { opponent: (it) => new DoubleTowerPvpAIManager(it) });
  battle.rewards.EnemyCoin = 10;
  play(battle, 200);
  // The opponent has taken a free card. Ten coins are exactly the price of a refresh, so he keeps them.
  expect([stars(battle).length, battle.rewards.EnemyCoin]).toEqual([1, 10]);
  battle.rewards.EnemyCoin = 11;
  play(battle, 60);
  // The refresh costs 10 of the 11 coins in the first of these steps. The pause after it lasts
  // longer than the remaining 59, so nothing else is bought.
  expect(battle.rewards.EnemyCoin).toBe(1);
});
