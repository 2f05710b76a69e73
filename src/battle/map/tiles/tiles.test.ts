/*
 * Checks that the hexagon and diamond helpers agree with each other, over the same 20 cells with
 * negative, zero, even and odd indices. Each test goes from a cell to its neighbours, turns both
 * into points, and converts a point near their border back to a cell. A wrong sign or shift in one
 * conversion shows up as a disagreement with another.
 */
import { expect, test } from 'vitest';
import { CoordinateUtil, OddqDirection } from './CoordinateUtil';
import { Hexagon } from './Hexagon';
import { IsoCoordinateUtil, StaggeredCoordinate } from './IsoCoordinateUtil';

const OUTER = 90;
/**
 * Distance from the centre to an edge, about 77.94, so neighbouring centres lie about 155.88
 * apart.
 */
const INNER = (OUTER * Math.sqrt(3)) / 2;
const some = [-3, -2, 0, 1, 4].flatMap((col) => [-2, 0, 1, 5].map((row) => ({ col, row })));
const far = (a: { x: number; y: number }, b: { x: number; y: number }) => Math.hypot(a.x - b.x, a.y - b.y);

test('conversions between hexagons, points and neighbours agree', () => {
  for (const cell of some) {
    const centre = CoordinateUtil.oddqToPoint(cell, OUTER, INNER);
    const hexagon = new Hexagon(centre.x, centre.y, OUTER);
    for (let direction = OddqDirection.LeftUp; direction <= OddqDirection.RightDown; direction++) {
      const near = CoordinateUtil.getOddqNeighbor(cell, direction);
      const point = CoordinateUtil.oddqToPoint(near, OUTER, INNER);
      expect(far(hexagon.getNeighbourPoint(direction), point)).toBeLessThan(1e-6);
      expect(far(centre, point)).toBeCloseTo(2 * INNER);
      const cube = CoordinateUtil.cubeNeighbor(CoordinateUtil.oddqToCube(cell), direction);
      expect(CoordinateUtil.cubeToOddq(cube)).toEqual(near);
      // A point just inside the shared edge.
      const beside = { x: centre.x + (point.x - centre.x) * 0.49, y: centre.y + (point.y - centre.y) * 0.49 };
      // 0.49 of the way is about 76.4 from the centre, less than INNER, so the point still belongs
      // to the starting cell.
      const found = CoordinateUtil.pointToOddq(beside.x, beside.y, OUTER, INNER);
      expect(CoordinateUtil.oddqDistance(found, cell)).toBe(0);
    }
    const range = CoordinateUtil.oddqRange(cell, 2);
    // One centre, 6 cells at distance 1 and 12 at distance 2 make 19; a repeated cell would make
    // the set smaller.
    expect(new Set(range.map((c) => c.toText())).size).toBe(19);
    expect(Math.max(...range.map((c) => CoordinateUtil.oddqDistance(cell, c)))).toBe(2);
  }
});

test('conversions between diamonds, points and building areas agree', () => {
  const SIZE = 40;
  for (const { col, row } of some) {
    const tile = new StaggeredCoordinate(col, row);
    const centre = IsoCoordinateUtil.staToPoint(tile, SIZE);
    for (const [i, near] of IsoCoordinateUtil.getNeighbors(tile, true).entries()) {
      const point = IsoCoordinateUtil.staToPoint(near, SIZE);
      const [dx, dy] = [Math.abs(point.x - centre.x) / SIZE, Math.abs(point.y - centre.y) / SIZE];
      // The order of the list matters: four neighbours at (40, 20) px, two at (0, 40), then the
      // rest at (80, 0).
      expect([dx, dy]).toEqual(i < 4 ? [1, 0.5] : i < 6 ? [0, 1] : [2, 0]);
      expect(IsoCoordinateUtil.getManhattanDistance(tile, near)).toBe(i < 4 ? 1 : 2);
      const beside = { x: centre.x + (point.x - centre.x) * 0.49, y: centre.y + (point.y - centre.y) * 0.49 };
      const found = IsoCoordinateUtil.pointToSta(beside, SIZE);
      expect(IsoCoordinateUtil.getManhattanDistance(found, tile)).toBe(0);
    }
    const [plain, mirrored] = [1, -1].map((direction) => IsoCoordinateUtil.getRectWithDir(tile, 3, 2, direction));
    expect(plain).toHaveLength(6);
    const [a, b] = [plain, mirrored].map((tiles) => IsoCoordinateUtil.getRectCenterPoint(tiles, SIZE));
    expect([a.x - centre.x, a.y]).toEqual([centre.x - b.x, b.y]);
    // A step of (40, 20) and half a step of (-40, 20) add up to this offset of (20, 30).
    expect(a).toEqual({ x: centre.x + SIZE / 2, y: centre.y + 0.75 * SIZE });
  }
});
