import { expect, test } from 'vitest';
import { Raid } from '../../src/activity/newYear/rows';
import { Step } from '../../src/activity/vortex/rows';
import { HubGame } from '../../src/modes/investGame/games';
import { MiniGame } from '../../src/modes/temple/messages';
import { builtTables } from '../../tools/build/tables';
import { peopleOf } from '../bots/people';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';

const NOON = Date.parse('2027-03-10T12:00:00+08:00');
const DAY = 86_400_000;

/**
 * Results that good players reach within a week or an event, without luck: counted from the tables, or measured with the
 * players of `bench/survive.ts`, `synthTower.ts`, `miniGames.ts` and `hub/soldiers.ts`.
 */
const hubGames: Partial<Record<HubGame, number>> = {
  [HubGame.SoldierDefense]: 25_000,
  [HubGame.Survive]: 7000,
  // The other games rank by the number of cleared chapters.
  [HubGame.RelativeNetwork]: 6,
  [HubGame.RotateKnife]: 8,
  [HubGame.HeroRoad]: 8,
  [HubGame.Exorcise]: 6,
};
const miniGames: Partial<Record<MiniGame, number>> = {
  [MiniGame.SynthTower]: 20,
  [MiniGame.BlockMaster]: 4000,
  [MiniGame.GoldenMiner]: 30_000,
  [MiniGame.FlappyMan]: 2000,
  // Boards cleared in a week.
  [MiniGame.SearchTreasure]: 28,
};

/** The weight of a heavy king, in 1/10000 jin: one of twenty is heavier. A king of normal weight has 10,000 for each jin. */
const kingOf = (jin: number): number => 14_400 * jin;

/** Events: the request for the ranking, and what a player can reach. */
const events: readonly (readonly [name: string, id: number, module: number, most: number])[] = [
  // Players without payments pass stage 4-8 in its first run.
  ['passed stages', 1401, 1, 38],
  ['opened boxes', 600, 1, 2000],
  // 120 casts a day with 3 jin each.
  ['weight of all fish', 601, 1, 5 * 120 * 30_000],
  // 340 crackers from tasks and for jade.
  ['noise against the beast', 4401, Raid.Ranking, 340 * 12],
  ['fish king of 12 jin', 3302, Step.Ranking, kingOf(12)],
  ['likes for bottles', 3303, Step.Ranking, 30],
  ['fish king of 15 jin', 3304, Step.Ranking, kingOf(15)],
  ['fish king of 18 jin', 3306, Step.Ranking, kingOf(18)],
  ['fish king of 20 jin', 3307, Step.Ranking, kingOf(20)],
];

const server = startInProcess({ tables: builtTables(), now: () => NOON });

test('the best bot of each game has a result that players can reach', () => {
  const [world] = server.worlds.values();
  const highest = Math.max(...peopleOf(server, world).map(({ level }) => level));
  const bestIn = (games: 'hubGames' | 'miniGames') =>
    Object.fromEntries(
      server.features.flatMap((feature) =>
        Object.entries(feature[games] ?? {}).map(([id, rules]) => [id, rules.scoreAt(highest)] as const),
      ),
    );
  for (const [best, known] of [
    [bestIn('hubGames'), hubGames],
    [bestIn('miniGames'), miniGames],
  ] as const) {
    expect(Object.keys(best), 'a new game also needs its limit here').toEqual(Object.keys(known));
    for (const [id, score] of Object.entries(best)) expect(score, id).toBeLessThanOrEqual(known[id as never]);
  }
});

test.each(events)('a player can overtake the best bot: %s', async (_name, id, module, most) => {
  const me = await TestPlayer.enter(server);
  server.step(me.player.id, ({ player, world }) => {
    player.level = 60;
    world.turns = { [id]: { start: NOON - 5 * DAY, end: NOON + 1 } };
  });
  me.ask('activityOperate', { id, module, index: 0, param: 0 });
  const [{ ranklist }] = [...me.pushed('activityRank'), ...me.pushed('fishKingRank')];
  const [{ score }] = ranklist as { score: number }[];
  expect(score).toBeGreaterThan(0);
  expect(score).toBeLessThanOrEqual(most);
});
