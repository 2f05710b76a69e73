/*
 * Checks the rules of the mode on plain values, without opening a view: rounds and their times,
 * the bracket, odds and payouts, news, result marks and the order of the rankings. Season and base
 * rows are partial objects cast to their table types, so a rule that starts to read another field
 * gets undefined here until the row is extended.
 */
import { expect, test } from 'vitest';
import { headsOf } from './bracket';
import { outlook } from './guess/stakes';
import { oddsOf, withShares } from './odds';
import { rankingAfter } from './rewards/TopArenaRankMainWin';
import { courseOf, newsOf, placeByWins, roundOfSize, roundsOf, sizeOfRound } from './rounds';
import type { ArenaBase, MatchRow } from './tables';
import { dateOf, stateOf } from './tabs';

test('the number of rounds is sufficient to reduce the players to one', () => {
  const sizes = (mode: number) => [0, 1, 2].slice(0, roundsOf(mode)).map((round) => sizeOfRound(mode, round));
  expect([512, 64, 8, 0].map(sizes)).toEqual([[512, 64, 8], [64, 8], [8], []]);
  // In a season of 64, the round of 512 does not exist and 100 is not a known size, so both give
  // −1.
  expect([512, 64, 8, 100].map((size) => roundOfSize(64, size))).toEqual([-1, 0, 1, -1]);
  expect([sizeOfRound(512, -1), sizeOfRound(0, 0)]).toEqual([-1, -1]);
  // A season of 512 has nine fights: 9 wins give 2^0 = 1, 6 wins 2^3 = 8 and none 2^9 = 512.
  expect([9, 6, 0, -1].map((wins) => placeByWins(512, wins))).toEqual([1, 8, 512, -1]);
});

test('rounds follow each other without a gap, each with three fights on its own day', () => {
  // The fixed offset makes the parsed times independent of the time zone of the machine.
  const at = (text: string) => Date.parse(`${text}+08:00`);
  const match = {
    matchMode: 64,
    startTime: at('2026-03-09T00:00'),
    promotionStartTime: at('2026-03-13T00:00'),
    endTime: at('2026-03-15T23:00'),
  } as MatchRow;
  // In seconds since midnight these are 10:00 for the bets and 19:00, 20:00 and 21:00 for the
  // fights. As guessTime is set, courseOf does not need attrsLockTime, which the match leaves out.
  const base = { guessTime: 36_000, roundFightTime: [68_400, 72_000, 75_600], battleLastTime: 300 } as ArenaBase;
  const course = courseOf(match, base);
  // After the audition (1), each of the two rounds has preparation, betting and three pairs of
  // waiting and fighting. The show (6) and the closed stage (0) end the course.
  expect(course.map(({ stage }) => stage).join('')).toBe(`1${'23454545'.repeat(2)}60`);
  const times = course.map((moment) => moment.at);
  // The copy matters: sort works in place and would otherwise reorder the array under test.
  expect(times).toEqual([...times].sort((a, b) => a - b));
  // One audition moment and eight moments per round put the second round at index 9 and the show
  // at 17. Each starts at 21:00, when the last fight before it is decided.
  expect(course[9]).toEqual({ at: at('2026-03-13T21:00'), stage: 2, round: 1, step: 0 });
  expect(course[17]).toEqual({ at: at('2026-03-14T21:00'), stage: 6, round: 1, step: 3 });
  expect([dateOf(match.promotionStartTime), dateOf(match.endTime)]).toEqual(['3.13', '3.15']);
});

const player = (dbid: string) => ({ dbid });
/**
 * A falsy id gets no entry in playerMap, but the index remains the seat number, so later players
 * keep their seats.
 */
const room = (step: number, winCount: Record<string, number>, ids = ['a', 'b', 'c', 'd', 'e', 'f', 'g', 'h']) => ({
  roomId: 0,
  step,
  winCount,
  playBacks: {},
  playerMap: Object.fromEntries(ids.flatMap((id, i) => (id ? [[i, player(id)]] : []))),
});

test('the bracket shows winners, eliminated players and open fights', () => {
  const statusOf = (id: string, maps: ReturnType<typeof headsOf>) =>
    Object.values(maps).flatMap((heads) =>
      heads.filter(({ playerInfo }) => playerInfo?.dbid === id).map(({ headStatus }) => headStatus),
    );
  // After two steps a has beaten b and c, while e has beaten f and h. Only the final between a and
  // e is open.
  const wins = { a: 2, c: 1, e: 2, h: 1 };
  const maps = headsOf(room(2, wins), 1);
  expect(Object.values(maps).map((heads) => heads.map(({ playerInfo }) => playerInfo?.dbid).join(''))).toEqual([
    'abcdefgh',
    'aceh',
    'ae',
  ]);
  // The statuses run from the first fight onwards: c won once and then lost, b lost at once.
  expect(statusOf('a', maps)).toEqual([2, 2, 1]);
  expect(statusOf('c', maps)).toEqual([4, 3]);
  expect(statusOf('b', maps)).toEqual([3]);
  // An empty seat is shown as open as soon as the fight begins.
  const empty = (step: number) => headsOf(room(step, {}, ['a', '', '', '', 'e', 'f', 'g', 'h']), 0);
  expect(empty(0)[1][1]).toMatchObject({ playerInfo: null, headStatus: 1, index: 1 });
  // The head in the final is still 0 during step 0 and becomes 1 with step 1.
  expect([empty(0)[2][1].headStatus, empty(1)[2][1].headStatus]).toEqual([0, 1]);
});

test('lower total bets on a player mean higher odds, within limits', () => {
  const base = { guessCut: 0, minGuessOdds: 11_000, maxGuessOdds: 200_000 };
  // The limits are in 1/10000, so odds stay between 1.1 and 20. A share of 1 is raised to 1.1,
  // 0.0001 is capped at 20, and 3.6789 is cut to 3.67, not rounded. A share of 0 gives 0 instead
  // of a division by zero.
  expect([0, 1 / 3.6789, 1, 0.0001].map((share) => oddsOf(share, base))).toEqual([0, 3.67, 1.1, 20]);
  // Without bets the shares must be 0 and not the NaN of 0 / 0.
  expect(withShares({ roomGuess: { a: 0, b: 0 } })).toMatchObject({ roomMaxSupport: 0, supportMap: { a: 0, b: 0 } });
  expect(withShares({ roomGuess: { a: 30, b: 10 } }).supportMap).toEqual({ a: 0.75, b: 0.25 });
});

// Each case gives the state seen before, the current one and the expected news. Elimination is
// told just once: with selfRound 0, round 1 equals selfRound + 1 and gives false, but round 2
// gives undefined. toBe keeps these two apart.
test.each<[string, Parameters<typeof newsOf>, boolean | undefined]>([
  ['not shown at the first visit', [undefined, { round: 0, stage: 2, selfRound: 0 }], undefined],
  [
    'the player has qualified',
    [
      { round: 0, stage: 1, selfRound: -1 },
      { round: 0, stage: 2, selfRound: 0 },
    ],
    true,
  ],
  [
    'the player has not qualified',
    [
      { round: 0, stage: 1, selfRound: -1 },
      { round: 0, stage: 2, selfRound: -1 },
    ],
    false,
  ],
  [
    'the player was eliminated',
    [
      { round: 0, stage: 5, selfRound: 0 },
      { round: 1, stage: 2, selfRound: 0 },
    ],
    false,
  ],
  [
    'not shown to players who were eliminated earlier',
    [
      { round: 1, stage: 5, selfRound: 0 },
      { round: 2, stage: 2, selfRound: 0 },
    ],
    undefined,
  ],
  [
    'not shown without a new round',
    [
      { round: 0, stage: 2, selfRound: 0 },
      { round: 0, stage: 3, selfRound: 0 },
    ],
    undefined,
  ],
])('the news about a round: %s', (_what, seen, told) => expect(newsOf(...seen)).toBe(told));

test("a finished round shows the player's result", () => {
  // Round 2 is the current one. Finished rounds that the player survived give 1, and the one where
  // the player dropped out gives 2. Having reached −1 means never qualified, so no round is
  // marked.
  const marks = (reached: number) => [0, 1, 2].map((round) => stateOf(round, 2, reached));
  expect([marks(2), marks(1), marks(0), marks(-1)]).toEqual([
    [1, 1, 0],
    [1, 2, 0],
    [2, 0, 0],
    [0, 0, 0],
  ]);
});

test('the expected payout includes all bets of the player on the same candidate', () => {
  const base = {
    guessCut: 1000,
    minGuessOdds: 10_000,
    maxGuessOdds: 200_000,
    guessExchange: 2,
    guessFailReturn: 2000,
    passGuessFailReturn: 5000,
  } as ArenaBase;
  const player = { mySupport: 300, supportCount: 1000, roomMaxSupport: 4000 };
  // The 300 chips already bet and the 200 new ones make 500. The refund after a loss matches 500 ·
  // 0.2 · 2 = 200, and the pass adds half of that.
  expect(outlook(player, 200, base)).toEqual({ total: 500, won: 2700, lost: 200, withPass: 300 });
  // There are no bets by anyone.
  const nobody = { mySupport: 0, supportCount: 0, roomMaxSupport: 0 };
  // Empty pools must give zeros and not NaN.
  expect(outlook(nobody, 0, base)).toEqual({ total: 0, won: 0, lost: 0, withPass: 0 });
});

test('the rankings can be browsed in a circle', () => {
  // Going back from 1 leads to 3 and forward from 3 to 1; zero steps keep the ranking.
  expect([1, 2, 3].map((type) => [-1, 1, 0].map((steps) => rankingAfter(type, steps)))).toEqual([
    [3, 2, 1],
    [1, 3, 2],
    [2, 1, 3],
  ]);
});
