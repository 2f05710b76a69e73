/*
 * Checks the radar chart from outside: corner positions, label placement, refusal of short data
 * and animated updates. The tests share one stage, which is emptied for each new chart. Time moves
 * only through `frame.advance`, so the order of updates and advances decides the expected
 * positions.
 */
import { expect, test, vi } from 'vitest';
import { frame, type Shape, Stage } from '../../engine';
import { Radar, RadarBGType, RadarData } from './Radar';
import type { RadarEdge } from './RadarEdge';
import { RadarNameItem } from './RadarNameItem';

const stage = new Stage();

function chart(axes: number): Radar {
  stage.removeChildren();
  const radar = stage.addChild(new Radar());
  // With radius 60, a value at its maximum of 100 lies 60 from the centre.
  radar.init({ type: RadarBGType.Wire, wireCount: 4 }, 60, axes);
  return radar;
}

const values = (...all: number[]) => all.map((value, i) => new RadarData(`属性${i}`, value, 100));
const add = (radar: Radar, data: RadarData[], color = 0) => radar.createRadarRenderWithData(0, 1, 1, 0, 1, color, data);
const corners = (radar: Radar) => {
  const edge = radar.children.at(-1) as RadarEdge;
  // Adding 0 turns the -0 that rounding can produce into 0, because `toEqual` tells the two apart.
  return edge.radarPoints.map(({ x, y }) => [Math.round(x) + 0, Math.round(y) + 0]);
};
const names = (radar: Radar) => radar.children.filter((child) => child instanceof RadarNameItem) as RadarNameItem[];

test('the first axis points up and the others follow clockwise, with labels around them', () => {
  const radar = chart(6);
  // Axis 3 has 50 of 100, so it lies 30 below the centre. Axis 1 is turned by 60 degrees: 60 * sin
  // 60° is about 52, and -60 * cos 60° is -30.
  add(radar, values(100, 100, 0, 50, 100, 100));
  expect(corners(radar)).toEqual([
    [0, -60],
    [52, -30],
    [0, 0],
    [0, 30],
    [-52, 30],
    [-52, -30],
  ]);
  const [top, right, , bottom, left] = names(radar);
  // Labels start 5 outside the radius, hence 65. The side labels use the same distance: 65 * sin
  // 60° is about 56.29.
  expect([top.x + top.width / 2, top.y + top.height, bottom.y]).toEqual([0, -65, 65]);
  expect(right.x).toBeCloseTo(56.29, 1);
  expect(left.x + left.width).toBeCloseTo(-56.29, 1);
});

test('the labels of the latest polygon are listed first, and long ones are scaled down', () => {
  const radar = chart(3);
  add(radar, values(1, 2, 3));
  // A maximum of 0 must give a corner at the centre, not NaN or infinity.
  const long = new RadarData('一个特别特别长的名字', 1, 0);
  add(radar, [long, ...values(1, 2)]);
  const [first] = names(radar);
  const [label, old] = first.children;
  expect([Math.round(label.width * label.scaleX), old.scaleX]).toEqual([70, 1]);
  expect(corners(radar)[0]).toEqual([0, 0]);
});

test('data with a wrong number of values is refused', () => {
  const log = vi.spyOn(console, 'log').mockImplementation(() => {});
  const radar = chart(6);
  expect(add(radar, values(1, 2))).toBeUndefined();
  expect(log).toHaveBeenCalledWith('数据量不正确');
  // After the refusal there is no polygon 0, and an update for it must pass without creating one.
  radar.updateRadarData(0, [0], values(1));
  expect(radar.children.filter((child) => 'radarPoints' in (child as Shape))).toEqual([]);
});

test('new values appear at once or are animated from the current position', () => {
  const radar = chart(4);
  add(radar, values(0, 0, 0, 0));
  radar.updateRadarData(0, [1], values(50));
  expect(corners(radar)[1]).toEqual([30, 0]);
  radar.updateRadarData(0, [0, 1], values(100, 100), false);
  frame.advance(150);
  const [half] = corners(radar);
  expect(half[1]).toBeLessThan(0);
  // Gives axis 0 a new target halfway. Its animation starts over, so after 200 more it is still
  // running while axis 1 has arrived.
  radar.updateRadarData(0, [0], values(0), false);
  frame.advance(200);
  expect([corners(radar)[1], radar.findUpdateAnimation(0, 0) !== null]).toEqual([[60, 0], true]);
  frame.advance(200);
  expect([corners(radar)[0], radar.findUpdateAnimation(0, 0)]).toEqual([[0, 0], null]);
  radar.updateRadarData(0, [0], values(100), false);
  frame.advance(100);
  // An immediate update must end the running animation, or later frames would carry the corner on
  // to 100.
  radar.updateRadarData(0, [0], values(50));
  frame.advance(400);
  expect(corners(radar)[0]).toEqual([0, -30]);
});
