/*
 * Two test clients join one server with real feature code and small tables, and the test checks
 * which pushes about Ben reach Ann. The steps build on each other: Ben must be in Ann's `seen`
 * list before his second login can show up as a flight, and he must still be there for his
 * departure to be noticed.
 */
import { expect, test } from 'vitest';
import { tables } from '../../content/main/tables';
import { Server } from '../core/Server';
import { features } from '../features';
import { TestPlayer } from '../testing/TestPlayer';

const MAP = 1001;

test('players on the same map see each other enter, walk, send emoji and leave', async () => {
  const server = new Server({
    features,
    tables: { ...tables, EmojiConfig: { 1: {} }, BoxConfig: { 1: { equipQualityWeight: [1] } } },
    // With 0.5, bots neither stroll (0.08) nor show an emoji (0.015) on a tick.
    random: () => 0.5,
  });
  const [ann, ben] = [await TestPlayer.enter(server, 'ann001'), await TestPlayer.enter(server, 'ben001')];
  const { id: benId } = ben.player;
  // Moves carry the id at the top level, arrivals inside `mapPlayer`. Pushes about bots are
  // dropped.
  const news = (name: Parameters<TestPlayer['pushed']>[0]) =>
    (ann.pushed(name) as { id?: string; mapPlayer?: { id: string } }[]).filter(
      ({ id, mapPlayer }) => (id ?? mapPlayer?.id) === benId,
    );
  ann.ask('enterMap', { mapId: MAP });
  ben.ask('enterMap', { mapId: MAP });
  // Ann entered first, so she learns of Ben only when a tick compares her neighbours.
  server.game.tick();
  expect(news('mapPlayerEnters')).toHaveLength(1);

  ben.ask('mapMove', { mapId: MAP, x: 500, y: 600, type: 1 });
  const way = { pos: { x: 1, y: 2 }, dest: { x: 96, y: 32 }, nodes: [{ x: 96, y: 32 }] };
  ben.ask('mapRoadPath', { mapId: MAP, ...way });
  // The id sent here is Ann's, but the push carries the sender's own.
  ben.ask('mapEmoji', { mapId: MAP, id: ann.player.id, index: 1 });
  expect(news('mapPlayerMoves')).toEqual([{ mapId: MAP, id: ben.player.id, x: 500, y: 600, type: 1 }]);
  expect(news('mapPlayerRoadPath')).toEqual([{ mapId: MAP, id: ben.player.id, ...way }]);
  expect(news('mapPlayerEmoji')).toHaveLength(1);
  expect(() => ben.ask('mapMove', { mapId: MAP, x: 'here', y: 1 })).toThrow('参数错误');
  // The refusal comes before `player.map` is replaced, so Ben stays on `MAP`.
  expect(() => ben.ask('enterMap', { mapId: 7 })).toThrow('没有这张地图');

  server.step(ben.player.id, ({ player }) => Object.assign(player.items, { 4: 1 }));
  ben.ask('openBox', { count: 1 });
  expect(news('otherOpenBox')).toMatchObject([{ id: ben.player.id, index: -1 }]);

  // A second device replaces the first one.
  const again = await TestPlayer.enter(server, 'ben001');
  again.ask('enterMap', { mapId: MAP });
  const { x, y } = again.player.map;
  expect(news('mapPlayerFlies')).toMatchObject([{ x, y }]);

  again.leave();
  server.game.tick();
  expect(news('mapPlayerLeaves')).toHaveLength(1);
});
