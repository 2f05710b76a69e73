/*
 * Checks the board model by itself, then the editor through simulated touches and keys. The model
 * tests share one board of four points, and the last of them changes it, so their order matters.
 * The editor test is a single session in which each step builds on the mode, points and zoom left
 * by the previous one.
 */
import { describe, expect, test } from 'vitest';
import { layoutOf } from '../../../../content/boards/layouts';
import { GameModules } from '../../../core/modules/GameModules';
import { frame, KeyEvent } from '../../../engine';
import * as features from '../../../features';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { startUi, tap } from '../../../ui/testStage';
import {
  COLUMN,
  LEFT,
  nearestCorner,
  overlap,
  type Place,
  PointType,
  placeOfKey,
  ROW,
  TacticalMap,
  TOP,
} from './TacticalMap';
import { ValhallaEditorTactical } from './ValhallaEditorTactical';

/** A corner by column and row, as in the board tables. */
const at = (x: number, y: number): Place => ({
  x: Math.round(LEFT + x * COLUMN),
  y: Math.round(TOP + (y - 1) * ROW),
});

describe('a board', () => {
  const map = new TacticalMap();
  // A path of four corners: start, two empty points, skill. They get the ids 1 to 4 in the order
  // of the toggles.
  const [start, first, second, skill] = [at(4, 12), at(5, 11), at(5, 9), at(4, 8)];
  map.toggle(start, PointType.Start);
  map.toggle(first, PointType.Empty);
  map.toggle(second, PointType.Empty);
  map.toggle(skill, PointType.Skill);
  map.connect(start, first);
  map.connect(first, second);
  // Given from the far end on purpose or not, the direction makes no difference to the rows.
  map.connect(skill, second);
  const rowOf = (id: number, from = map) => from.rows().find((row) => row.id === id);

  test('lists the neighbours in each direction, with and without empty points', () => {
    // Direction 1 is up and to the right. Without empty points the path runs on through 2 and 3 to
    // the skill point 4.
    expect(rowOf(1)).toEqual({
      ...{ id: 1, x: 4, y: 12, type: 1, name: '开始' },
      connectedPoints: { '[1]': [2] },
      connectedPointsIgnoreEmpty: { '[1]': [4] },
    });
    expect(rowOf(2)).toEqual({ id: 2, x: 5, y: 11, type: 99, name: '空', connectedPoints: { '[4]': [1], '[0]': [3] } });
  });

  test('can be restored from its exported tables', () => {
    const shapes = Object.fromEntries(
      map.rows().map(({ id, x, y, type, connectedPoints }) => {
        // Takes the digit out of the brackets: `[1]` becomes `1`.
        const shapeC = Object.entries(connectedPoints).map(([direction, ids]) => [direction[1], ids]);
        return [id, { id, x, y, type, shapeC: Object.fromEntries(shapeC) }];
      }),
    );
    const copy = new TacticalMap();
    expect(copy.load({ 1: shapes })).toBe(true);
    expect(copy.rows()).toEqual(map.rows());
    expect(copy.nextPointId).toBe(5);
    // None of these has a table under key 1, and the rejected loads leave the four points in
    // place.
    for (const nothing of [null, [], { 2: shapes }]) expect(copy.load(nothing)).toBe(false);
    expect(copy.rows()).toHaveLength(4);
  });

  test('from the game tables has its points on selectable corners', () => {
    const own = new TacticalMap();
    own.load({ 1: Object.fromEntries(layoutOf(5).map((row) => [row.id, row])) });
    const places = [...own.placedPoints.keys()].map(placeOfKey);
    expect(places).toHaveLength(layoutOf(5).length);
    // Equality means that each loaded point has exactly the coordinates of a corner; otherwise a
    // tap would look it up under another key.
    expect(places.map((place) => nearestCorner(place, 3))).toEqual(places);
  });

  test('removing a point removes its connections, and connecting two points again disconnects them', () => {
    // The corner is occupied, so the point is removed whatever type is passed. Its line stays,
    // which leaves an empty list in direction 5 until `connect` removes it, here with the ends
    // swapped.
    map.toggle(skill, PointType.Normal);
    expect(rowOf(3)!.connectedPoints).toEqual({ '[3]': [2], '[5]': [] });
    map.connect(second, skill);
    expect(rowOf(3)!.connectedPoints).toEqual({ '[3]': [2] });
  });
});

test('points overlap if both have a path along the line between them', () => {
  // Type 4 has paths at 30 and 150 degrees. The first case is less than 1 away, so types don't
  // matter; in the second both have the 30 degree path; in the third only this point has it; in
  // the fourth the line is vertical and neither path fits.
  const from = { x: 0, y: 0, type: 4 };
  const cases = [
    [{ x: 0.5, y: 0.5, type: 99 }, true],
    [{ x: -173, y: -100, type: 1 }, true],
    [{ x: 173, y: 100, type: 3 }, false],
    [{ x: 0, y: 100, type: 7 }, false],
  ] as const;
  for (const [to, expected] of cases) expect(overlap(from, to)).toBe(expected);
});

test('taps place, connect and remove points, and dragging the map places none', () => {
  const stage = startUi(features);
  // Must be set before opening, as `openCheck` returns this flag.
  AppInfo.testMode = true;
  const view = GameModules.ViewManager.open(ValhallaEditorTactical)!;
  frame.advance(500);
  const { map } = view as unknown as { map: TacticalMap };
  const ids = () => map.rows().map(({ id }) => id);
  const touch = (place: Place) => tap(view.mapGroup, place);
  const [one, other] = [at(6, 6), at(6, 8)];
  const [startBtn] = view.pointGroup.children;

  tap(startBtn);
  // 15 px off is within the reach of 20 and places a point; 30 px off is not and changes nothing.
  touch({ x: one.x + 15, y: one.y });
  touch({ x: one.x + 30, y: one.y });
  touch(other);
  expect(ids()).toEqual([1, 2]);
  // Deselects the type, so the next tap on a point starts a connection and does not remove it.
  tap(startBtn);
  touch(one);
  touch(other);
  expect(map.rows()[0].connectedPoints).toEqual({ '[3]': [2] });
  // Connecting is still on after the line was made; this ends it.
  tap(view.connectBtn);

  tap(startBtn);
  const { x, y } = view.mapGroup.localToGlobal(one.x, one.y);
  // With a type chosen, a plain tap here would remove point 1. The move marks it as a drag, so the
  // map shifts by 40 and both points stay.
  stage.touches.begin(1, x, y);
  stage.touches.move(1, x + 40, y);
  stage.touches.end(1, x + 40, y);
  expect([ids(), view.mapContainer.x]).toEqual([[1, 2], 40]);

  // More steps than needed, to reach the limit of 3. The reach is then 6.7, so 15 px off misses,
  // while an exact tap removes point 1.
  for (let i = 0; i < 10; i++) stage.dispatchEvent(new KeyEvent(KeyEvent.DOWN, '+', 187));
  expect(view.mapContainer.scaleX).toBe(3);
  touch({ x: one.x + 15, y: one.y });
  expect(ids()).toEqual([1, 2]);
  touch(one);
  expect(ids()).toEqual([2]);
});
