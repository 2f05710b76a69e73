/*
 * Checks the race rules with fixed numbers: card combinations, movement of horses, costs, refunds,
 * standings and times. The card test runs on an analyzer built from three small functions instead
 * of table rows, and the movement tests use tracks of length 1e9. Speed is distance per
 * millisecond, so a horse at 68,000 covers 1,360,000 in a frame of 20 ms. Each test builds its own
 * horses and runners, which `advance`, `run` and `sync` change in place, so the order of calls
 * within a test matters.
 */
import { expect, test } from 'vitest';
import { HorseRaceHandAnalyzer } from './cards';
import type { HorseStatus } from './messages';
import { advance, trackOf } from './race';
import { Runner } from './race/Runner';
import { formatTime, nextMultiple, recovery, standings, ticketCost } from './rules';

const cards = new HorseRaceHandAnalyzer({
  points: (value) => value,
  multiplier: (id) => (id === 1 ? 1 : 1.5),
  priority: () => 0,
});
/**
 * The index serves as uid, so equal values stay separate cards: `hand(7, 7)` has the uids 0 and 1.
 */
const hand = (...values: number[]) => values.map((value, uid) => ({ uid, value, effect: 0 }));

test('a selection of cards forms at most one combination', () => {
  const found = (...values: number[]): number => cards.analyze(hand(...values)).ruleId;
  expect(found()).toBe(-1);
  expect(found(3, 4)).toBe(0);
  expect(found(3, 4, 4, 5)).toBe(0);
  expect(found(7, 7, 9, 9)).toBe(0);
  expect(found(7, 7, 9, 7, 9)).toBe(14);
  // Three neighbouring pairs (6, 7, 8) must not be confused with two neighbouring triples (7, 8)
  // below, though both have six cards.
  expect(found(8, 6, 7, 6, 8, 7)).toBe(11);
  expect(found(7, 8, 7, 8, 7, 8)).toBe(13);
  expect(found(2, 3, 4, 5, 6, 7, 8, 9, 10)).toBe(0);
  expect(cards.findBestHand(hand(3, 9, 4, 9, 5))?.cards.map(({ value }) => value)).toEqual([9, 9]);
  expect(cards.findBestHand([])).toBeNull();
});

const track = trackOf(1e9, undefined);
const bonus = { type: 0, time: 5030, param: 8000 };

test('an effect ends at its exact time, also within a frame, and the finish time is exact to the millisecond', () => {
  const horse: HorseStatus = { distance: 1_000_000, speed: 76_000, shield: 0, effects: [bonus] };
  // The effect covers 30 of the 40 ms: 30 * 76,000 + 10 * 68,000 = 2,960,000, added to the first
  // million. Its param of 8000 leaves the speed when it ends.
  expect(advance(horse, 5000, 5040, track).ended).toEqual([bonus]);
  expect([horse.distance, horse.speed]).toEqual([3_960_000, 68_000]);
  // The remaining 680,000 take 10 ms at this speed, so the finish lies in the middle of the step
  // of 20 ms.
  const last: HorseStatus = { distance: 1e9 - 680_000, speed: 68_000, shield: 0, effects: [] };
  expect(advance(last, 0, 20, track).finishedAt).toBe(10);
});

test('a horse approaches the position on the server without jumping or running backwards', () => {
  const runner = new Runner();
  runner.start(0, 68_000);
  const steps: number[] = [];
  const run = (from: number, to: number): void => {
    for (let now = from; now < to; now += 20) {
      const before = runner.distance;
      runner.run(20, now + 20, track);
      // A step of 1 is a frame at normal speed; 0 would be a standstill and a negative value a
      // step backwards.
      steps.push((runner.distance - before) / (68_000 * 20));
    }
  };
  run(100, 2000);
  // A delayed update: 300 ms ago the horse was slower and further back.
  runner.sync(1700, { distance: 1600 * 68_000 - 9e6, speed: 50_000, shield: 0, effects: [] });
  run(2000, 4000);
  expect(Math.min(...steps)).toBeGreaterThan(0);
  expect(Math.max(...steps)).toBeLessThan(2);
  expect(Math.abs(runner.distance - runner.status.distance)).toBeLessThan(68_000 * 20);
});

test('a tongue ends at its time, even if it ended shortly before the next state of the server', () => {
  const runner = new Runner();
  runner.start(0, 68_000);
  const [tongue, whip] = [6, 1].map((type) => ({ type, time: 1990, param: 0 }));
  const reaching = trackOf(1e9, { 6: { param: [5] } as never });
  runner.sync(1000, { distance: 68e6 + 5000, speed: 68_000, shield: 0, effects: [tongue, whip] });
  runner.run(20, 1110, reaching);
  // The distance belongs to the time 1010, 100 ms before the `now` of 1110. The 5000 that the
  // tongue adds to the synced distance are not part of it.
  expect([runner.isTongueOut, runner.status.distance]).toEqual([true, 68_000 * 1010]);
  runner.sync(2000, { distance: 2 * 68e6, speed: 68_000, shield: 0, effects: [] });
  // The state at 2000 no longer lists the effects, yet both must still be reported as ended,
  // exactly once.
  expect(runner.run(20, 2110, reaching)).toEqual([tongue, whip]);
  expect(runner.isTongueOut).toBe(false);
});

test('stakes, costs and recoverable points are computed correctly', () => {
  expect([1, 2, 3, 4].map((multi) => nextMultiple(multi, 4))).toEqual([2, 3, 4, 1]);
  const cost = (multi: number, tickets: number, coins: number, price: number) =>
    ticketCost(multi, { tickets, coins, price });
  expect(cost(5, 2, 100, 20)).toEqual({
    cost: [
      { id: 414, count: 2 },
      { id: 415, count: 60 },
    ],
    isShort: false,
  });
  // Three missing tickets would cost 60 coins. 50 coins replace only two, so the cost names three
  // tickets although the player has two.
  expect(cost(5, 2, 50, 20)).toEqual({
    cost: [
      { id: 414, count: 3 },
      { id: 415, count: 40 },
    ],
    isShort: true,
  });
  const lost = { multi: 3, rate: 1, keep: 0, addScore: -80 };
  // The loss is 20 * (3 + 1) = 80. One card restores the doubled stake (40) and two restore 20
  // each.
  expect(recovery(-20, lost, 5)).toEqual({ canUseCount: 3, scoreRecover: 80, isProtected: false });
  // Only 60 of the 80 points were really lost, so the 20 absorbed ones are not restored again.
  expect(recovery(-20, { ...lost, addScore: -60 }, 5)).toMatchObject({ scoreRecover: 60, isProtected: true });
});

test('equal scores are sorted by time and then by seat, and times have two decimals', () => {
  const result = (score: number, time: number) => ({ score, time, rank: 1, horseType: 1 });
  const list = standings({
    0: [result(10, 5), result(0, 9)],
    1: [result(6, 6), result(6, 6)],
    2: [result(3, 7), result(10, 5)],
    3: [result(0, 8), result(10, 4)],
  });
  // Seats 3 and 0 both have 10 points, but seat 3 needed 12 against 14. Before the last round the
  // order was 0, 1, 2, 3.
  expect(list.map(({ playerIndex, prevRank }) => [playerIndex, prevRank])).toEqual([
    [2, 3],
    [1, 2],
    [3, 4],
    [0, 1],
  ]);
  // Hundredths are cut off, not rounded, and seconds run past 59 without becoming minutes.
  expect([5678, 999, 61_005, 100_000].map(formatTime)).toEqual(['05"67', '00"99', '61"00', '100"00']);
});
