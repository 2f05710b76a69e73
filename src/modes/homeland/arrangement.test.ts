/*
 * Tests the placing of homeland buildings on the real island and tables, along with the layout
 * rules and the drawing order. Small hand-made cases check gaps, refused layouts and sorting. The
 * long property test sends random steps through an Arrangement while a map in the test records
 * what should be standing, then compares the two. Ground is shared by the test and the
 * Arrangement, so a spot is judged by the tiles that are covered at that moment.
 */
import fc from 'fast-check';
import { expect, test } from 'vitest';
import { designs } from '../../../content/homeland/buildings';
import { island, tileIn } from '../../../content/homeland/island';
import { tables } from '../../../content/homeland/tables';
import { StaggeredCoordinate } from '../../battle/map/tiles/IsoCoordinateUtil';
import type { Tables } from '../../core/config/rows';
import { type DisplayObject, Group } from '../../engine';
import { Arrangement } from './arrangement';
import { footprint, Ground, type HomelandBuildingPos } from './ground';
import { BuildingType } from './HomelandConst';
import { mergeWalkers } from './map/depth';
import { fitLayout, type HomelandLayout, isLayoutAllowed } from './rules';

const config = tables as unknown as Tables;
/**
 * The area level given both to fitLayout and to ground.fits, so the two judge by the same unlocked
 * tiles.
 */
const AREAS = 10;
const ids = designs.filter(({ type }) => type === BuildingType.NORMAL).map(({ id }) => id);
const rowOf = (id: number) => config.HomelandBuildingConfig![id]!;
/**
 * Spots may overlap or be unsuitable. No filter is needed, because fitLayout or a fits check
 * decides before one is used.
 */
const spot = fc.record({
  x: fc.integer({ min: 15, max: 34 }),
  y: fc.integer({ min: 55, max: 120 }),
  dir: fc.constantFrom(1, -1),
});

test('maps may have gaps, and tiles that only a part of a building can cover', () => {
  // The first number is the tile's buildable flag. Column 0 and the tile at column 1, row 0 are
  // null, which gives the test a missing column and a missing tile.
  const tile = (buildable: number) => [buildable, 0, 1, 0];
  const gridData = [null, [null, tile(1), tile(2)]] as unknown as number[][][];
  const ground = new Ground({ gridData, col: 3, row: 3, tileTotalCount: 2 });
  const [free, edge, gap] = [1, 2, 0].map((row) => new StaggeredCoordinate(1, row));
  expect([ground.fits([free, edge], [1], 0), ground.fits([gap], [1], 0), ground.at({ col: 0, row: 0 })]).toEqual([
    ...[true, false, undefined],
  ]);
  ground.cover([free, edge]);
  expect([ground.load, ground.fits([edge], [1], 0)]).toEqual([5000, false]);
  // Freeing has to give the edge tile its 2 back; a plain 1 would let a building stand on it
  // alone.
  ground.free([free, edge]);
  expect([ground.load, ground.at(edge)]).toEqual([0, tile(2)]);
});

const step = fc.record({
  deed: fc.constantFrom('move', 'cancel', 'bring', 'takeAway'),
  which: fc.nat(1000),
  pos: spot,
});
/**
 * Groups positions by building id, since several copies of one decoration share a key.
 */
const layoutOf = (standing: Iterable<{ id: number; pos: HomelandBuildingPos }>): HomelandLayout => {
  const layout: HomelandLayout = {};
  for (const { id, pos } of standing) layout[id] = [...(layout[id] ?? []), pos];
  return layout;
};

test('undoing a rearrangement restores the exact layout, and the server accepts every intermediate one', () => {
  const wanted = fc.array(fc.tuple(fc.constantFrom(...ids), spot), { minLength: 5, maxLength: 60 });
  fc.assert(
    fc.property(wanted, fc.array(step, { maxLength: 40 }), (placed, steps) => {
      // Whatever does not fit is dropped here, so the run starts from a valid layout.
      const { layout } = fitLayout(config, island, AREAS, layoutOf(placed.map(([id, pos]) => ({ id, pos }))));
      const ground = new Ground(island);
      const arrangement = new Arrangement(ground);
      const standing = new Map<number, { id: number; pos: HomelandBuildingPos }>();
      let last = 0;
      const add = (id: number, pos: HomelandBuildingPos) => {
        standing.set(++last, { id, pos });
        arrangement.add(last, rowOf(id), pos);
      };
      for (const [id, places] of Object.entries(layout)) for (const pos of places) add(Number(id), pos);
      for (const [id, { x, y }] of Object.entries(island.spBuildings)) add(Number(id), { x, y, dir: 1 });
      // A deep copy, so that later changes to the tiles cannot alter the expected grid.
      const before = structuredClone(ground.grid);
      const { used } = ground;

      for (const { deed, which, pos } of steps) {
        const uids = [...standing.keys()];
        // Maps the random number to a building that exists now: 7 with 3 standing gives index 1.
        const uid = uids[which % uids.length];
        const fits = (id: number) => ground.fits(footprint(rowOf(id), pos), rowOf(id).placeType, AREAS);
        if (deed === 'bring') {
          const id = ids[which % ids.length];
          if (!fits(id)) continue;
          standing.set(++last, { id, pos });
          arrangement.bring(last, rowOf(id), pos);
          arrangement.put(last, pos);
          continue;
        }
        const one = standing.get(uid)!;
        if (deed === 'takeAway') {
          if (rowOf(one.id).type !== BuildingType.NORMAL) continue;
          arrangement.takeAway(uid);
          standing.delete(uid);
          continue;
        }
        // Lifting comes before the fits check. Otherwise the building's own tiles would block a
        // move that overlaps its old place. A cancelled or unsuitable move puts it back where it
        // was.
        arrangement.lift(uid);
        if (deed === 'move' && fits(one.id)) one.pos = pos;
        arrangement.put(uid, one.pos);
      }
      expect(fitLayout(config, island, AREAS, layoutOf(standing.values())).dropped).toBe(0);

      // Undo has already put moved buildings back, but removed ones are only returned. They are
      // added here under new uids before the grids are compared.
      for (const { id, pos } of arrangement.undo().back) arrangement.add(++last, rowOf(id), pos);
      expect(ground.grid).toEqual(before);
      expect(ground.used).toBe(used);
      expect(arrangement.changes.size).toBe(0);
    }),
    { numRuns: 30 },
  );
});

test('an imported layout is reduced to the allowed parts', () => {
  // Level 0 means owned without stars. 171002 has no entry and is therefore refused below.
  const buildingLv = { 171001: 0 };
  const place = island.spBuildings[170_011];
  const free = { ...tileIn([0, 0], 4, 8), dir: 1 };
  const allowed = (layout: unknown) => isLayoutAllowed(config, island, { areaLv: 1, buildingLv }, layout);
  expect(allowed({ 171001: [free] })).toBe(true);
  // Among these are an occupied place, two copies on one spot, an unknown direction, a position
  // off the map and a key that plain objects inherit.
  const wrong: unknown[] = [
    { 171001: [{ ...place, dir: 1 }] },
    { 171001: [free, free] },
    { 171001: [{ ...free, dir: 2 }] },
    { 171001: [{ x: 1e9, y: -1, dir: 1 }] },
    { 171001: 'everywhere' },
    { 171002: [free] },
    { 170000: [free] },
    { constructor: [free] },
    // The next area is still locked.
    { 171001: [{ x: 33, y: 95, dir: 1 }] },
  ];
  expect(wrong.map(allowed)).toEqual(wrong.map(() => false));
  expect(allowed(null)).toBe(true);
});

// Rows go by ascending y, and on equal y the larger x comes first: at y 200 the order is w1 (50),
// b2 (10), w2 (5).
test('characters and buildings are drawn from back to front', () => {
  const layer = new Group();
  const put = (name: string, x: number, y: number) => layer.addChild(Object.assign(new Group(), { name, x, y }));
  const isBuilding = ({ name }: DisplayObject) => name.startsWith('b');
  put('b1', 0, 100);
  put('w1', 50, 200);
  put('w2', 5, 200);
  put('b2', 10, 200);
  put('w3', 0, 150);
  put('b3', 0, 300);
  mergeWalkers(layer, isBuilding);
  expect(layer.children.map(({ name }) => name)).toEqual(['b1', 'w3', 'w1', 'b2', 'w2', 'b3']);
});
