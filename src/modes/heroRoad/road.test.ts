/*
 * Checks the road mode from its rules up to a whole game. The first tests use small hand-made
 * grids and things, the next ones go through every road of the content, and the last plays the
 * real panel until the boss falls. The playing session is started once before all tests, after the
 * built files have been read.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { anywhere, looksAhead, playRoad } from '../../../bench/hub/road';
import { gridOf, roads } from '../../../content/heroRoad/roads';
import { readBuiltFiles } from '../../../sandbox/testing/builtFiles';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { SeededRandom } from '../../core/random/SeededRandom';
import { WarnWin } from '../../ui/popups/warn/WarnWin';
import { tap } from '../../ui/testStage';
import { calculateGridValue, classOfPixel } from './editor/MapGenerator';
import { AStar, compressGridRow, EColorValue, gridToPixel, pixelToGrid, readGridRow } from './grid';
import { HeroRoadMapPanel } from './HeroRoadMapPanel';
import { inReach, meet, RoadThing, type Thing } from './road';

let playing: Playing;
beforeAll(async () => {
  await readBuiltFiles();
  playing = await startPlaying();
});

test('paths use only walkable cells, and grid rows can be compressed and restored', () => {
  const grid = [
    [0, 2, 0],
    [0, 2, 0],
    [0, 0, 0],
  ];
  const search = new AStar(grid);
  // The middle column is open only in the bottom row, so the way is two down, two right and two
  // up, 6 cells without the start.
  expect(search.getPathByNode({ x: 0, y: 0 }, { x: 2, y: 0 })).toHaveLength(6);
  // The start itself is not tested for walkability, so a way from a blocked cell to itself is
  // empty rather than null.
  expect(search.getPathByNode({ x: 1, y: 1 }, { x: 1, y: 1 })).toEqual([]);
  expect(search.getPathByNode({ x: 0, y: 0 }, { x: 1, y: 0 })).toBeNull();
  // The text in between is "2x0 1x2 2x1".
  expect(readGridRow(compressGridRow([0, 0, 2, 1, 1]))).toEqual([0, 0, 2, 1, 1]);
});

test('a drawn cell gets the class of most of its pixels', () => {
  const colors = [
    [255, 255, 255],
    [0, 0, 0],
    [135, 96, 193],
  ] as never;
  // The first pixel differs from white by 3 × 5 = 15, within the tolerance of 60. The second is
  // 489 from white, 276 from black and 212 from the third colour, so it has no class.
  expect([classOfPixel([250, 250, 250], 0, colors), classOfPixel([128, 128, 20], 0, colors)]).toEqual([0, undefined]);
  // 400 entries are one cell of 20 × 20 pixels, split into two equal halves. On a tie the lower
  // class wins: 1 against 0 gives 0, and 1 against 2 gives 1.
  const half = (first: number, second: number) => Array.from({ length: 400 }, (_, i) => (i < 200 ? first : second));
  expect([half(1, 0), half(2, 2), half(1, 2)].map((mask) => calculateGridValue(20, 0, 0, mask))).toEqual([0, 2, 1]);
});

test('an equally strong enemy is defeated, a stronger one kills the hero, and enemies have priority over items', () => {
  // Everything lies 10 px from the origin, well within the reach of 40, so only the type decides
  // what is met.
  const thing = (type: RoadThing, hp: number, more = {}): Thing => ({ type, hp, x: 10, y: 0, ...more });
  const [enemy, box, boots] = [
    thing(RoadThing.Enemy, 20),
    thing(RoadThing.Box, 5),
    thing(RoadThing.Equip, 0, { times: 1.5 }),
  ];
  // Equal strength adds up to 20 + 20 = 40, while 19 against 20 gives 0. The box adds 5, and the
  // boots give 21 × 1.5 = 31.5, rounded down to 31.
  expect([meet(20, enemy), meet(19, enemy), meet(20, box), meet(21, boots)]).toEqual([40, 0, 25, 31]);
  // A single enemy is returned ahead of the box, but equipment is returned together, even the same
  // object listed twice.
  expect([inReach([box, enemy], { x: 0, y: 0 }), inReach([box, boots, boots], { x: 0, y: 0 })]).toEqual([
    [enemy],
    [boots, boots],
  ]);
});

test('no path leads around the enemy or item on an island', () => {
  for (const [i, road] of roads.entries()) {
    const { islands, things } = road;
    // Follows the from links back towards island 0 and tells whether the gate island is on that
    // way.
    const behind = (island: number, gate: number): boolean =>
      island === gate || (island > 0 && behind(islands[island].from, gate));
    for (const thing of things) {
      const gate = islands.findIndex(({ x, y }) => x === thing.x && y === thing.y);
      // Cells whose middle is within reach of the thing become obstacles, as if the hero had to
      // stop there.
      const grid = gridOf(road).map((row, y) =>
        row.map((value, x) => (inReach([thing], gridToPixel(x, y)).length ? EColorValue.Obstacle : value)),
      );
      const search = new AStar(grid);
      // Collects the islands beyond the gate that can still be reached from the first one; there
      // must be none.
      const passed = islands.filter(
        (island, n) =>
          n !== gate && behind(n, gate) && search.getPathByNode(pixelToGrid(islands[0]), pixelToGrid(island)),
      );
      // The road and gate numbers are part of the comparison so that a failure names the place.
      expect([i, gate, passed]).toEqual([i, gate, []]);
    }
  }
});

test('every road can be won and all its items reached, and later roads require planning', () => {
  // The fixed seed makes the 40 random games of each road repeatable.
  const luck = new SeededRandom(3);
  for (const [i, road] of roads.entries()) {
    const search = new AStar(gridOf(road));
    // A missing way counts as 0 and fails, and so does a thing in the starting cell, whose way is
    // empty.
    for (const thing of road.things)
      expect([i, search.getPathByNode(pixelToGrid(road.islands[0]), pixelToGrid(thing))?.length ?? 0]).not.toEqual([
        i,
        0,
      ]);
    expect([i, playRoad(road, looksAhead, Math.random)]).toEqual([i, true]);
    const wins = Array.from({ length: 40 }, () => playRoad(road, anywhere, () => luck.nextVal())).filter(
      Boolean,
    ).length;
    // Undirected play must win more than half of the 40 games on the first road, but at most 3
    // from the third road on. The second has no limit.
    if (i === 0) expect(wins).toBeGreaterThan(20);
    if (i >= 2) expect(wins).toBeLessThan(4);
  }
});

test('the hero walks, collects, fights, and wins by defeating the boss', async () => {
  // The replaced call sends nothing and only records the result for the check at the end.
  const end = vi.spyOn(GameModules.InvestGameModel, 'sendGameEnd').mockImplementation(() => {});
  const view = GameModules.ViewManager.open(HeroRoadMapPanel, 1) as HeroRoadMapPanel;
  await playing.pass(0.5, 30);
  // HP this high keeps the fights from ending the walk early.
  view.role.hp = 1_000_000;
  // biome-ignore lint/complexity/useLiteralKeys: private
  const things = () => view['things'];
  // A tap on the hero himself does not interrupt his walk.
  // biome-ignore lint/complexity/useLiteralKeys: private
  view['walkTo'](things()[0]);
  await playing.pass(0.1, 30);
  const { x, y } = view.role;
  // biome-ignore lint/complexity/useLiteralKeys: private
  view['walkTo']({ x, y });
  await playing.pass(0.1, 30);
  // The position was taken in mid-walk, so standing still there would mean that the tap had
  // stopped him.
  expect([view.role.x, view.role.y]).not.toEqual([x, y]);
  // Each target gets up to 40 steps, then the walk is aimed again at whatever is first in the
  // list.
  while (things().length) {
    // biome-ignore lint/complexity/useLiteralKeys: private
    view['walkTo'](things()[0]);
    for (let i = 0; things().length && i < 40; i++) await playing.pass(0.1, 30);
  }
  // The boss has fallen, so the return button can no longer turn the victory into a defeat.
  tap(view.returnBtn);
  await playing.pass(0.1, 30);
  expect(GameModules.ViewManager.isShow(WarnWin)).toBe(false);
  await playing.pass(2, 30);
  // Comparing the whole list also proves that the end is reported exactly once.
  expect(end.mock.calls.map(([game, chapter, score]) => [game, chapter, score])).toEqual([[6, 1, 1]]);
  view.CloseSelf();
});
