/*
 * Tests ladders, scores and rank rewards on a server running inside the test process, and the pure
 * rules of `rules` without one. Every test starts with a new server and player from `beforeEach`,
 * and changes the stored data through steps, so that storing and undoing are tested too. The clock
 * stands still unless a test advances it, which makes days, weeks and the order of equal scores
 * predictable.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { beforeEach, expect, test } from 'vitest';
import {
  isEasyWin,
  isPaused,
  offeredPlaces,
  robotAt,
  scoreChange,
  sectionOf,
  stepsOf,
} from '../../src/modes/base/rules';
import type { Context } from '../core/Context';
import { DAY } from '../core/days';
import type { Server } from '../core/Server';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';
import { entryOf, payPlaces, placesOf, scoresOf } from '.';

/**
 * The weekday matters to the reward test, which counts the days until the next week begins. The
 * fixed offset makes it independent of the computer's time zone.
 */
const WEDNESDAY = Date.parse('2027-03-10T10:00:00+08:00');

let server: Server;
let id: string;
const step = (act: (context: Context) => void) => server.step(id, act);

beforeEach(async () => {
  server = startInProcess({ now: () => WEDNESDAY });
  ({ id } = (await TestPlayer.enter(server)).player);
});

test('the winner takes the rank of the loser, and no player holds two ranks', () => {
  step((context) => {
    const places = placesOf(context, 'top');
    const [first, tenth] = [places.holderOf(1)!, places.holderOf(10)!];
    expect([places.rankOf(id), places.holderOf(900)]).toEqual([undefined, undefined]);
    // Nobody holds rank 900, so the player simply gets it. This gives him an old rank to hand over
    // in the next line.
    places.take(id, 900);
    places.take(id, 10);
    expect([places.rankOf(id), places.rankOf(tenth), places.holderOf(900)]).toEqual([10, 900, tenth]);
    places.take(id, 500);
    expect(places.rankOf(id), 'a victory over a lower rank does not worsen the rank').toBe(10);
    // The holder of rank 1 already stands higher than 10, so nothing is swapped and the player
    // keeps his rank.
    places.take(first, 10);
    expect(places.rankOf(id)).toBe(10);
  });
  step((context) => expect(placesOf(context, 'top').rankOf(id), 'the ranks are stored').toBe(10));
  // Each ladder name has its own ranks, and opening a ladder gives the player none.
  step((context) => expect(placesOf(context, 'other').rankOf(id)).toBeUndefined());
});

test('a refused step leaves all ladders unchanged', () => {
  step((context) => void scoresOf(context, 'arena').add(id, 5));
  expect(() =>
    step((context) => {
      // Both changes happen before the error, so the step must undo scores and ranks together. The
      // score stays at 1000 + 5 and does not become 1055.
      scoresOf(context, 'arena').add(id, 50);
      placesOf(context, 'top').take(id, 1);
      throw new Error('refused');
    }),
  ).toThrow('refused');
  step((context) => {
    expect(scoresOf(context, 'arena').of(id)).toBe(1005);
    expect(placesOf(context, 'top').rankOf(id)).toBeUndefined();
  });
});

test('offered opponents have similar ranks, a name and an avatar', () => {
  step((context) => {
    const scores = scoresOf(context, 'arena');
    scores.add(id, 400);
    const rivals = scores.rivals(id, 5);
    // Six different ids prove that no rival appears twice and that the player is not his own
    // rival.
    expect(new Set([...rivals.map((one) => one.id), id]).size).toBe(6);
    for (const { score } of rivals) expect(Math.abs(score - 1400)).toBeLessThan(100);
    const { name, avatar } = entryOf(context, rivals[0].id, { score: rivals[0].score })!;
    expect([!!name, !!avatar]).toEqual([true, true]);
    expect(scores.rankOf(id)).toBeGreaterThan(0);
    scores.end();
    // After the reset, the score is back at its start, and rank 0 means that the player has none.
    expect([scores.of(id), scores.rankOf(id)]).toEqual([1000, 0]);
  });
});

test('a win against a stronger opponent brings more points, and no score falls below 0', () => {
  expect([scoreChange(1000, 1000, true), scoreChange(1000, 1400, true), scoreChange(1400, 1000, true)]).toEqual([
    10, 18, 2,
  ]);
  // The loser at 1400 loses the 18 points that the winner at 1000 gains. The score of 4 only drops
  // to 2.
  expect([scoreChange(1400, 1000, false), scoreChange(4, 1000, false)]).toEqual([-18, -2]);
});

test.each([
  [100, 0],
  [101, 1],
  [300, 2],
  [999, 2],
])('a score of %i lies in section %i', (score, section) => {
  // The limits are inclusive: 100 still lies in section 0 and 101 in section 1. Scores above the
  // last limit stay in the last section.
  expect(sectionOf(score, [100, 200, 300], 3)).toBe(section);
});

test('robots hold the ranks that no player has won; the last matching band counts', () => {
  const bands = [
    { rankMin: 1, rankMax: 100, robotId: [1, 2] },
    { rankMin: 50, rankMax: 60, robotId: [7] },
  ];
  // Rank 55 lies in both bands and gets robot 7 from the second. Rank 101 lies in none and gets
  // the fallback, 9.
  expect([1, 2, 55, 101].map((rank) => robotAt(rank, bands, 9))).toEqual([1, 2, 7, 9]);
});

test('a fight against a far weaker robot is not shown', () => {
  expect([1200, 1201].map((power) => isEasyWin(power, 1000, 2000))).toEqual([false, true]);
});

test("offered ranks lie slightly above the player's own, and a refresh offers different ones", () => {
  expect(offeredPlaces(3)).toEqual([1, 2]);
  expect(offeredPlaces(500)).toEqual([450, 460, 470, 480, 490]);
  // Each offer comes from its own group of ten ranks: a high random number moves 450 to 459, so
  // the groups never overlap.
  expect(offeredPlaces(500, () => 0.99)).toEqual([459, 469, 479, 489, 499]);
  expect(
    offeredPlaces(20, () => 0, [10, 12, 14, 16, 18]),
    'different ranks than before',
  ).toEqual([11, 13, 15, 17, 19]);
  expect(stepsOf(offeredPlaces(6), 6, 400)).toEqual([4, 5, 6, 400]);
});

const at = (text: string) => Date.parse(`${text}+08:00`);
test.each([
  ['2026-12-27T21:59:00', false],
  ['2026-12-27T22:00:00', true],
  ['2026-12-28T01:00:00', true],
  ['2026-12-28T02:00:01', false],
])('a pause from Sunday at ten for four hours: %s', (time, paused) => {
  // The pause begins on day 7, Sunday, at 22:00 and runs past midnight into Monday, so it crosses
  // the end of the week.
  expect(isPaused(at(time), [7, 22 * 3600], 4 * 3600)).toBe(paused);
});

test('ranks are rewarded by letter for each finished day, and on Mondays for the week', () => {
  const rewards = [{ id: 1, count: 5 }];
  const places = { 1: { rankMin: 1, rankMax: 10, rewards } };
  const pay = (rank: number) =>
    step((context) =>
      payPlaces(context, { ladder: 'top', called: '天梯', day: places, week: places, rankOf: () => rank }),
    );
  const titles = () =>
    server.players.get(id)!.mail.letters.flatMap(({ title }) => (title?.startsWith('天梯') ? title : []));
  // The first call only stores the day, as there is no earlier payment to count from. The second
  // finds the same day and returns.
  pay(3);
  pay(3);
  expect(titles(), 'no reward before the end of the day').toEqual([]);
  server.advance(DAY);
  pay(3);
  pay(3);
  expect(titles()).toEqual(['天梯每日奖励']);
  // Rank 11 lies outside the band, so no letter is sent, but the day is still stored. These six
  // days are therefore not paid later.
  server.advance(6 * DAY);
  pay(11);
  expect(titles(), 'low ranks get no reward at the end of the season').toHaveLength(1);
  server.advance(7 * DAY);
  pay(10);
  expect(titles().filter((title) => title === '天梯每周奖励')).toHaveLength(1);
  // One daily letter from the first day, seven from the last seven days, and one for the week.
  expect(titles()).toHaveLength(1 + 7 + 1);
});

test('with equal scores, players stand before bots, and among them who has reached the score first', async () => {
  const dataDir = mkdtempSync(join(tmpdir(), 'players-'));
  let now = WEDNESDAY;
  const start = () => startInProcess({ dataDir, now: () => now });
  server = start();
  const [early, late] = [await TestPlayer.enter(server, 'early'), await TestPlayer.enter(server, 'late')];
  const ids = [early, late].map(({ player }) => player.id);
  const add = (who: number, change: number): void => {
    // Gives each change its own time, since the time decides between players with equal scores.
    now += 1000;
    // All bots have 6 points.
    server.step(ids[who], (context) => void scoresOf(context, 'cleared', () => 6).add(ids[who], change));
  };
  const ranks = (): number[] => {
    let found: number[] = [];
    server.step(ids[0], (context) => {
      found = ids.map((one) => scoresOf(context, 'cleared', () => 6).rankOf(one));
    });
    return found;
  };
  // The later one was the first to have any points.
  add(1, -1);
  // A change of 0 enters the player with the starting 6 points. The other one has 5 and stands
  // behind all bots.
  add(0, 0);
  expect([ranks()[0], ranks()[1] > 100]).toEqual([1, true]);
  // Both now have 6 points, but the first player reached them earlier and stays ahead.
  add(1, 1);
  expect(ranks()).toEqual([1, 2]);
  server.close();
  // Uses the same directory, so the order must come from stored data and not from memory.
  server = start();
  expect(ranks(), 'after a restart of the server').toEqual([1, 2]);
  server.close();
  rmSync(dataDir, { recursive: true });
});

test('when scores move closer together, who was ahead stays ahead', async () => {
  const other = (await TestPlayer.enter(server, 'other')).player.id;
  step((context) => {
    const scores = scoresOf(context, 'eased', () => 0);
    // The lower score is entered first on purpose: by time alone, its owner would win the later
    // tie.
    scores.add(other, 804);
    scores.add(id, 805);
    // A tenth less makes 723.6 and 724.5, and both end up as 724. The order from before must
    // therefore decide.
    expect(scores.ease(0.1)).toEqual({ [other]: 724, [id]: 724 });
    expect([id, other].map((one) => scores.rankOf(one))).toEqual([1, 2]);
  });
});
