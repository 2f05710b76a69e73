/*
 * Exercises the card actions, the balloon rewards and the purse on sample battles without any
 * display. Each test builds its own battle, which starts with 100 coins, so no state passes
 * between them. The balloon test also has to advance the battle's clock, because those rewards
 * come from its timers.
 */
import { expect, test } from 'vitest';
import { play, sampleBattle } from '../sampleBattle';
import { book, Refusal, refresh, take, upgradeChariot, upgradeCost } from './actions';
import { FLIGHT, GIFT } from './DoubleTowerRewardManager';

/**
 * Converts ms to steps at 60 per second, rounded up with two spare: 6000 ms gives 362.
 */
const frames = (ms: number): number => Math.ceil((ms * 60) / 1000) + 2;

test('cards add heroes while there are free seats, and upgrade seated ones', () => {
  const battle = sampleBattle();
  expect(take(battle, 1, 1)).toBe(Refusal.None);
  expect(take(battle, 1, 2)).toBe(Refusal.NoSeat);
  expect(upgradeChariot(battle, 1)).toBe(Refusal.None);
  const arrives = book(battle, 1, 2);
  // The seat is reserved while the first card is in flight. A second card arrives earlier.
  expect(battle.data.getHeroIdBySit(2, 1)).toBe(2);
  // No entity exists yet, so this callback does nothing, but the star is already booked. The late
  // first card then creates the hero and applies that star.
  book(battle, 1, 2)();
  arrives();
  expect(battle.entities.GetHeroEntityByHeroId(2, 1)?.GetFinalAttr(2)).toBe(150);
  upgradeChariot(battle, 1);
  expect([upgradeCost(battle, 1), upgradeChariot(battle, 1)]).toEqual([undefined, Refusal.HighestLevel]);
  expect(battle.rewards.MyCoin).toBe(70);
});

test('each refresh costs more, and it is free if there are no cards', () => {
  const battle = sampleBattle();
  const offer = refresh(battle, 1) as number[];
  expect(new Set(offer)).toEqual(new Set([1, 2, 3]));
  expect([battle.rewards.MyCoin, battle.data.GetHeroRefreshCostNum()]).toEqual([90, 15]);
  battle.data.sides[1].level = 3;
  for (const hero of [1, 2, 3]) for (let star = 0; star < 3; star++) take(battle, 1, hero);
  // The empty draw returns before the payment and the refresh count, so the price stays 15.
  expect([refresh(battle, 1), battle.rewards.MyCoin]).toEqual([Refusal.NoCards, 90]);
  // The price is checked before the draw, so 14 coins give NoCoins although no cards are left
  // either.
  battle.rewards.MyCoin = 14;
  expect(refresh(battle, 1)).toBe(Refusal.NoCoins);
});

test('balloons give better and better equipment, and then increasing amounts of coins', () => {
  const row = (quality: number) => ({ id: quality, equipType: 1, quality, haloList: [quality] });
  const halo = (id: number) => ({ id, conditionType: 0, buffList: [] });
  const battle = sampleBattle(
    {
      DoubleTowerEquipConfig: { 1: row(1), 2: row(2) },
      DoubleTowerHaloConfig: { 1: halo(1), 2: halo(2) },
    },
    {},
    { BoxBaseWeight: [1, 0], BoxEquipWeight: [1] },
  );
  const next = (): unknown => {
    battle.rewards.SpawnEquipBallonByCamp(1);
    play(battle, frames(FLIGHT + GIFT));
    return [battle.rewards.MyEquipId, [...battle.halos.getHaloByCamp(1).keys()], battle.rewards.MyCoin];
  };
  // Quality 2 is the last row here, so later balloons pay 10, 15, 20 and again 20, the maximum.
  expect([next(), next(), next(), next(), next(), next()]).toEqual([
    [1, [1], 100],
    [2, [2], 100],
    [2, [2], 110],
    [2, [2], 125],
    [2, [2], 145],
    [2, [2], 165],
  ]);
});

test("a defeated enemy gives the bonuses of the player's side", () => {
  const { rewards } = sampleBattle();
  Object.assign(rewards.purses[1], { DieAddCoinNum: 5, DiePerAddCoinNum: 2000 });
  // 10 + 5 + 2000/10000 of 10 makes 17.
  rewards.AddCoin(1, 10, true);
  expect(rewards.MyCoin).toBe(117);
});

test('manipulated coins are detected and restored', () => {
  const battle = sampleBattle();
  const cheats: string[] = [];
  battle.events.on('DOUBLETOWER_CHEAT', () => cheats.push('noticed'), cheats);
  // Writes past the setter, so the next read finds the mismatch.
  Object.assign((battle.rewards.purses[1] as unknown as { held: object }).held, { plain: 99_999 });
  expect(battle.rewards.MyCoin).toBe(100);
  battle.events.flush();
  expect(cheats).toEqual(['noticed']);
});
