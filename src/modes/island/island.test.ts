import { expect, test } from 'vitest';
import { Container } from '../../engine';
import { IslandUtil } from './IslandUtil';
import { hastened, marchedPart } from './march';
import { cellId, cellOf, groundOf, regionAround, territoryOf, wayBetween } from './territory';

test('the id of a building contains its cell', () => {
  expect(cellId(3, 5)).toBe(196_613);
  expect(cellOf(196_613)).toMatchObject({ col: 3, row: 5 });
});

test('a march that is sped up continues from its current position', () => {
  const march = { srcBuilding: 1, toBuilding: 2, departureTime: 0, arriveTime: 10_000, useTimes: [] };
  expect(marchedPart(march, 4000)).toBe(0.4);
  const fast = hastened(march, 4000);
  expect(fast.arriveTime).toBe(7000);
  expect([4000, 5500, 7000].map((now) => marchedPart(fast, now))).toEqual([0.4, 0.7, 1]);
  expect(marchedPart({ ...march, arriveTime: 5000, useTimes: [2000, 4000] }, 4500)).toBeCloseTo(0.8);
});

test('objects are drawn from top to bottom of the map, and on one line from right to left', () => {
  const layer = new Container();
  const places = { A: [0, 100, 10], B: [50, 80, 30], C: [20, 60, 10], D: [90, 100.4, 10], E: [20.5, 60, 10] };
  const parts = Object.entries(places).map(([name, [x, y, height]]) =>
    Object.assign(layer.addChild(new Container()), { name, x, y, width: 10, height }),
  );
  IslandUtil.updateContainerChildrenRenderLayer(layer);
  const names = layer.children.map((part) => parts.find((one) => one === part)!.name);
  expect(names.join('')).toBe('CEDBA');
});

test("a march passes only through territory of the player's camp, apart from the buildings at both ends", () => {
  // Three buildings in a column, with a free cell before the last one.
  const at = (x: number, y: number, buildingId?: number) => ({ x, y, tileResType: 0, buildingId });
  const row = { type: 2, selectFrame: 1 };
  const tables = {
    IslandMapConfig: { 1: { 0: at(1, 0, 1), 1: at(1, 1, 1), 2: at(1, 2), 3: at(1, 3, 1) } },
    IslandBuildingConfig: { 1: row },
  };
  const ground = groundOf(tables as never);
  const [first, second, free, third] = [0, 1, 2, 3].map((y) => cellId(1, y));
  const way = (holders: Record<number, number>, from: number, to: number) =>
    wayBetween(
      ground,
      territoryOf(ground, (id) => ({ camp: holders[id] ?? 0, atkTime: 0 })),
      { camp: 1, from, to },
    );
  expect(way({}, first, second)).toEqual([first, second]);
  expect(way({ [second]: 1, [third]: 1 }, first, third)).toEqual([first, second, free, third]);
  expect(way({ [second]: 2, [third]: 2 }, first, third)).toEqual([]);

  expect(regionAround(free, ground.cells)).toEqual({ cells: [free], contacts: [second, third] });
  expect(regionAround(second, ground.cells).contacts.sort()).toEqual([first, third].sort());
});
