/*
 * Drives seasons and rank rewards on an in-process server whose clock is moved by hand. The first
 * test follows a cup of two phases through ever longer pauses and compares what each call reports.
 * Its calls build on one another, since the world remembers the last phase reported. The second
 * test pays two ranked players and compares their letters.
 */
import { expect, test } from 'vitest';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';
import type { WorldContext } from './Context';
import { DAY } from './days';
import { payBands, type SeasonMoment, seasonsOf } from './seasons';

test('phases begin once and in order, also after a pause of the server', async () => {
  const opening = new Date('2026-03-02T09:00+08:00').getTime();
  const server = startInProcess({ now: () => opening });
  const { player } = await TestPlayer.enter(server);
  const cup = seasonsOf('cup', [2 * DAY, DAY]);
  const begun: string[] = [];
  const within = (act: (context: WorldContext) => void) => server.stepWorld(server.worlds.get(player.world)!, act);
  const follow = (): string[] => {
    begun.length = 0;
    within((context) =>
      cup.follow(context, ({ season, phase }: SeasonMoment) => void begun.push(`${season}.${phase}`)),
    );
    // A copy, because the next call empties `begun`; otherwise both results of `[follow(),
    // follow()]` would be one and the same empty list.
    return [...begun];
  };
  expect([follow(), follow()]).toEqual([['0.0'], []]);
  server.advance(2 * DAY);
  expect(follow()).toEqual(['0.1']);
  server.advance(3 * DAY);
  expect(follow()).toEqual(['1.0', '1.1']);
  // Day 305 lies in phase 203. With two seasons of two phases kept, reporting starts at 203 - 4 +
  // 1 = 200, which gives four moments.
  server.advance(300 * DAY);
  expect(follow(), 'only the latest seasons are reported after a long pause').toHaveLength(4);
  within((context) => {
    const { start, end } = cup.now(context);
    expect([new Date(start).toISOString(), end - start]).toEqual(['2026-12-31T16:00:00.000Z', DAY]);
  });
});

test('ranks are rewarded by letter; bots get nothing', async () => {
  const server = startInProcess();
  const [a, b] = [await TestPlayer.enter(server, 'first'), await TestPlayer.enter(server, 'second')];
  // Rank 2 falls between the rows, as the first covers rank 1 alone and the second starts at 3.
  const rows = { 1: { rankMin: 1, rankMax: 1, rewards: [{ id: 1, count: 9 }] }, 2: { rankMin: 3, rewards: [] } };
  const places = [a, b].map(({ player }, i) => [player.id, i + 1] as const);
  server.stepWorld(server.worlds.get(a.player.world)!, (context) =>
    payBands(context, { rows, places: [...places, ['nobody', 1]], title: '', text: String }),
  );
  expect(a.player.mail.letters.at(-1)?.rewardData).toEqual([{ id: 1, count: 9 }]);
  expect(b.player.mail.letters).toHaveLength(a.player.mail.letters.length - 1);
});
