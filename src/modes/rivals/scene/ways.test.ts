/*
 * Checks the path search against the circles of the real tables. One `Ways` object serves both
 * tests, so the graph for the body radius is built once and then reused. Paths are read as `find`
 * returns them, with the target first and the start last.
 */
import { expect, test } from 'vitest';
import { rivalLands } from '../../../../content/rivals/ground';
import { tables } from '../../../../content/rivals/tables';
import { records } from '../../../core/config/rows';
import type { XY } from '../../../core/random/MathUtils';
import { RivalStage } from '../constants';
import { barriersOf, distance, isWalkable, Ways } from './ways';

const BODY = 60;
const barriers = barriersOf(tables, RivalStage.Cores);
const ways = new Ways(barriers);
const land = { ...rivalLands[0].data, moveRadius: 100, barriers };

/** The shortest distance between a path and the centre of a circle. */
const nearest = (way: XY[], center: XY): number =>
  Math.min(
    ...way.slice(1).flatMap((to, i) =>
      Array.from({ length: 101 }, (_, step) => {
        // The path is sampled at 101 points per section, so the result is never below the true
        // distance.
        const t = step / 100;
        const from = way[i];
        return distance(center, { x: from.x + (to.x - from.x) * t, y: from.y + (to.y - from.y) * t });
      }),
    ),
  );

test('paths lead around the circular obstacles between any two positions', () => {
  const places = records(tables.CrossRivalPositionConfig[1]).map(({ position }) => position);
  for (const [i, from] of places.entries()) {
    const to = places[(i + 7) % places.length];
    const way = ways.find(BODY, from, to);
    expect([way[0], way.at(-1)]).toEqual([to, from]);
    expect(way.every(({ x, y }) => isWalkable(land, x, y))).toBe(true);
    // `isWalkable` ignores the size of the body, so the gap is checked here. The 0.01 px allow for
    // rounding.
    for (const { center, radius } of barriers)
      expect(nearest(way, center)).toBeGreaterThanOrEqual(radius + BODY - 0.01);
  }
});

test('a circle is entered only to reach its centre', () => {
  const [{ center, radius }] = barriers;
  const from = { x: center.x - 900, y: center.y };
  expect(ways.find(BODY, from, { x: center.x + radius / 2, y: center.y })).toEqual([]);
  // The middle point is 64 px outside the circle: 60 for the body and 4 for the gap.
  expect(ways.find(BODY, from, center)).toEqual([center, { x: center.x - radius - BODY - 4, y: center.y }, from]);
  // From a position too close to a circle, the path first leads away from it.
  const close = { x: center.x + radius + 5, y: center.y };
  const way = ways.find(BODY, close, from);
  expect([way[0], way.at(-1)]).toEqual([from, close]);
  expect(way.at(-2)!.x).toBeCloseTo(center.x + radius + BODY + 4);
});
